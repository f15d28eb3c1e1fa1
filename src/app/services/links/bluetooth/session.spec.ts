import { createDecipheriv } from 'node:crypto';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { TestPhone } from '../../../../test/phone';
import { EventsService } from '../../events.service';
import { AlertService } from '../../ui/alert.service';
import { BLEService } from '../ble.service';

const MAC = '5C:CF:7F:00:00:21';
const DEVICE = '5ccf7f000021';

/** A lock and the backend that speaks with it, written from their side of the air. */
class TestLock {
  /** What the lock says to a step or a command, each entry a line; an object goes out as JSON. */
  readonly says: Record<string, (object | string)[]> = {
    start: [{ ss: 1, sid: 's1', bt: 45 }],
    ex_keys1: [{ ss: 1, bytes: 'lock-bytes', iv: 'lock-iv' }],
    start_with_bytes: [
      { ss: 1, c: 'KEYS_EXC', bytes: 'lock-bytes', iv: 'lock-iv' },
      { ss: 1, c: 'SESS', sid: 's1', bt: 45 },
    ],
    end: [{ session: 'end' }],
    LOCK: ['{"done":"yes"}'],
    UNLOCK: ['{"done":"yes"}'],
    CFG: [{ ss: 1 }, { ss: 'CFG_DONE' }],
    INIT_OFFLINE_PAIR: [{ ss: 0 }, { ss: 1 }],
    'code?': [{ cs: 'c0de' }],
  };
  readonly commands: unknown[] = [];
  readonly frames: { p: string; iv: string }[] = [];
  isWritable = true;
  private key = '';

  readonly phone = new TestPhone({
    'BleCentral.isEnabled': () => undefined,
    'BleCentral.disconnect': () => undefined,
    'BleCentral.connect': () => ({
      id: MAC,
      characteristics: [
        { service: 'info', characteristic: 'name', properties: ['Read'] },
        { service: 'serial', characteristic: 'line', properties: ['WriteWithoutResponse', 'Notify'] },
      ],
    }),
    'BleCentral.startNotification': () => undefined,
    'BleCentral.writeWithoutResponse': ({ value }: { value: string }) => {
      if (!this.isWritable) throw new Error('out of reach');
      this.take(Buffer.from(value, 'base64').toString('latin1'));
    },
    'userdevices/lock/session': ({ action, bytes }: { action: string; bytes: string }) => {
      if (action !== 'ex_keys2') this.key = bytes;
      return { status: 1, msg: action === 'ex_keys2' ? ' 01234567\n' : { step: action } };
    },
  });

  /** Says a line in the small pieces in which radio carries it, the last one padded. */
  say(line: object | string) {
    const text = `${typeof line === 'string' ? line : JSON.stringify(line)}\n`;
    for (const chunk of text.match(/[^]{1,20}/g)!) this.send(chunk.endsWith('\n') ? `${chunk}\0\0` : chunk);
  }

  send(text: string) {
    const value = Buffer.from(text, 'latin1').toString('base64');
    this.phone.tell('BleCentral', 'received', { id: MAC, value });
  }

  private take(line: string) {
    expect(line.endsWith('\n')).toBe(true);
    const message = line === 'code?\n' ? { step: 'code?' } : JSON.parse(line);
    let step = message.step;
    if (message.e === 's') {
      this.frames.push(message);
      const key = Buffer.from(`${this.key}01234567`, 'latin1');
      const cipher = createDecipheriv('aes-128-cbc', key, Buffer.from(message.iv, 'base64'));
      const command = JSON.parse(cipher.update(message.p, 'base64', 'utf8') + cipher.final('utf8'));
      this.commands.push(command);
      step = command.c;
    }
    setTimeout(() => this.says[step].forEach((answer) => this.say(answer)));
  }
}

describe('A session with one of our locks', () => {
  let lock: TestLock;
  let ble: BLEService;
  let logged: string[];

  beforeEach(() => {
    sessionStorage.setItem('as', 'android');
    logged = [];
    for (const level of ['log', 'info', 'warn', 'error'] as const)
      vi.spyOn(console, level).mockImplementation((...words) => void logged.push(JSON.stringify(words)));
    lock = new TestLock();
    lock.phone.answers['AndroidPermissions.checkPermission'] = () => ({ hasPermission: true });
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        {
          provide: AlertService,
          useValue: { showAlert: async () => undefined, tell: async () => undefined },
        },
      ],
    });
    ble = TestBed.inject(BLEService);
  });

  const steps = {
    start: () => ble.establishSession(MAC, DEVICE),
    ex_keys1: () => ble.exchangeKeys(MAC, DEVICE),
    start_with_bytes: () => ble.establishSession2(MAC, DEVICE, false),
    end: () => ble.endSession(MAC, DEVICE),
    LOCK: () => ble.operateLock(true, MAC),
    'code?': () => ble.getCS(MAC, 'code?'),
  };
  const codeOf = (step: Promise<unknown>) => step.then(JSON.stringify, (failure) => failure.code || failure);

  it('carries out commands that only the lock can read, each in a frame of its own', async () => {
    const { mac_id } = await ble.establishConnection(MAC);
    expect(await ble.establishSession(mac_id, DEVICE)).toBe(45);
    await ble.exchangeKeys(mac_id, DEVICE);
    await ble.operateLock(false, mac_id);
    await ble.operateLock(false, mac_id);
    await ble.sendConfig('{"ALR":"1"}', mac_id);
    const key = await ble.sendOfflineKeyToDongle(mac_id, 'dongle-1');

    expect(key).toMatch(/^(3[0-9]|6[1-6]){16}$/);
    expect(lock.commands).toEqual([
      { c: 'UNLOCK', m: 'S_E' },
      { c: 'UNLOCK', m: 'S_E' },
      { c: 'CFG', m: '{"ALR":"1"}' },
      { c: 'INIT_OFFLINE_PAIR', m1: { dev: 'dongle-1', key } },
    ]);
    expect(lock.frames[0].p).not.toBe(lock.frames[1].p);
    expect(lock.phone.argsOf('userdevices/lock/session')[2]).toEqual({
      action: 'ex_keys2',
      bytes: 'lock-bytes',
      meta: 'lock-iv',
      device_id: DEVICE,
    });
    expect(lock.phone.argsOf('BleCentral.disconnect')).toHaveLength(2);
    expect(logged).toEqual([]);
  });

  it('starts with its key at once, in whatever order the lock answers', async () => {
    await ble.establishConnection(MAC);
    for (let round = 0; round < 2; round++) {
      lock.says['start_with_bytes'].reverse();
      expect((await ble.establishSession2(MAC, DEVICE, true)).bt).toBe(45);
      await ble.operateLock(true, MAC);
    }
    expect(lock.commands).toHaveLength(2);
  });

  it.each<[keyof typeof steps, string, (object | string)[]]>([
    ['start', 'E206', [{ ss: 0, m: '110' }]],
    ['start', 'E201', [{ ss: 0 }]],
    ['start', 'E202', ['', 'null', 'no JSON']],
    ['ex_keys1', 'E402', [{ ss: 1, success: 0, bytes: 'b', iv: 'i' }]],
    ['start_with_bytes', 'EP401', [{ success: 0 }]],
    ['start_with_bytes', 'EP401', ['no JSON']],
    ['start_with_bytes', 'EA001', [{ session: 'end' }]],
    ['code?', 'E901', ['no JSON', { session: 'end' }]],
  ])('%s fails with %s when the lock says %j', async (step, code, says) => {
    await ble.establishConnection(MAC);
    lock.says[step] = says;
    expect(await codeOf(steps[step]())).toBe(code);
  });

  it.each<[keyof typeof steps, notAccepted: string, notSent: string]>([
    ['start', 'E205', 'E203'],
    ['ex_keys1', 'E303', 'E301'],
    ['start_with_bytes', 'EP205', 'EP203'],
    ['end', 'E503', 'E501'],
  ])('%s tells a refusing backend (%s) from a lock out of reach (%s)', async (step, notAccepted, notSent) => {
    await ble.establishConnection(MAC);
    const backend = lock.phone.answers['userdevices/lock/session'];
    lock.phone.answers['userdevices/lock/session'] = () => ({ status: 1, msg: '' });
    expect(await codeOf(steps[step]())).toBe(notAccepted);
    lock.phone.answers['userdevices/lock/session'] = () => Promise.reject();
    expect(await codeOf(steps[step]())).toMatchObject({ api_failed: true });
    lock.phone.answers['userdevices/lock/session'] = backend;
    lock.isWritable = false;
    expect(await codeOf(steps[step]())).toBe(notSent);
  });

  it('fails as a whole when the backend refuses the key of a combined start', async () => {
    await ble.establishConnection(MAC);
    const backend = lock.phone.answers['userdevices/lock/session'] as (step: { action: string }) => object;
    lock.phone.answers['userdevices/lock/session'] = (step: { action: string }) =>
      step.action === 'ex_keys2' ? Promise.reject() : backend(step);
    expect(await codeOf(steps.start_with_bytes())).toBe('EP401');
  });

  it.each([{ ss: 0 }, { success: 0 }])('takes %j to a command for a no', async (answer) => {
    await ble.establishConnection(MAC);
    await ble.establishSession2(MAC, DEVICE);
    lock.says['LOCK'] = [answer];
    expect(await codeOf(steps.LOCK())).toBe('E303');
  });

  it('forgets the key when the lock ends the session, whenever that is', async () => {
    await ble.establishConnection(MAC);
    await ble.establishSession2(MAC, DEVICE);
    lock.says['LOCK'] = [{ session: 'end' }];
    expect(await codeOf(steps.LOCK())).toBe('EA001');

    await ble.establishSession2(MAC, DEVICE);
    lock.say({ session: 'end' });
    expect(await codeOf(steps.LOCK())).toBe('EA001');
    expect(lock.commands).toHaveLength(1);

    await ble.establishSession2(MAC, DEVICE);
    const starts = lock.phone.argsOf('userdevices/lock/session') as { action: string; bytes: string }[];
    const ours = starts.filter(({ action }) => action === 'start_with_bytes').map(({ bytes }) => bytes);
    expect(new Set(ours).size).toBe(3);
  });

  it('starts clean after a link that was lost in the middle of a line', async () => {
    const lost = vi.fn();
    TestBed.inject(EventsService).subscribe('_ble_disconnection', lost);
    await ble.establishConnection(MAC);
    lock.send('{"ss":1,');
    lock.phone.tell('BleCentral', 'lost', { id: MAC });
    await ble.establishConnection(MAC);
    expect(await ble.establishSession(MAC, DEVICE)).toBe(45);
    await ble.disconnectToDevice(MAC);
    lock.phone.tell('BleCentral', 'lost', { id: MAC });
    expect(lost.mock.calls).toEqual([[{ mac_id: MAC }]]);
  });
});
