/*
 * Follows an automation's action between the form in which it is stored and the draft that is
 * edited. actionPayload and workflowActionPayload turn a draft into a stored action, and draftOf
 * rebuilds a draft from a stored one with the help of the home's rooms, remotes and scenes. The
 * faults of unfinished drafts and the temperature steps are tested apart. The tests share one
 * small home with a switch board, a curtain motor and a paired remote.
 */
import type { UserDevice } from './device';
import type { DeviceGroup, IrAppliance } from './ir-appliances';
import {
  actionFaults,
  actionPayload,
  curtainEntries,
  draftOf,
  stepTemperature,
  workflowActionPayload,
} from './workflow-actions';
import type { ActionDraft, WorkflowAction } from './workflow-actions';

/**
 * Two curtain channels share the name Blind, so only switch_no and _id can tell them apart in the
 * cases below.
 */
const board = {
  ...{ _id: 'board', device_name: 'Board', device_type: 'X' },
  ...{ gateway_qd_id: 'gate', gateway_UDid: 'gateway' },
  switch_appliances: [
    { _id: 'lamp', name: 'Lamp', switch_no: 1, switch_type: 'toggle' },
    { _id: 'fan', name: 'Fan', switch_no: 2, switch_type: 'regulator' },
    { _id: 'left', name: 'Blind', switch_no: 3, switch_type: 'curtain' },
    { _id: 'right', name: 'Blind', switch_no: 4, switch_type: 'curtain' },
  ],
} as unknown as UserDevice;
/**
 * It has no switch channels, so an action on it is stored with a null switch_no.
 */
const motor = { _id: 'motor', device_name: 'Drape', device_type: 'DRAPE_MOTOR' } as UserDevice;
const room: DeviceGroup = { room_id: 'hall', room_name: 'Hall', devices: [board, motor] };
/**
 * With "home" passed to the payload functions, the stored action names this remote just "cooler"
 * and takes the paired device's id, "blaster", as its device.
 */
const cooler = { _id: 'remote_meta_home_cooler', name: 'AC', paired_ud: { _id: 'blaster' } } as IrAppliance;
const choices = {
  rooms: [room],
  remotes: { hall: [cooler] },
  scenes: [{ _id: 's', sceneName: 'Movie' }],
};
const [lamp, fan] = board.switch_appliances!;
/**
 * Relies on the order of the entries: the board's two curtain channels in their own order, then
 * the motor.
 */
const [left, right, drape] = curtainEntries(room);

describe('actions of automations', () => {
  const at = { device: 'board', room_id: 'hall' };
  const ir = { type: 'ir', ir_appliance: 'cooler', device: 'blaster', room_id: 'hall' };
  const curtain = { type: 'curtain', room_id: 'hall', curtain_action: 'cart_up' };

  // A level is stored as a percentage, so 3 becomes 60. Leftovers of an earlier choice must not
  // leak: switching off stores 0 despite level 5, and POWER OFF stores null despite the 24. A
  // remote that has lost its paired device gives no payload at all.
  it.each<[string, ActionDraft, WorkflowAction | undefined]>([
    [
      'a switch',
      { type: 'switch', room, app: lamp, sw_action: true },
      { ...at, type: 'switch', switch_no: 1, switch_value: 1, switch_appliance: 'lamp' },
    ],
    [
      'a level',
      { type: 'regulate', room, app: fan, sw_level: 3 },
      { ...at, type: 'regulate', switch_no: 2, switch_value: 60, switch_appliance: 'fan' },
    ],
    [
      'a fan that is switched off after a level was chosen',
      { type: 'switch', room, app: fan, sw_level: 5, sw_action: false },
      { ...at, type: 'switch', switch_no: 2, switch_value: 0, switch_appliance: 'fan' },
    ],
    [
      'power without the temperature of before',
      { type: 'ir', room, app: cooler, ir_action: 'POWER OFF', ir_action_value: 24 },
      { ...ir, ir_action: 'POWER OFF', ir_action_value: null },
    ],
    ['a remote without its device', { type: 'ir', room, app: { ...cooler, paired_ud: null } }, undefined],
    [
      'the first of two curtains of one name',
      { type: 'curtainAction', room, curtain: left, curtain_action: 'cart_up' },
      { ...curtain, device: 'board', switch_no: 3 },
    ],
    [
      'a curtain motor',
      { type: 'curtainAction', room, curtain: drape, curtain_action: 'cart_up' },
      { ...curtain, device: 'motor', switch_no: null },
    ],
  ])('stores %s', (_, draft, stored) => {
    expect(actionPayload(draft, 'home')).toEqual(stored);
  });

  it('tells a workflow of the delay, the gateway and the curtain', () => {
    const draft = { type: 'switch', room, app: lamp, isDelayedAction: true, delayInSeconds: 15 };
    expect(workflowActionPayload(draft, 'home')).toMatchObject({
      ...{ isDelayedAction: true, delayInSeconds: 15 },
      ...{ gateway_qd_id: 'gate', gateway_UDid: 'gateway' },
    });
    // Without a delay in the draft, the workflow still gets an explicit false and 0. It also names
    // the curtain's channel by id, which the plain payload above does without.
    expect(workflowActionPayload({ type: 'curtainAction', room, curtain: right }, 'home')).toMatchObject({
      ...{ isDelayedAction: false, delayInSeconds: 0, switch_no: 4, switch_appliance: 'right' },
    });
  });

  // A stored 99 reads as speed 5 but must be saved as 99 again, not rounded to 100. A scene that
  // no longer exists gives an empty sentence, yet its id and name are kept.
  it.each<[WorkflowAction, string]>([
    [{ ...at, type: 'regulate', switch_appliance: 'fan', switch_value: 99 }, 'Set speed to 5 on Fan in Hall'],
    [{ ...ir, ir_action: 'temp', ir_action_value: 24 }, 'Set Temperature to 24 on AC in Hall'],
    [{ ...curtain, device: 'board', switch_no: 3 }, ' OPEN  blind in Hall'],
    [{ type: 'scene', scene_id: 's', sceneName: 'Movie' }, 'Play the scene Movie'],
    [{ type: 'scene', scene_id: 'deleted', sceneName: 'Party' }, ''],
  ])('shows and keeps what is stored: %o', (stored, sentence) => {
    const draft = draftOf({ _id: 'a', ...stored }, choices);
    // The sentence carries markup, which is stripped here so that only the words are compared.
    expect(draft.action_string!.replace(/<[^>]+>/g, '')).toBe(sentence);
    // Saving an untouched draft must give back what was stored. The match is partial because the
    // workflow's payload adds fields of its own, such as the delay.
    expect(workflowActionPayload(draft, 'home')).toMatchObject(stored);
  });

  it('follows a device and a remote into another room, with the gateway', () => {
    const moved = { room_id: 'study', room_name: 'Study', devices: [board] };
    // Both stored actions still say "hall", but the board and the remote are now in the study. The
    // room has to come from where the device is found, not from the record.
    const now = { ...choices, rooms: [{ ...room, devices: [motor] }, moved], remotes: { study: [cooler] } };
    const lampOn = { ...at, type: 'switch', switch_appliance: 'lamp', switch_value: 1 };
    expect([lampOn, ir].map((stored) => workflowActionPayload(draftOf(stored, now), 'home'))).toMatchObject([
      { room_id: 'study', gateway_qd_id: 'gate', gateway_UDid: 'gateway' },
      { room_id: 'study', device: 'blaster' },
    ]);
  });

  it('lists what is still open and what lost its device', () => {
    const lost = { type: 'ir', room, app: { ...cooler, paired_ud: null } };
    // Three drafts give two messages: the one whose form is still open, counted from 1, and the
    // remote without its paired device. The bare scene adds none.
    const faults = actionFaults([{ type: '', form: true }, { type: 'scene' }, lost]);
    expect(faults.map(({ message }) => message)).toEqual([
      'Save Action 1 and proceed (click on save action)',
      'paired device id deleted for AC change paired device in settings or choose another device',
    ]);
  });

  it('steps temperatures from the usual one, between 16 and 30', () => {
    // A missing temperature counts as 22, so one step down gives 21. At 16 and at 30 a step
    // outwards changes nothing.
    const steps = [stepTemperature(undefined, -1), stepTemperature(16, -1), stepTemperature(30, 1)];
    expect(steps).toEqual([21, 16, 30]);
  });
});
