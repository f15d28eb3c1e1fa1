import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { TestPhone } from '../../../test/phone';
import { BLEService } from './ble.service';

describe("The lock vendor's kit", () => {
  function create(platform: string, answers: TestPhone['answers'] = {}) {
    sessionStorage.setItem('as', platform);
    const phone = new TestPhone(answers);
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    return { ble: TestBed.inject(BLEService), phone };
  }

  it.each([
    ['android', 6, 3],
    ['ios', 2, 1],
  ])('takes the codes of %s to lock and unlock', async (platform, lock, unlock) => {
    const { ble, phone } = create(platform, { 'LockKit.control': () => undefined });
    await ble.tongTongOperateLock(true, 'data', 'mac');
    await ble.tongTongOperateLock(false, 'data', 'mac');
    expect(phone.argsOf('LockKit.control')).toEqual([
      { code: lock, lockData: 'data', lockMac: 'mac' },
      { code: unlock, lockData: 'data', lockMac: 'mac' },
    ]);
  });

  it('rejects whatever is asked of a kit that is missing, and throws at nothing', async () => {
    const { ble } = create('ios');
    const names = [...Object.keys(ble), ...Object.getOwnPropertyNames(BLEService.prototype)];
    // Nobody hears of an update check that fails.
    const asked = names.filter((name) => name.startsWith('tongTong') && name !== 'tongTongLockUpdate');
    const tell = vi.fn();
    const answers = asked.map((name) =>
      (ble[name as keyof BLEService] as (...args: unknown[]) => Promise<unknown>)(...Array(6).fill(tell)),
    );
    expect((await Promise.allSettled(answers)).filter(({ status }) => status === 'fulfilled')).toEqual([]);
    expect(asked.length).toBeGreaterThan(30);
    // The two that write a passcode tell of it as well.
    expect(tell.mock.calls).toEqual(Array(2).fill([undefined, expect.any(Error)]));
  });

  it('starts a scan anew when one is running, and tells of each lock to who asked last', async () => {
    const { ble, phone } = create('android', {
      'LockKit.isScanning': () => ({ value: true }),
      'LockKit.stopScan': () => undefined,
      'LockKit.startScan': () => undefined,
    });
    const [first, second] = [vi.fn(), vi.fn()];
    await ble.tongTongScanLocks(first);
    await ble.tongTongScanLocks(second);
    phone.tell('LockKit', 'lock', { address: 'A' });
    expect([first.mock.calls, second.mock.calls]).toEqual([[], [[{ address: 'A' }]]]);
    expect(phone.asked.map(({ name }) => name).slice(-3)).toEqual([
      'LockKit.isScanning',
      'LockKit.stopScan',
      'LockKit.startScan',
    ]);
  });

  it('hears of a lock while a lamp of the mesh is being updated', async () => {
    const { ble, phone } = create('ios', {
      'BleMesh.deviceOTA': () => ({ value: 0 }),
      'LockKit.lockUpdateCheck': () => undefined,
    });
    const [percent, check] = [vi.fn(), vi.fn()];
    const update = ble.BLEMeshDeviceOTA(16, '/image', percent, { isOpen: true });
    await vi.waitFor(() => expect(percent).toHaveBeenCalled());
    await ble.tongTongLockUpdate(check, 'data', 'mac', 1, 'one', 'two');
    phone.tell('LockKit', 'update', { needUpgrade: 0 });
    phone.tell('BleMesh', 'update', { value: 'ota_success' });
    await update;
    expect([percent.mock.calls, check.mock.calls]).toEqual([[[0]], [[{ needUpgrade: 0 }]]]);
  });

  it('updates one lamp after the other, and none whose screen was left before its turn', async () => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    const { ble, phone } = create('android', { 'BleMesh.deviceOTA': () => ({ value: 0 }) });
    const tell = (value: string) => phone.tell('BleMesh', 'update', { value });
    const begun = () =>
      phone.argsOf('BleMesh.deviceOTA').map((args) => (args as { address: number }).address);
    const screens = [0, 1, 2, 3].map(() => ({ isOpen: true }));
    const ends: string[] = [];
    screens.forEach((screen, at) =>
      ble
        .BLEMeshDeviceOTA(at, '/image', () => undefined, screen)
        .then(
          () => ends.push(`${at} is done`),
          () => ends.push(`${at} is not`),
        ),
    );
    await vi.advanceTimersByTimeAsync(50_000);
    expect(begun()).toEqual([0]);
    screens[1].isOpen = false;
    tell('ota_fail');
    await vi.advanceTimersByTimeAsync(50_000);
    expect([begun(), ends]).toEqual([
      [0, 2],
      ['0 is not', '1 is not'],
    ]);
    // That one says nothing any more.
    await vi.advanceTimersByTimeAsync(10_000);
    expect(begun()).toEqual([0, 2, 3]);
    tell('ota_success');
    await vi.advanceTimersByTimeAsync(0);
    expect(ends).toEqual(['0 is not', '1 is not', '2 is not', '3 is done']);
  });

  it('hears of an enrolment until its last report, before which no other begins', async () => {
    const { ble, phone } = create('android', {
      'LockKit.addFingerprint': () => undefined,
      'LockKit.addICCard': () => undefined,
    });
    const tell = (status: string) => phone.tell('LockKit', 'enrolment', { status });
    const [finger, card, next] = [vi.fn(), vi.fn(), vi.fn()];
    await ble.tongTongAddFingerprint(0, 0, 'data', 'mac', finger);
    void ble.untilDone('enrolment').then(next);
    await expect(ble.tongTongAddKeyCard(0, 0, 'data', 'mac', card)).rejects.toThrow();
    tell('collected');
    expect(next).not.toHaveBeenCalled();
    tell('finished');
    await vi.waitFor(() => expect(next).toHaveBeenCalled());
    await ble.tongTongAddKeyCard(0, 0, 'data', 'mac', card);
    tell('entered');
    expect([finger.mock.calls, card.mock.calls]).toEqual([
      [[{ status: 'collected' }], [{ status: 'finished' }]],
      [[{ status: 'entered' }]],
    ]);
  });

  it.each([
    ['Unlock', 2],
    ['All', 0],
    ['Nonsense', 0],
  ])('reads the records of the kind %s', async (kind, type) => {
    const { ble, phone } = create('android', {
      'LockKit.getLogTypes': () => ({ All: 0, Unlock: 2 }),
      'LockKit.getOperationLog': () => ({ logs: '[]' }),
    });
    await ble.tongTongLockOperations(kind, 'data', 'mac');
    expect(phone.argsOf('LockKit.getOperationLog')).toEqual([{ type, lockData: 'data', lockMac: 'mac' }]);
  });
});
