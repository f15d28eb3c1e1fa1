import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';
import { TestPhone } from '../../../../test/phone';
import { Connectivity } from '../../../model/device';
import type { RoomDevice, SwitchAppliance } from '../../../model/device';
import { EventsService } from '../../../services/events.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { CONNECT_TO_BROKER, MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { RoomCommands } from './room-commands';
import { RoomDevices } from './room-devices';

describe('RoomCommands', () => {
  let phone: TestPhone;
  let commands: RoomCommands;
  let room: RoomDevices;
  let alerted: string[];
  let published: string[];

  beforeEach(() => {
    localStorage.clear();
    vi.spyOn(console, 'warn').mockReturnValue();
    phone = new TestPhone({ 'deviceevents/switch': () => ({ status: 1 }) });
    alerted = [];
    published = [];
    const publish = (topic: string, text: string) => void published.push(`${topic} ${text}`);
    const alerts = { showAlert: async (head: string) => void alerted.push(head) };
    TestBed.configureTestingModule({
      providers: [
        RoomCommands,
        RoomDevices,
        provideIonicAngular(),
        provideTranslateService(),
        { provide: CONNECT_TO_BROKER, useValue: () => ({ publish, subscribe: vi.fn(), end: vi.fn() }) },
        { provide: AlertService, useValue: alerts },
      ],
    });
    const local = TestBed.inject(LocalService);
    local.setCurrentHome('h1');
    local.setInternetStatus('online');
    TestBed.inject(MqttService).connect('h1', 'secret');
    commands = TestBed.inject(RoomCommands);
    room = TestBed.inject(RoomDevices);
  });

  function enter(channel: Partial<SwitchAppliance>, device: Partial<RoomDevice> = {}) {
    const switchAppliances = [
      {
        _id: 's1',
        device_id: 'd1',
        UDid: 'u1',
        name: 'Lamp',
        appliance_type: 'Lights',
        switch_no: 1,
        current_status: 0,
        ...channel,
      },
    ] as SwitchAppliance[];
    room.take({ switchAppliances, devicesInfo: { d1: device as RoomDevice } }, false);
    return room.data[0];
  }
  const settled = () => new Promise((done) => setImmediate(done));

  const mesh = { connectivity_type: Connectivity.BLE_MESH };
  it('asks the gateways about a mesh channel that is busy, and sends it nothing', () => {
    const channel = enter({ mesh_address: 10 }, { ...mesh, gateway_qd_id: 'g1' });
    TestBed.inject(LiveDevices).gateways.add('g2');
    channel.show_loader = true;
    void commands.trigger({ i: channel, ind: 0 });
    expect(published).toEqual(['g1', 'g2'].map((gateway) => `QU/${gateway}/h1/ping/set {"ucas":[10]}`));
    expect(phone.asked).toEqual([]);
  });

  it.each([
    ['taken', { on_available: true }, () => ({}), { pos_value: 70, alerted: [] }],
    ['refused', { on_available: true }, undefined, { pos_value: 20 }],
    ['without a way to the curtain', { off_available: true }, undefined, { pos_value: 20 }],
  ])(
    'leaves the slider of a curtain where it stands only for a command that was %s',
    async (_, reach, answer, expected) => {
      if (answer) phone.answers['deviceevents/curtain'] = answer;
      enter({ switch_type: 'curtain' });
      Object.assign(room.sboards1['d1'], reach);
      room.listen();
      TestBed.inject(EventsService).publish('_mqt', { device_id: 'd1', data: { curt: { pos: 20 } } });
      const [curtain] = room.all_curtains;
      expect(curtain.pos_value).toBe(20);

      curtain.pos_value = 70;
      await commands.triggerCurtain({ i: curtain, act: 2 });
      await settled();
      await vi.waitFor(() => expect({ pos_value: curtain.pos_value, alerted }).toMatchObject(expected));
    },
  );

  it('finds a curtain where it went while nobody looked, also after a restart', () => {
    enter({ switch_type: 'curtain' });
    TestBed.inject(EventsService).publish('_mqt', { device_id: 'd1', data: { curt: { pos: 80 } } });
    TestBed.inject(LiveDevices).forget();
    enter({ switch_type: 'curtain' });
    expect(room.all_curtains[0].pos_value).toBe(80);
  });
});
