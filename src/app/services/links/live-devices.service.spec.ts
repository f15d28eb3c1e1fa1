import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Connectivity } from '../../model/device';
import type { HomeDevices, SwitchAppliance, UserDevice } from '../../model/device';
import { LocalService } from '../local.service';
import type { BrokerEvents } from './broker-client';
import { LiveDevices } from './live-devices.service';
import type { FollowedMessage } from './live-devices.service';
import { CONNECT_TO_BROKER, MqttService } from './mqtt.service';

const device = (qd_id: string, switches: number, connectivity_type: Connectivity = Connectivity.WIFI) =>
  ({
    qd_id,
    device_name: qd_id,
    device_info: { connectivity_type },
    switch_appliances: Array.from({ length: switches }, (_, at) => ({
      _id: `${qd_id}${at}`,
      switch_no: at + 1,
    })),
  }) as UserDevice;

/** As the backend sends it: new records each time. */
const list = (): HomeDevices => ({
  rooms: [{ room_id: 'r1', room_name: 'Hall', devices: [device('board', 3), device('plug', 1)] }],
  other_devices: [device('gate', 2, Connectivity.GSM)],
});

describe('LiveDevices', () => {
  let devices: LiveDevices;
  let broker: BrokerEvents;
  let pinged: string[];

  beforeEach(() => {
    localStorage.clear();
    vi.useFakeTimers();
    vi.spyOn(console, 'warn').mockReturnValue();
    pinged = [];
    const connectToBroker = (_home: string, _password: string, events: BrokerEvents) => {
      broker = events;
      return {
        subscribe: () => undefined,
        publish: (topic: string) => void pinged.push(topic.split('/')[1]),
        end: () => undefined,
      };
    };
    TestBed.configureTestingModule({
      providers: [provideTranslateService(), { provide: CONNECT_TO_BROKER, useValue: connectToBroker }],
    });
    TestBed.inject(LocalService).setCurrentHome('h1');
    devices = TestBed.inject(LiveDevices);
    TestBed.inject(MqttService).connect('h1', 'secret');
  });

  afterEach(() => vi.useRealTimers());

  const report = (qd_id: string, relays: (number | null)[]) =>
    broker.message(`QU/${qd_id}/h1/ping/get`, JSON.stringify({ relays }));
  const flag = (qd_id: string, isOnline: boolean) =>
    broker.message(`QU/${qd_id}/status`, isOnline ? '1' : '0');
  /** What is on, off and out of reach. */
  const counts = () => {
    const { active_switches: on, inactive_switches: off, total_switches: all } = devices;
    return [on, off, all - on - off];
  };

  it.each<[string, () => void, unknown[]]>([
    ['nothing heard', () => undefined, [0, 0, 6]],
    ['reports', () => (report('board', [1, 0, null]), report('gate', [1, 1, 1])), [3, 2, 1]],
    ['the report of a device of another home', () => report('stranger', [1]), [0, 0, 6]],
    [
      'a device that was cut off after it spoke',
      () => (report('board', [1, 1, 0]), flag('board', false)),
      [0, 0, 6],
    ],
    ['one that is back', () => (flag('plug', false), flag('plug', true), report('plug', [1])), [1, 0, 5]],
  ])('counts what is on, off and cut off after %s', (_, speak, expected) => {
    devices.show(list());
    speak();
    expect(counts()).toEqual(expected);
  });

  it('asks on the spot whether a device that the cloud has lost still has power', async () => {
    devices.show(list());
    report('board', [1, 1, 0]);
    devices.dev_avail['board'].off_available = true;
    flag('board', false);
    expect(counts()).toEqual([2, 1, 3]);
    await vi.advanceTimersByTimeAsync(0);
    expect(counts()).toEqual([0, 0, 6]);
  });

  it('asks a motor that is back, too: it may have lost its power', () => {
    devices.show(list());
    flag('gate', false);
    expect(pinged).toEqual([]);
    flag('gate', true);
    expect(pinged).toEqual(['gate']);
  });

  it('asks once the broker is there, again after each loss of it, and gives up on who stays silent', () => {
    devices.show(list());
    expect(pinged).toEqual([]);

    broker.connected();
    expect(pinged).toEqual(['board', 'plug']);
    report('board', [1, 0, 0]);
    flag('plug', true);
    report('plug', [1]);
    expect(counts()).toEqual([2, 2, 2]);

    vi.advanceTimersByTime(6000);
    broker.lost();
    broker.connected();
    expect(pinged.slice(2)).toEqual(['board', 'plug']);
    report('board', [0, 0, 0]);
    expect(counts()).toEqual([1, 3, 2]);
    vi.advanceTimersByTime(5000);
    expect(counts()).toEqual([1, 3, 2]);
  });

  it('tells what the sensors of a device say, and when that was news', () => {
    devices.show(list());
    const values = () => devices.sensor_data.map(({ sns, room, val }) => [sns.key, room, val]);
    const say = (message: object) => broker.message('QU/board/h1/ping/get', JSON.stringify(message));
    say({ sns: { temphumid: [{ v: '21,40' }], gas: [{ v: 351 }], lux: [{ v: 512 }] } });
    const known = [
      ['temp', 'Hall', '21'],
      ['hum', 'Hall', '40'],
      ['lux', 'Hall', 50],
      ['gas', 'Hall', 'detected'],
    ];
    expect(values()).toEqual(known);

    const [{ ts }] = devices.sensor_data;
    vi.advanceTimersByTime(60_000);
    say({ relays: [1, 0, 0] });
    expect(devices.sensor_data[0].ts).toBe(ts);
    // Neither a sensor that isn't there nor nonsense overwrites what is known.
    say({ sns: { temphumid: [{ v: '55,0' }], temp: [{ v: 0 }], mot: [{ v: '0' }] } });
    expect(values()).toEqual([...known.slice(0, 2), ['mot', 'Hall', 'not_detected'], ...known.slice(2)]);
  });

  it("hands on to who follows a device what it hasn't heard yet, until that ends it", () => {
    const heard: unknown[] = [];
    const take = ({ data, news }: FollowedMessage) => heard.push([data.switch?.relays, news.switch?.relays]);
    report('board', [1, 0, 0]);
    const end = devices.follow('board', take);
    flag('board', true);
    report('plug', [1]);
    devices.show(list());
    flag('board', true);
    report('board', [0, 0, 0]);
    end();
    report('board', [1, 1, 1]);
    expect(heard).toEqual([
      [
        [1, 0, 0],
        [1, 0, 0],
      ],
      [
        [0, 0, 0],
        [0, 0, 0],
      ],
    ]);
  });

  it('leaves it to the backend whether a device can be reached that has yet to tell', () => {
    TestBed.inject(LocalService).setInternetStatus('online');
    const seen = [
      () => devices.show(list()),
      () => broker.connected(),
      () => vi.advanceTimersByTime(5000),
      () => flag('board', true),
    ].map((happen) => (happen(), devices.reachOf('board').on_available));
    expect(seen).toEqual([true, true, false, true]);
  });

  it('keeps what it has heard when the list comes anew, of devices that still speak', () => {
    broker.connected();
    devices.show(list());
    report('board', [1, 0, 0]);
    report('gate', [1, 0]);
    devices.show(list());
    expect(counts()).toEqual([2, 3, 1]);
    expect(devices.dev_avail['gate'].on_available).toBe(true);

    const fresh = { _id: 'board1', device_id: 'board', switch_no: 2, current_status: 1 } as SwitchAppliance;
    expect(devices.takeChannel(fresh).isActive1).toBe(false);
    flag('board', false);
    expect(devices.takeChannel(fresh).isActive1).toBe(1);
    // An answer that was under way knows nothing of the last command.
    devices.showSwitched(devices.channelOf('board', 2)!, false);
    expect(devices.takeChannel(fresh).isActive1).toBe(false);
    vi.advanceTimersByTime(5000);
    expect(devices.takeChannel(fresh).isActive1).toBe(1);
  });
});
