import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { TestPhone } from '../../../../test/phone';
import { EventsService } from '../../events.service';
import { LocalService } from '../../local.service';
import { AlertService } from '../../ui/alert.service';
import { BLEService } from '../ble.service';
import { CONNECT_TO_BROKER, MqttService } from '../mqtt.service';

describe('The mesh', () => {
  let phone: TestPhone;
  let ble: BLEService;
  let local: LocalService;
  let events: EventsService;
  let published: string[];

  beforeEach(() => {
    localStorage.clear();
    sessionStorage.setItem('as', 'android');
    for (const level of ['info', 'warn'] as const) vi.spyOn(console, level).mockReturnValue();
    const kit = [
      'importMeshInfo',
      'registerNetworkInfoCallback',
      'initialize',
      'unsubscribeFromMeshEvents',
      'subscribeToMeshEvents',
      'updateIvIndexAndSeqNumber',
    ];
    phone = new TestPhone(Object.fromEntries(kit.map((call) => [`BleMesh.${call}`, () => undefined])));
    phone.answers['homes/mesh_info'] = () => ({ netKeys: [{ key: 'k1' }], ivIndex: 3 });
    published = [];
    const publish = (topic: string, text: string) => void published.push(`${topic} ${text}`);
    const alerts = {
      showAlert: async () => undefined,
      tell: async () => undefined,
      confirm: async () => false,
    };
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: CONNECT_TO_BROKER, useValue: () => ({ publish, subscribe: vi.fn(), end: vi.fn() }) },
        { provide: AlertService, useValue: alerts },
      ],
    });
    local = TestBed.inject(LocalService);
    local.setCurrentHome('h1');
    TestBed.inject(MqttService).connect('h1', 'secret');
    events = TestBed.inject(EventsService);
    ble = TestBed.inject(BLEService);
  });

  afterEach(() => vi.useRealTimers());

  const settled = () => new Promise((done) => setImmediate(done));
  const report = (event: string, value: unknown) =>
    phone.tell('BleMesh', event, { value: typeof value === 'string' ? value : JSON.stringify(value) });

  const start = ['initialize', 'unsubscribeFromMeshEvents', 'subscribeToMeshEvents'];
  it.each<[string, answer: () => unknown, calls: string[]]>([
    ['with keys', () => ({ netKeys: [] }), ['importMeshInfo', 'registerNetworkInfoCallback', ...start]],
    ['without a mesh', () => ({}), ['registerNetworkInfoCallback', ...start]],
    ['that cannot be read', () => Promise.reject(), start],
  ])('starts for a home %s, with Bluetooth off', async (_, answer, calls) => {
    phone.answers['homes/mesh_info'] = answer;
    await ble.startMesh();
    await settled();
    const asked = phone.asked.filter(({ name }) => name.startsWith('BleMesh'));
    expect(asked.map(({ name }) => name.replace('BleMesh.', ''))).toEqual(calls);
    expect(ble.getBleInit()).toBe(true);
  });

  it('never hands the network of one home to another', async () => {
    await ble.startMesh();
    local.setCurrentHome('h2');
    expect(ble.getBleInit()).toBe(false);
    phone.answers['homes/mesh_info'] = () => ({});
    await ble.startMesh();
    expect(phone.argsOf('BleMesh.importMeshInfo').at(-1)).toEqual({ meshInfo: '{}' });

    local.setCurrentHome('h3');
    phone.answers['homes/mesh_info'] = () => Promise.reject();
    await expect(ble.startMesh()).rejects.toThrow();
    expect(ble.getBleInit()).toBe(false);
  });

  it('leaves the keys of a home aside that the user has left', async () => {
    const import1 = ble.BLEMeshupdateMeshInfoFromServer('h1');
    local.setCurrentHome('h2');
    await import1;
    expect(phone.argsOf('BleMesh.importMeshInfo')).toEqual([]);
  });

  it("tells the home's other phones of its counters, once a second and only what changed", async () => {
    await ble.startMesh();
    await settled();
    vi.useFakeTimers();
    const later = (...reports: unknown[]) => {
      published = [];
      for (const one of reports) report('counters', one);
      vi.advanceTimersByTime(1000);
      return published;
    };
    expect(
      later({ sequenceNumber: 10, ivIndex: 3 }, 'no JSON', { sequenceNumber: 12 }, { sequenceNumber: 11 }),
    ).toEqual(['QU/h1/mesh {"iv":3,"sno":12}']);
    expect(later({ sequenceNumber: 11, ivIndex: 3 })).toEqual([]);
    expect(later({ sequenceNumber: 13, ivIndex: 3 })).toEqual(['QU/h1/mesh {"sno":13}']);
    report('counters', { sequenceNumber: 14 });
    local.setCurrentHome('h2');
    expect(later({ sequenceNumber: 5 })).toEqual(['QU/h2/mesh {"sno":5}']);
  });

  it('takes over what other phones have counted', async () => {
    await ble.startMesh();
    await ble.startMesh();
    for (const [topic, data] of [
      ['QU/h1/mesh', { iv: 0, sno: 57 }],
      ['QU/h1/mesh', { iv: '4' }],
      ['QU/h1/mesh', {}],
      ['QU/h1/mesh', null],
      ['QU/h2/mesh', { sno: 99 }],
      ['QU/h1/other', { sno: 99 }],
    ] as const)
      events.publish('_mqtC', { topic, data });
    await settled();
    expect(phone.argsOf('BleMesh.updateIvIndexAndSeqNumber')).toEqual([
      { ivIndex: -1, sequenceNumber: 57 },
      { ivIndex: 4, sequenceNumber: -1 },
    ]);
  });

  it('brings its description to the backend in parts, and then to the gateways', async () => {
    const description = (count: number) => {
      const nodes = Array.from({ length: count }, (_, at) => ({ UUID: `n${at}` }));
      return { value: JSON.stringify({ netKeys: [{ key: 'k1' }], nodes }) };
    };
    Object.assign(phone.answers, {
      'BleMesh.getMeshInfo': () => description(31),
      'homes/update_mesh_info': () => ({}),
      'deviceevents/rpc/blegateway': () => ({}),
    });
    await ble.sendProvisionData('h1', [{ qd_id: 'g1', _id: 'devices_h1_u1' }]);
    const sent = phone.asked.slice(1).map(({ args }) => args) as {
      mesh_info: { netKeys?: object[]; nodes: object[] };
      replaceNodes?: boolean;
    }[];
    const gateway = sent.pop();
    expect(
      sent.map(({ mesh_info: { netKeys, nodes }, replaceNodes }) => [nodes.length, !!netKeys, replaceNodes]),
    ).toEqual([
      [15, true, true],
      [15, false, undefined],
      [1, false, undefined],
    ]);
    expect(gateway).toEqual({ action: 'getChldn', qd_id: 'g1', UDid: 'u1' });

    phone.answers['BleMesh.getMeshInfo'] = () => description(0);
    await expect(ble.sendProvisionData('h1', [])).rejects.toThrow('no mesh');
    expect(phone.argsOf('homes/update_mesh_info')).toHaveLength(3);
  });

  const nodes = [{ meshAddress: 2, isOnline: true, onOff: 1 }];
  it.each<[string, value: unknown, expected: unknown]>([
    ['text', JSON.stringify(nodes), nodes],
    ['an object', { devices: nodes }, nodes],
    ['an object without nodes', {}, 'Invalid data received'],
    ['text that is no JSON', 'busy', expect.stringContaining('JSON')],
  ])('reads the states of its nodes from %s', async (_, value, expected) => {
    phone.answers['BleMesh.onoffstatus'] = () => ({ value });
    const answer = new Promise((ok, err) => ble.BLEMeshonoffstatus(ok, err)).catch(({ message }) => message);
    expect(await answer).toEqual(expected);
  });

  it('passes on what nodes tell by themselves', async () => {
    const heard: unknown[] = [];
    events.subscribe('mesh_evt', (states) => heard.push(states));
    await ble.subscribeToBleMeshEvents();
    await ble.subscribeToBleMeshEvents();
    for (const told of ['no JSON', {}, nodes]) report('states', told);
    expect(heard).toEqual([nodes]);
  });
});
