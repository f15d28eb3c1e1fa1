import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { NEVER } from 'rxjs';
import { NavigationService } from '../../../core/navigation.service';
import { Connectivity } from '../../../model/device';
import type { DeviceMessage, RoomDevice } from '../../../model/device';
import type { LightPattern } from '../../../model/light-patterns';
import type { SwitchChannel } from '../../../model/switch-channel';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { BLEService } from '../../../services/links/ble.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { LocalComm } from '../../../services/links/local-comm.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { AlertService } from '../../../services/ui/alert.service';
import { SingleLight } from './single-light';
import { TvStrip } from './tv-strip';

const ownPattern = (_id: string): LightPattern => ({ _id, name: _id, preset: false, pattern: [] });

describe('A light in the colour picker', () => {
  /** Where the commands went, and with what. */
  let sent: [road: string, body: unknown][];
  let isRefused: boolean;
  let reply: object;
  /** The home's devices as the backend has them. */
  let stored: object;
  let light: SingleLight;
  let device: SwitchChannel;

  const answer = (road: string) => async (body: unknown) => {
    sent.push([road, body]);
    return isRefused ? undefined : null;
  };
  const overMesh = (address: number, _: number, value: number, ok: (reply: string) => void) => {
    sent.push(['mesh', [address, value]]);
    ok(JSON.stringify(reply));
  };
  const tell = (message: Partial<DeviceMessage>) =>
    TestBed.inject(EventsService).publish('_mqt', { device_id: 'lamp', ...message });

  function open(kind: { isMesh?: boolean; offAvailable?: boolean } = {}, more: Partial<SwitchChannel> = {}) {
    device = { _id: 'switches_h1_s1', device_id: 'lamp', UDid: 'ud', switch_no: 1, ...more } as SwitchChannel;
    const node = { unicastAddress: '0010', elements: [] };
    const deviceInfo = {
      connectivity_type: kind.isMesh ? Connectivity.BLE_MESH : Connectivity.WIFI,
      ud_meta: { provision_data: { node }, www_config: [2] },
    } as unknown as RoomDevice;
    const patterns = [ownPattern('one'), ownPattern('two')];
    const given = { patterns, original_patterns: [{ _id: 'two', name: 'two', more: 1 }] };
    const registration = { _id: 'ud', qd_id: 'lamp', device_name: '', device_type: '' };
    const { dev_avail } = TestBed.inject(LiveDevices);
    dev_avail['lamp'] = { ...registration, off_available: kind.offAvailable, switch_appliances: [device] };
    light.open({ device, deviceInfo: kind.isMesh ? deviceInfo : undefined, ...given });
  }

  const pick = (color: string) => {
    light.pickColor(color);
    return light.settleColor();
  };

  beforeEach(() => {
    sent = [];
    isRefused = false;
    localStorage.clear();
    reply = { proxy: 1, success: 1 };
    const backend = {
      ask: { postChangeLightsColor: answer('cloud'), postSaveLightPatterns: answer('save') },
      getSwitches: (_home: string, _append: string, ok: (reply: object) => void) => ok(stored),
    };
    TestBed.configureTestingModule({
      providers: [
        SingleLight,
        TvStrip,
        provideTranslateService(),
        { provide: DataService, useValue: backend },
        { provide: AlertService, useValue: { tell: () => sent.push(['alert', undefined]) } },
        { provide: NavigationService, useValue: { address: '' } },
        {
          provide: BLEService,
          useValue: {
            MESH_EVT: 'mesh_evt',
            BLEMeshonoffstatus: () => undefined,
            BLEMeshsendLightnessCommand: overMesh,
            BLEMeshsendOnOffCommand: overMesh,
          },
        },
        {
          provide: MqttService,
          useValue: {
            meshdevices: {},
            unsafePublish: () => undefined,
            whatsMyStatus: () => false,
            constructMeshAddressesMap: () => undefined,
            connected: NEVER,
            lost: NEVER,
            mqttClosed: () => false,
          },
        },
        { provide: LocalComm, useValue: {} },
      ],
    });
    light = TestBed.inject(SingleLight);
  });

  it.each<[string, Parameters<typeof open>[0], 1 | 2, () => unknown, unknown]>([
    [
      'brightness through the cloud',
      {},
      1,
      () => light.setBrightness(50),
      ['cloud', { type: 'MQTT_TOPIC_BRIGHTNESS', value: 127, white_channel: 1, switch_no: 1, ud_id: 'ud' }],
    ],
    ['brightness to nobody', {}, 2, () => light.setBrightness(50), ['alert', undefined]],
    ['a colour to nobody', {}, 2, () => pick('#ff0000'), ['alert', undefined]],
    [
      'brightness over the mesh, to the second element',
      { isMesh: true, offAvailable: true },
      2,
      () => light.setBrightness(100),
      ['mesh', [17, 255]],
    ],
    [
      'warmth over the mesh, to the first one',
      { isMesh: true, offAvailable: true },
      1,
      () => light.setTemperature(1999.5),
      ['mesh', [16, 1]],
    ],
    [
      'warmth through a gateway',
      { isMesh: true },
      1,
      () => light.setTemperature(2700.2),
      [
        'cloud',
        {
          type: 'MQTT_TOPIC_KELVIN',
          value: 'K2701',
          ud_id: 'ud',
          switch_no: 1,
          gateway_qd_id: '',
          gateway_UDid: '',
          unicastAddress: '0010',
        },
      ],
    ],
  ])('sends %s', async (_, kind, status, act, expected) => {
    open(kind);
    tell({ status });
    await act();
    expect(sent).toEqual([expected]);
  });

  it('takes the cloud once no node of the mesh passes commands on', async () => {
    open({ isMesh: true, offAvailable: true });
    tell({ status: 1 });
    reply = { proxy: 0 };
    await light.setBrightness(40);
    await light.setBrightness(60);
    expect(sent.map(([road]) => road)).toEqual(['mesh', 'alert', 'cloud']);
    expect(light.brightness).toBe(60);
  });

  it('shows what it does again when a command has failed', async () => {
    open();
    tell({ status: 1, data: { color: { c: '#112233', b: 51, k: 'K3000' } } });
    isRefused = true;
    light.pickColor('#ff0000');
    await Promise.all([light.setBrightness(90), light.setTemperature(5000)]);
    expect(light).toMatchObject({ myColor: '#112233', brightness: 20, kelvin: 'K3000', knob: 3000 });
  });

  it('shows the colour that it was sent, whatever it told while that waited', async () => {
    open();
    const color = { c: '#00ff00' };
    tell({ status: 1 });
    light.pickColor(light.myColor);
    tell({ data: { color }, news: { color } });
    await light.settleColor();
    expect(light.myColor).toBe('#FFFFFF');
  });

  it('stays with the colours while it still tells of the white that was chosen before', () => {
    open();
    const shows = (color: { wc?: number; c?: string }) => {
      tell({ status: 1, data: { color }, news: { color } });
      return light.lightType;
    };
    void light.useColors();
    const white = { wc: 1 };
    expect([white, { c: '#00ff00' }, white].map(shows)).toEqual(['colors', 'colors', 'white']);
  });

  it.each([
    [
      'comes before a level',
      () => light.setBrightness(50),
      ['MQTT_TOPIC_COLOR_RGB', 'MQTT_TOPIC_BRIGHTNESS'],
    ],
    ['gives way to white', () => light.useWhite(), ['USE_WHITE_ONLY']],
    ['gives way to a pattern', () => light.selectPattern(ownPattern('one')), ['SHOW_PATTERNS']],
  ])('a colour that still waits %s', async (_, act, types) => {
    open();
    tell({ status: 1 });
    light.pickColor('#ff0000');
    await act();
    expect(sent.map(([, body]) => (body as { type: string }).type)).toEqual(types);
  });

  it('follows reports, and sends nothing for them', () => {
    open({}, { switch_no: 2 });
    tell({ device_id: 'other', data: { switch: { relays: [0, 1] } } });
    expect(device.isActive1).toBeUndefined();
    tell({ data: { switch: { relays: [0, 1] }, color: { wc: 1, b: 0, p: 1, pId: 'two' } } });
    expect(light).toMatchObject({ lightType: 'white', playing: { name: 'two' } });
    expect(device.isActive1).toBe(1);
    const color = { c: '#00ff00' };
    tell({ data: { color }, news: { color } });
    expect(light.playing).toBeUndefined();
    expect(sent).toEqual([]);
  });

  it('goes back to the level that it last took, whatever it repeats meanwhile', async () => {
    open();
    const old = { color: { b: 51 } };
    tell({ status: 1, data: old, news: old });
    await light.setBrightness(50);
    tell({ data: { ...old, power: 3 }, news: { power: 3 } });
    isRefused = true;
    await light.setBrightness(90);
    expect(light.brightness).toBe(50);
  });

  it('takes over what another phone has stored, and deletes one pattern of it, once', async () => {
    open();
    const steps = { pattern: '#ff0000,200' };
    const patterns = ['one', 'two', 'three'].map((_id) => ({ _id, name: _id, ...steps }));
    const moods = [{ name: 'Dusk', color: '#112233' }];
    stored = { other_devices: [{ switch_appliances: [{ _id: 's1', moods, patterns }] }] };
    expect(await light.readStored()).toBe(true);
    expect(light.moods).toEqual(moods);
    const one = light.all_patterns.find(({ name }) => name === 'one')!;
    await Promise.all([light.removePattern(one), light.removePattern(one)]);
    expect(sent).toEqual([['save', { id: 's1', patterns: patterns.slice(1) }]]);
    expect(light.all_patterns.slice(-2)).toMatchObject([{ name: 'two' }, { name: 'three' }]);
  });

  it('deletes one pattern, and keeps those that were stored meanwhile', async () => {
    open();
    const one = light.all_patterns.find(({ name }) => name === 'one')!;
    const rest = [
      { _id: 'two', name: 'two', more: 1 },
      { _id: 'new', name: 'new', pattern: '#ff0000,200' },
    ];
    const patterns = [{ _id: 'renewed', name: 'one' }, ...rest];
    stored = { other_devices: [{ switch_appliances: [{ _id: 's1', patterns }] }] };
    await light.removePattern(one);
    expect(sent).toEqual([['save', { id: 's1', patterns: rest }]]);
    expect(device.patterns).toEqual(rest);
  });
});
