import { TestBed } from '@angular/core/testing';
import type { DeviceMessage } from '../../model/device';
import { EventsService } from '../events.service';
import { LocalService } from '../local.service';
import type { BrokerEvents } from './broker-client';
import { CONNECT_TO_BROKER, MqttService } from './mqtt.service';

describe('MqttService', () => {
  let mqtt: MqttService;
  let local: LocalService;
  let broker: BrokerEvents & { topics: string[]; published: string[] };
  let heard: DeviceMessage[];

  beforeEach(() => {
    localStorage.clear();
    broker = undefined as never;
    vi.useFakeTimers();
    vi.spyOn(console, 'warn').mockReturnValue();
    const connectToBroker = (_home: string, _password: string, events: BrokerEvents) => {
      broker = { ...events, topics: [], published: [] };
      const { topics, published } = broker;
      return {
        subscribe: (topic: string) => void topics.push(topic),
        publish: (topic: string, payload: string) => void published.push(`${topic} ${payload}`),
        end: () => undefined,
      };
    };
    TestBed.configureTestingModule({
      providers: [{ provide: CONNECT_TO_BROKER, useValue: connectToBroker }],
    });
    local = TestBed.inject(LocalService);
    local.setUser({ _id: 'u1' });
    local.setCurrentHome('h1');
    mqtt = TestBed.inject(MqttService);
    heard = [];
    TestBed.inject(EventsService).subscribe('_mqt', (message) => heard.push(structuredClone(message)));
  });

  afterEach(() => vi.useRealTimers());

  const say = (message: object, device = 'd1') =>
    broker.message(`QU/${device}/h1/ping/get`, JSON.stringify(message));

  it('renews every subscription after each connection, also those asked for before the first', () => {
    mqtt.subscribeDevicesForStatus('d1');
    mqtt.subscribeMqttExtra({ qd_id: 'd2' }, 'GSM/DEVICE_ID/HOME_ID');
    mqtt.connect('h1', 'secret');
    const all = ['QU/d1/status', 'GSM/d2/HOME_ID', 'QU/+/h1/ping/get', 'OP/u1/notification', 'QU/h1/mesh'];
    for (const round of [1, 2]) {
      broker.topics.length = 0;
      broker.connected();
      expect([round, ...broker.topics]).toEqual([round, ...all]);
      broker.lost();
    }
    expect(mqtt.mqttClosed()).toBe(true);
  });

  it('forgets the topics of another home when it connects for a new one', () => {
    mqtt.subscribeDevicesForStatus('old');
    local.setCurrentHome('h2');
    mqtt.subscribeDevicesForStatus('new');
    mqtt.connect('h2', 'secret');
    broker.connected();
    expect(broker.topics).toEqual(['QU/new/status', 'QU/+/h2/ping/get', 'OP/u1/notification', 'QU/h2/mesh']);

    // The next user of the same home hears nothing of what is the former one's.
    local.setUser({ _id: 'u2' });
    mqtt.connect('h2', 'secret');
    broker.connected();
    expect(broker.topics.filter((topic) => topic.startsWith('OP/'))).toEqual(['OP/u2/notification']);
  });

  it('merges what a device says and follows its online flag', () => {
    mqtt.subscribeDevicesForStatus('d1');
    mqtt.connect('h1', 'secret');
    broker.message('QU/d1/status', '0');
    say({ switch: { relays: [0, 0], dimmers: [40] }, rssi: -60 });
    say({ relays: [1, 0] });
    say({ dimmers: [60], power: 5, p: 0, fw: '1.2' });
    broker.message('QU/d1/status', '1');
    say({ ev: { name: 'CFG_RCVD', val: '1' }, relays: [0, 0] });
    broker.message('QU/d1/h1/ping/get', 'no JSON');

    expect(heard.map(({ status }) => status)).toEqual([2, 3, 3, 3, 1, 1, 1, 1]);
    expect(heard[3].data).toEqual({
      switch: { relays: [1, 0], dimmers: [60] },
      power: 0,
      other: { rssi: -60, fw: '1.2' },
    });
    expect(heard.map(({ news }) => news)).toEqual([
      {},
      { switch: { relays: [0, 0], dimmers: [40] }, other: { rssi: -60 } },
      { switch: { relays: [1, 0] } },
      { switch: { dimmers: [60] }, power: 0, other: { fw: '1.2' } },
      {},
      undefined,
      { switch: { relays: [0, 0] } },
      {},
    ]);
    expect(heard[5]).toEqual({ ev: { name: 'CFG_RCVD', val: '1' }, status: 1, device_id: 'd1' });
    expect(heard[6].data?.switch).toEqual({ relays: [0, 0] });
  });

  it('asks only devices that were silent for more than ten seconds, and answers for the others itself', () => {
    mqtt.connect('h1', 'secret');
    broker.connected();
    const ping = (device: string, options = {}) => {
      broker.published.length = 0;
      mqtt.unsafePublish(device, options);
      return broker.published.join();
    };
    expect(ping('d1')).toBe('QU/d1/h1/ping/set a');
    say({ relays: [1] });
    heard = [];
    vi.advanceTimersByTime(10_000);
    expect(ping('d1')).toBe('');
    vi.advanceTimersByTime(100);
    expect(heard).toEqual([
      {
        device_id: 'd1',
        data: { switch: { relays: [1] }, other: {} },
        news: {},
        status: 3,
        internal_redirect: true,
      },
    ]);
    expect(ping('d1')).toBe('QU/d1/h1/ping/set a');

    mqtt.savePubTopics({ qd_id: 'd1' }, 'A/DEVICE_ID,B/DEVICE_ID');
    say({ relays: [1] });
    expect(ping('d1', { force: true, payload: '{}' })).toBe('A/d1 {},B/d1 {}');
  });

  it('turns the report of a mesh gateway into the states of its lamps', () => {
    const lamp = {
      device_name: 'Lamp',
      UDid: 'ud',
      connectivity_type: 5,
      switchAppliances: [{}, {}],
    } as never;
    const node = { ud_meta: { provision_data: { node: { unicastAddress: '000a', elements: [] } } } };
    mqtt.constructMeshAddressesMap({ lamp: Object.assign(lamp, node) }, [
      { device_id: 'lamp', mesh_address: '11', switch_no: 2 } as never,
    ]);
    mqtt.connect('h1', 'secret');
    say({ relays: [1, 0] }, 'lamp');
    heard = [];
    say(
      {
        devices: [
          { adr: 11, st: 1, lgt: 60 },
          { adr: 99, st: 1 },
        ],
      },
      'gateway',
    );

    expect(heard[0]).toMatchObject({
      device_id: 'lamp',
      data: { switch: { relays: [1, 1, null, null], dimmers: [null, 60, null, null] }, color: { b: 60 } },
    });
    expect(mqtt.meshdevices[11].gateways).toEqual([{ gatewayQdId: 'gateway', lastSeen: Date.now() }]);

    // Another home has a lamp at the same address.
    mqtt.constructMeshAddressesMap({ other: lamp }, [
      { device_id: 'other', mesh_address: '11', switch_no: 2 } as never,
    ]);
    expect(mqtt.meshdevices[11].gateways).toEqual([]);
  });

  it('answers the demo account at once and never connects it', async () => {
    await local.setToken(`x.${btoa('{"is_demo":1}')}.y`);
    mqtt.connect('h1', 'secret');
    expect([broker, mqtt.unsafePublish('d1')]).toEqual([undefined, true]);
    expect(heard).toEqual([{ status: 1, data: { switch: { relays: [] } }, device_id: 'd1' }]);
  });
});
