import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewDidEnter } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chevronForward } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { withChanges } from '../../../model/changes';
import type { DeviceGroup, IrAppliance } from '../../../model/ir-appliances';
import {
  TRIGGER_SENSORS,
  SWITCH_ACTION_TYPES,
  UNCHOSEN,
  checkTriggerValue,
  findConflict,
  sensorOf,
  supportsSensor,
  triggerSensors,
  triggerSwitches,
  triggerTypeCode,
} from '../../../model/triggers';
import type {
  TriggerSensor,
  SwitchActionType,
  TriggerCondition,
  TriggerDeviceEntry,
  TriggerEntry,
  WorkflowRecord,
} from '../../../model/triggers';
import { actionFaults, draftOf, workflowActionPayload } from '../../../model/workflow-actions';
import type { ActionDraft, ActionScene } from '../../../model/workflow-actions';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ActionsComponent } from '../../../shared/actions-editor/actions.component';
import { onBackButton } from '../../../shared/back-button';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { TriggerDisplayPipe } from '../trigger-display.pipe';

const KINDS = Object.keys(TRIGGER_SENSORS) as TriggerSensor[];

/** What is changed as one: what sets a trigger off, and what happens then. */
const partsOf = ({ w_actions, ...record }: Partial<WorkflowRecord>) => {
  const { device_id, qd_id, w_type, trigger_value, sensor_no } = record;
  return { w_actions, condition: { device_id, qd_id, w_type, trigger_value, sensor_no } };
};

/** One trigger of a workflow group: what is watched, where, and what happens then. */
@Component({
  selector: 'page-new-trigger',
  templateUrl: './new-trigger.page.html',
  styleUrl: './new-trigger.page.css',
  imports: [
    ActionsComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    SendsDirective,
    TranslatePipe,
    TriggerDisplayPipe,
  ],
})
export default class NewTriggerPage implements TriggerCondition, OnInit, ViewDidEnter {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly text = textsOf('NewTriggerPage');
  readonly screen = thisScreen();

  @Input({ required: true }) w_group!: string;
  /** Sensors are those of this room; switches may be anywhere. */
  @Input({ required: true }) w_room!: string;
  /** The saved trigger is written into this list. */
  @Input({ required: true }) all_triggers!: TriggerEntry[];
  @Input({ required: true }) trigger_index!: number;
  /** The id of the trigger that is edited. */
  @Input() workflow?: string;
  @Input({ required: true }) all_rooms!: DeviceGroup[];
  @Input({ required: true }) all_remotes!: Record<string, IrAppliance[]>;
  @Input() scenes: ActionScene[] = [];
  @Input() sensor_type: TriggerCondition['sensor_type'] = UNCHOSEN;
  @Input() trigger_type: TriggerCondition['trigger_type'] = UNCHOSEN;
  @Input() trigger_value: TriggerCondition['trigger_value'] = UNCHOSEN;
  @Input() trigger_device?: TriggerDeviceEntry;
  @Input({ required: true }) actions!: ActionDraft[];

  protected trigger_switch_action_type?: SwitchActionType;
  protected highlight = false;
  protected readonly saving = new Sending();
  protected readonly unchosen = UNCHOSEN;
  private wasHighlighted = false;
  private hasNoDevices = false;
  /** The trigger as it was when the editor opened; nothing of a new one. */
  private read: Partial<WorkflowRecord> = {};
  /** The workflows of each device that was asked for. */
  private readonly known = new Map<string, WorkflowRecord[]>();

  constructor() {
    onBackButton(() => this.dismiss());
    addIcons({ 'chevron-forward': chevronForward });
  }

  ngOnInit() {
    // What is discarded must not show on the page behind.
    this.actions = this.actions.map((action) => ({ ...action }));
    if (!this.isNew) this.read = this.record;
    const [sensor] = triggerSensors(this.all_rooms, this.w_room);
    this.hasNoDevices = !sensor && !triggerSwitches(this.all_rooms).length;
    if (this.isNew) this.trigger_device = sensor;
    // The home may have lost the device, or got it back under another id.
    else if (this.kind !== 'switch')
      this.trigger_device ??= triggerSensors(this.all_rooms, this.w_room, this.kind)[0];
  }

  ionViewDidEnter() {
    if (this.hasNoDevices) void this.giveUp('noDevices');
    else if (this.isNew) void this.sensorSheet();
  }

  private get isNew() {
    return this.trigger_index === this.all_triggers.length;
  }

  protected get kind(): TriggerSensor | undefined {
    return this.sensor_type === UNCHOSEN ? undefined : this.sensor_type;
  }

  protected get hasCondition() {
    return !!this.kind && this.trigger_type !== UNCHOSEN && this.trigger_value !== UNCHOSEN;
  }

  /** A switch can be chosen from the whole home. */
  protected get canBeWatched() {
    return !!this.trigger_device || this.kind === 'switch';
  }

  protected get hasRange() {
    return !!this.kind && !!sensorOf(this.kind).range;
  }

  protected get unit() {
    return this.kind && this.trigger_value !== UNCHOSEN ? sensorOf(this.kind).unit : '';
  }

  protected get switchedHow() {
    return this.trigger_switch_action_type ?? this.all_triggers[this.trigger_index]?.trigger_meta;
  }

  // The condition, step by step

  protected async sensorSheet() {
    const options = KINDS.map((kind) => ({
      text: { text: kind[0].toUpperCase() + kind.slice(1) },
      value: kind,
    }));
    const kind = await this.alerts.choose(options, { text: 'Select Sensor Type' });
    if (!kind) return;
    if (kind !== this.sensor_type) this.trigger_value = UNCHOSEN;
    this.sensor_type = kind;
    this.trigger_type = UNCHOSEN;
    await this.triggerSheet();
  }

  protected async triggerSheet() {
    if (this.sensor_type === 'switch' && !this.trigger_device?.switch_no) this.trigger_device = undefined;
    const { triggers } = sensorOf(this.kind!);
    const choice = await this.alerts.choose(
      triggers.map((value) => ({ text: { text: value.text }, value })),
      { text: 'Trigger Type' },
    );
    if (!choice) return;
    this.trigger_type = choice.trigger;
    if (choice.value !== undefined) this.validateTriggerValue(choice.value);
    if (choice.next === 'value') await this.triggerValueSheet();
    if (choice.next === 'device') await this.triggerDeviceSheet();
  }

  protected async triggerValueSheet() {
    const { kind: sensor_type, trigger_value } = this;
    const value = await this.navigation.open('TriggerValueSheetPage', { sensor_type, trigger_value });
    this.validateTriggerValue(value);
  }

  private validateTriggerValue(value?: number) {
    const kind = this.kind!;
    const checked = checkTriggerValue(kind, value);
    if ('fault' in checked) return void this.alerts.tell({ text: 'Error' }, { text: checked.fault });
    this.trigger_value = checked.value;
    if (kind === 'switch') return;
    const devices = triggerSensors(this.all_rooms, this.w_room, kind);
    const { id, switch_no } = this.trigger_device ?? {};
    if (switch_no || !devices.some((device) => device.id === id)) this.trigger_device = devices[0];
    this.highlightFirstAction();
  }

  private highlightFirstAction() {
    const [first, ...others] = this.actions;
    if (this.wasHighlighted || !first || others.length || first.type) return;
    this.wasHighlighted = true;
    setTimeout(() => (this.highlight = true), 700);
    setTimeout(() => (this.highlight = false), 2000);
  }

  protected async triggerDeviceSheet() {
    if (this.sensor_type === 'switch') return this.switchSheet();
    const devices = triggerSensors(this.all_rooms, this.w_room, this.kind);
    if (!devices.length) return this.giveUp('nosensors');
    const options = devices.map((value) => {
      const { device_name, room_name_str: room } = value;
      return { text: { text: room ? `${room} (${device_name})` : device_name }, value };
    });
    const chosen = devices.find(({ id }) => id === this.trigger_device?.id);
    const device = await this.alerts.choose(options, { text: UNCHOSEN }, { ok: 'common.okay', chosen });
    if (device && (await this.validateWorkflowForDevice(device))) this.trigger_device = device;
  }

  private async switchSheet() {
    const switches = triggerSwitches(this.all_rooms);
    if (!switches.length) return this.giveUp('noswitches');
    const options = switches.map((value) => {
      const { device_name, room_name_str: room } = value;
      return { text: { text: room ? `${device_name} in ${room}` : device_name }, value };
    });
    const device = await this.alerts.choose(options, { text: 'Select Switch' });
    if (device) {
      this.trigger_device = device;
      await this.triggerSwitchActionTypeSheet();
    } else if (!this.trigger_device && this.isNew) await this.screen.close();
  }

  protected async triggerSwitchActionTypeSheet() {
    const options = SWITCH_ACTION_TYPES.map((value) => ({ text: { text: value }, value }));
    this.trigger_switch_action_type =
      (await this.alerts.choose(options, { text: 'Select Switch Action Type' })) ??
      this.trigger_switch_action_type;
  }

  /** Whether the condition gets along with what the device already sets off. */
  private async validateWorkflowForDevice({ id }: TriggerDeviceEntry): Promise<boolean> {
    if (this.trigger_type === 'equal') return true;
    const existing = this.known.get(String(id)) ?? (await this.data.ask.getAllWorkflowsOnADevice(String(id)));
    if (!existing) return false;
    this.known.set(String(id), existing);
    const others = existing.filter(({ _id }) => _id !== this.workflow);
    const conflict = findConflict(this, others);
    if (conflict) void this.alerts.tell({ text: conflict.header }, { text: conflict.message });
    return !conflict;
  }

  // Saving and leaving

  protected async dismiss() {
    // What is on its way can't be discarded any more.
    if (this.saving.isBusy) return;
    if (!this.hasCondition) return this.screen.close();
    const answer = await this.alerts.answerTo({
      title: 'NewTriggerPage.discardChange',
      message: 'NewTriggerPage.saveTrigger',
      ok: 'common.save',
      cancel: 'NewTriggerPage.discard',
      isOkFirst: true,
    });
    if (answer === 'okay') await this.saveAndDismiss();
    if (answer === 'cancel') await this.screen.close();
  }

  /** The trigger as the backend keeps it. */
  private get record(): Partial<WorkflowRecord> {
    const { kind, trigger_type, trigger_value, trigger_device: device } = this;
    return {
      device_id: device && String(device.id),
      qd_id: device?.qd_id,
      w_type: kind && triggerTypeCode(kind, trigger_type),
      trigger_value,
      sensor_no: device?.switch_no ?? 0,
      w_actions: this.payloads(this.actions),
    };
  }

  private payloads(actions: ActionDraft[]) {
    const home = this.local.getCurrentHome();
    return actions.map((action) => workflowActionPayload(action, home)).filter((action) => !!action);
  }

  /** What to store: another phone may have changed or deleted the trigger since, or its group. */
  private async renewed() {
    const { w_group, workflow, all_rooms: rooms, all_remotes: remotes, scenes } = this;
    const { getAllWorkflowGroups, getAllWorkflows } = this.data.ask;
    const home = this.local.getCurrentHome()!;
    const [groups, triggers] = await Promise.all([getAllWorkflowGroups(home), getAllWorkflows(w_group)]);
    if (!groups || !triggers) return undefined;
    const group = groups.find(({ _id }) => _id === w_group);
    const now = triggers.find(({ _id }) => _id === workflow);
    if (!group || (workflow && !now)) return void this.alerts.tell('common.sorry', 'common.deletedElsewhere');
    const actions = (now?.w_actions ?? []).map((action) => draftOf(action, { rooms, remotes, scenes }));
    const stored = partsOf({ ...now, w_actions: this.payloads(actions) });
    const { condition, w_actions } = withChanges(stored, partsOf(this.read), partsOf(this.record));
    const { device_id, qd_id, ...when } = condition;
    const how = this.trigger_switch_action_type;
    const trigger_meta = how && SWITCH_ACTION_TYPES.indexOf(how) + 1;
    const { starts_at, ends_at } = group;
    return { device_id, qd_id, workflow: { ...when, trigger_meta, w_group, starts_at, ends_at, w_actions } };
  }

  protected saveAndDismiss() {
    return this.saving.run(async () => {
      const trigger = (await this.validateAll()) && (await this.renewed());
      const _id = trigger && (await this.store(trigger));
      if (!_id) return;
      const { sensor_type, trigger_type, trigger_value, trigger_device, actions } = this;
      this.all_triggers[this.trigger_index] = {
        _id,
        enabled: true,
        sensor_type,
        trigger_type,
        trigger_value,
        trigger_type_obj: trigger.workflow.w_type,
        trigger_device,
        actions,
      };
      await this.screen.close();
    });
  }

  /** Gives the trigger's id; nothing when it wasn't stored. */
  private async store(trigger: object): Promise<string | undefined> {
    if (this.isNew) return (await this.data.ask.postCreateWorkflow(trigger))?._id;
    const { workflow: workflow_id, local } = this;
    const change = { workflow_id, home_id: local.getCurrentHome(), ...trigger };
    return (await this.data.ask.postEditWorkflow(change)) === undefined ? undefined : workflow_id;
  }

  private async validateAll(): Promise<boolean> {
    const { trigger_device: device, actions } = this;
    const kind = this.kind!;
    const faults = actionFaults(actions);
    if (!device || device.id === -1)
      faults.unshift({ header: 'Error', message: this.text('noTriggerDevice') });
    else if (!supportsSensor(kind, device))
      faults.unshift({ header: 'Sorry', message: `${device.str} do not support ${kind} workflows` });
    if (!actions.length) faults.unshift({ header: 'Invalid', message: 'fill all the details' });
    for (const { header, message } of faults) await this.alerts.tell({ text: header }, { text: message });
    const isFree = !!device && (await this.validateWorkflowForDevice(device));
    return isFree && !faults.length;
  }

  private async giveUp(reason: 'noDevices' | 'nosensors' | 'noswitches') {
    await this.alerts.tell(`NewTriggerPage.${reason}Head`, `NewTriggerPage.${reason}Msg`);
    await this.screen.close();
  }
}
