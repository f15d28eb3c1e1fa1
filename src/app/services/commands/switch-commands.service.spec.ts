import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { TestPhone } from '../../../test/phone';
import { dimmerAction, switchAction } from '../../model/command-road';
import { Connectivity } from '../../model/device';
import type { RoomDevice, SwitchAppliance } from '../../model/device';
import type { AvailableDevice } from '../../model/home-devices';
import type { SwitchChannel } from '../../model/switch-channel';
import { EventsService } from '../events.service';
import type { BrokerEvents } from '../links/broker-client';
import { BLEService } from '../links/ble.service';
import { LiveDevices } from '../links/live-devices.service';
import { CONNECT_TO_BROKER, MqttService } from '../links/mqtt.service';
import { LocalService } from '../local.service';
import { AlertService } from '../ui/alert.service';
import type { Question } from '../ui/alert.service';
import { SwitchCommands } from './switch-commands.service';
import type { CommandPolicy } from './switch-commands.service';

describe('SwitchCommands', () => {
  let phone: TestPhone;
  let broker: BrokerEvents;
  let local: LocalService;
  let devices: LiveDevices;
  let commands: SwitchCommands;
  let alerted: string[];
  /** What the device answers on the local network; nothing for one that isn't there. */
  let lan: object | undefined;

  beforeEach(() => {
    localStorage.clear();
    for (const level of ['info', 'warn'] as const) vi.spyOn(console, level).mockReturnValue();
    phone = new TestPhone({ 'deviceevents/switch': () => ({ status: 1 }) });
    const toPhone = fetch;
    vi.stubGlobal('fetch', async (url: string, request?: RequestInit) => {
      if (!url.startsWith('http://10.0.0.5')) return toPhone(url, request);
      if (!lan) throw new TypeError('no route');
      phone.asked.push({ name: 'lan', args: request?.body });
      return new Response(JSON.stringify(lan));
    });
    lan = undefined;
    alerted = [];
    const tell = async (head: string) => void alerted.push(head);
    const alerts = {
      tell,
      tellUnreachable: () => tell('common.unableToCommunicate'),
      confirm: ({ title }: Question) => tell(title as string),
    };
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        {
          provide: CONNECT_TO_BROKER,
          useValue: (_home: string, _password: string, events: BrokerEvents) => {
            broker = events;
            return { subscribe: vi.fn(), publish: vi.fn(), end: vi.fn() };
          },
        },
        { provide: AlertService, useValue: alerts },
      ],
    });
    local = TestBed.inject(LocalService);
    local.setCurrentHome('h1');
    local.setInternetStatus('online');
    local.setLocalIp('board.local', '10.0.0.5');
    TestBed.inject(MqttService).connect('h1', 'secret');
    broker.connected();
    devices = TestBed.inject(LiveDevices);
    commands = TestBed.inject(SwitchCommands);
  });

  afterEach(() => vi.useRealTimers());

  /** The record of a channel that is off and has three of five levels. */
  function channel(
    more: Partial<SwitchAppliance> = {},
    reach: Partial<AvailableDevice> = { on_available: true, off_available: false },
    device: Partial<RoomDevice> = { wifi_local_name: 'board.local' },
  ): SwitchChannel {
    const known = { _id: 's1', name: 'Lamp', switch_no: 1, device_id: 'd1', UDid: 'u1', current_status: 0 };
    const fresh: SwitchAppliance = { ...known, switch_type: 'regulator', current_dimm: 3, ...more };
    devices.meet({ d1: { UDid: 'u1', device_name: 'Board', switchAppliances: [fresh], ...device } });
    Object.assign(devices.dev_avail['d1'], reach);
    return devices.takeChannel(fresh);
  }
  const say = (message: object) => broker.message('QU/d1/h1/ping/get', JSON.stringify(message));
  const turnOn = (lamp: SwitchChannel, policy?: CommandPolicy) =>
    commands.send(lamp, switchAction(lamp, true), undefined, policy);
  const shown = ({ isActive1, show_loader }: SwitchChannel) => (show_loader ? 'busy' : !!isActive1);

  it.each<[string, () => void, unknown]>([
    ['its device has told', () => say({ relays: [1] }), true],
    ['its device has told that it is still off', () => say({ relays: [0] }), false],
    ['nobody can hear its device any more', () => broker.lost(), true],
    ['its device is gone', () => broker.message('QU/d1/status', '0'), false],
  ])('keeps a channel busy until %s', async (_, happen, expected) => {
    const lamp = channel();
    const road = turnOn(lamp);
    expect(await turnOn(lamp)).toBeUndefined();
    expect([await road, shown(lamp)]).toEqual(['cloud', 'busy']);
    broker.message('QU/other/h1/ping/get', '{"relays":[1]}');
    expect(shown(lamp)).toBe('busy');
    happen();
    expect(shown(lamp)).toBe(expected);
    expect(phone.argsOf('deviceevents/switch')).toHaveLength(1);
  });

  it.each<[string, CommandPolicy, () => void]>([
    ['while the broker is gone', {}, () => broker.lost()],
    ['where a screen trusts it', { trustsBackend: true }, () => undefined],
    [
      'when the device was quicker',
      {},
      () => {
        phone.answers['deviceevents/switch'] = () => (say({ relays: [1] }), { status: 1 });
      },
    ],
  ])("takes the backend's word %s", async (_, policy, prepare) => {
    const lamp = channel();
    prepare();
    expect([await turnOn(lamp, policy), shown(lamp)]).toEqual(['cloud', true]);
  });

  it('no longer waits for a device that was quicker, whoever holds a record of the channel', async () => {
    const lamp = { ...channel() };
    phone.answers['deviceevents/switch'] = () => (say({ relays: [1] }), { status: 1 });
    expect([await turnOn(lamp), lamp.show_loader]).toEqual(['cloud', false]);
  });

  it('shows a new level at once, and no longer waits after twenty seconds of silence', async () => {
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    const [fan, board] = [channel(), channel({ switch_no: 2, switch_type: 'dual' })];
    await commands.send(fan, dimmerAction(fan, 4));
    await turnOn(board);
    expect([fan.current_dimm, shown(fan), shown(board)]).toEqual([4, 'busy', 'busy']);
    vi.advanceTimersByTime(20_000);
    // Only a channel with an "on" and an "off" of its own is expected to confirm.
    expect([shown(fan), shown(board), alerted]).toEqual([
      false,
      false,
      ['SwitchesInRoomPage.confirmationTitle'],
    ]);
  });

  const both = { on_available: true, off_available: true };
  it('takes the cloud for a device that has left the local network, after one failure that it tells', async () => {
    local.setUseOfflineMode(true);
    const lamp = channel({}, both);
    expect([await turnOn(lamp), shown(lamp), alerted]).toEqual([undefined, false, ['common.sorry']]);
    expect([await turnOn(lamp), alerted.length]).toEqual(['cloud', 1]);
  });

  it.each<[string, Partial<AvailableDevice>, object | undefined, CommandPolicy, unknown[]]>([
    ['asks one that was silent so far', {}, {}, {}, ['lan', true]],
    ['asks it again where that is wanted', { off_available: false }, {}, { asksFirst: true }, ['lan', true]],
    [
      'gives up one that is known to be gone',
      { off_available: false },
      {},
      {},
      [undefined, false, 'common.unableToCommunicate'],
    ],
    ['gives up one that stays silent', {}, undefined, {}, [undefined, false, 'common.unableToCommunicate']],
  ])(
    'finds out about a device that the cloud can not reach: %s',
    async (_, reach, reply, policy, expected) => {
      const lamp = channel({}, { on_available: false, ...reach });
      lan = reply;
      const road = await turnOn(lamp, policy);
      expect([road, shown(lamp), ...alerted]).toEqual(expected);
      if (road) expect(phone.argsOf('lan').at(-1)).toBe('key=1&value=1');
    },
  );

  it.each<[string, 'online' | 'offline', object | undefined, unknown[]]>([
    [
      'asks the backend, whatever was heard of the device',
      'online',
      undefined,
      [true, 'deviceevents/switch'],
    ],
    ['asks the device where the backend is gone', 'offline', {}, [true, 'lan']],
    ['says so when nobody was asked', 'offline', undefined, [false]],
  ])('carries out what no screen has asked for: %s', async (_, internet, reply, expected) => {
    const lamp = channel({}, { on_available: false, off_available: false });
    devices.show({ rooms: [], other_devices: [] });
    local.setInternetStatus(internet);
    lan = reply;
    const isDone = await commands.carryOut(switchAction(lamp, true));
    const roads = phone.asked.map(({ name }) => name).filter((name) => /^lan|^deviceevents/.test(name));
    expect([isDone, ...roads]).toEqual(expected);
  });

  it.each<[string, Partial<AvailableDevice>, number]>([
    ['when the backend turns out to be gone', both, 1],
    ['when the cloud has lost the device', { on_available: false }, 0],
  ])('carries it out on the spot %s', async (_, reach, times) => {
    const lamp = channel({}, reach);
    devices.show({ rooms: [], other_devices: [] });
    lan = {};
    const cloud = vi.spyOn(commands, 'overCloud').mockImplementation(() => {
      local.setInternetStatus('offline');
      return Promise.reject({ status: 0 });
    });
    expect(await commands.carryOut(switchAction(lamp, true))).toBe(true);
    expect(cloud).toHaveBeenCalledTimes(times);
    expect(phone.argsOf('lan').at(-1)).toBe('key=1&value=1');
  });

  const mesh = { connectivity_type: Connectivity.BLE_MESH, ud_meta: { www_config: [2] } };
  it.each([
    ['acknowledged', { proxy: 1, success: 1 }, [true, true]],
    ['not acknowledged', { proxy: 1, success: 0 }, [false, true, 'common.unableToCommunicate']],
    ['without a node in reach', { proxy: 0, success: 1 }, [false, false, 'common.unableToCommunicate']],
    ['refused by the phone', undefined, [false, true, 'common.sorry']],
  ])('shows what came of a mesh command: %s', async (_, reply, expected) => {
    if (reply) phone.answers['BleMesh.sendOnOffCommand'] = () => ({ value: JSON.stringify(reply) });
    const lamp = channel({ mesh_address: '10' }, { on_available: false, off_available: true }, mesh);
    await turnOn(lamp);
    expect(phone.argsOf('BleMesh.sendOnOffCommand')).toEqual([{ address: 11, option: 0, value: 1 }]);
    expect([shown(lamp), devices.dev_avail['d1'].off_available, ...alerted]).toEqual(expected);
  });

  it('carries out what a tag asks of a mesh without a gateway, once the mesh has started', async () => {
    phone.answers['BleMesh.sendOnOffCommand'] = () => ({ value: '{"proxy":1,"success":1}' });
    const lamp = channel({ mesh_address: '10' }, {}, mesh);
    devices.show({ rooms: [], other_devices: [] });
    const isDone = commands.carryOut(switchAction(lamp, true));
    expect(phone.argsOf('BleMesh.sendOnOffCommand')).toEqual([]);
    TestBed.inject(EventsService).publish('mesh_evt', [{ meshAddress: 11, isOnline: true, onOff: 0 }]);
    expect([await isDone, phone.argsOf('deviceevents/switch')]).toEqual([true, []]);

    // Bluetooth was off for a while.
    devices.dev_avail['d1'].off_available = false;
    vi.spyOn(TestBed.inject(BLEService), 'getBleInit').mockReturnValue(true);
    phone.answers['BleMesh.onoffstatus'] = () => ({
      value: '[{"meshAddress":11,"isOnline":true,"onOff":1}]',
    });
    expect(await commands.carryOut(switchAction(lamp, false))).toBe(true);
  });

  it('leaves a lamp of the mesh to Bluetooth as soon as no gateway hears it', async () => {
    vi.spyOn(TestBed.inject(BLEService), 'getBleInit').mockReturnValue(true);
    phone.answers['BleMesh.sendOnOffCommand'] = () => ({ value: '{"proxy":1,"success":1}' });
    const lamp = channel(
      { mesh_address: '10' },
      { off_available: true },
      { ...mesh, gateway_qd_id: 'gateway' },
    );
    const hears = () => broker.message('QU/gateway/h1/ping/get', '{"devices":[{"adr":10,"st":0}]}');
    hears();
    expect(await turnOn(lamp, { namesGateway: true })).toBe('cloud');
    expect(phone.argsOf('deviceevents/switch')).toMatchObject([{ gateway_qd_id: 'gateway' }]);
    broker.message('QU/gateway/status', '0');
    expect(await turnOn(lamp)).toBe('mesh');
    hears();
    expect(await turnOn(lamp)).toBe('cloud');
    expect(await turnOn(lamp, { prefersMesh: true })).toBe('mesh');
  });
});
