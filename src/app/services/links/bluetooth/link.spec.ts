import { readFileSync } from 'node:fs';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { TestPhone } from '../../../../test/phone';
import { BLUETOOTH_FAILURES, DONGLE_FAILURES } from '../../../model/bluetooth-failures';
import { AlertService } from '../../ui/alert.service';
import { BLEService } from '../ble.service';

describe('The Bluetooth link', () => {
  let phone: TestPhone;
  let told: string[];
  /** What the user says to a question. */
  let isAgreed: boolean;

  const refuse = () => {
    throw new Error('no');
  };
  const serial = { service: 's', characteristic: 'c', properties: ['Notify', 'WriteWithoutResponse'] };

  function create(platform: string) {
    sessionStorage.setItem('as', platform);
    told = [];
    phone = new TestPhone({
      'AndroidPermissions.checkPermission': () => ({ hasPermission: false }),
      'AndroidPermissions.requestPermissions': () => ({ hasPermission: false }),
      'BleCentral.isEnabled': () => undefined,
      'BleCentral.enable': () => undefined,
      'BleCentral.disconnect': refuse,
      'BleCentral.connect': () => ({ characteristics: [serial] }),
      'BleCentral.startNotification': () => undefined,
    });
    const alerts = {
      tell: async (title: string) => void told.push(title.replace('BLEService.', '')),
      confirm: async ({ title }: { title: string }) => {
        told.push(title.replace('BLEService.', ''));
        return isAgreed;
      },
    };
    TestBed.configureTestingModule({
      providers: [provideTranslateService(), { provide: AlertService, useValue: alerts }],
    });
    return TestBed.inject(BLEService);
  }

  it.each<[string, agrees: boolean, canEnable: boolean, isAvailable: boolean, alert?: string]>([
    ['switches it on', true, true, true],
    ['says so when that fails', true, false, false, 'couldNotEnableBluetooth'],
    ['takes a no', false, true, false, 'enableBluetooth'],
  ])('%s when Bluetooth is off', async (_, agrees, canEnable, isAvailable, alert) => {
    const ble = create('android');
    isAgreed = agrees;
    phone.answers['BleCentral.isEnabled'] = refuse;
    if (!canEnable) phone.answers['BleCentral.enable'] = refuse;
    const answers = await Promise.all([ble.checkBluetoothAvailability(), ble.checkBluetoothAvailability()]);
    expect(answers).toEqual([isAvailable, isAvailable]);
    expect(told).toEqual(['bluetoothIsDisabledEnable', alert].filter(Boolean));
  });

  it.each<[code: string, change: Record<string, () => unknown>]>([
    ['E101', { 'BleCentral.startNotification': refuse }],
    ['E102', { 'BleCentral.connect': () => ({ characteristics: [{ ...serial, properties: ['Notify'] }] }) }],
    ['E103', { 'BleCentral.connect': () => ({}) }],
    ['E104', { 'BleCentral.connect': refuse }],
    ['E105', { 'BleCentral.isEnabled': refuse, 'BleCentral.enable': refuse }],
  ])('fails with %s', async (code, change) => {
    const ble = create('android');
    Object.assign(phone.answers, change);
    await expect(ble.establishConnection('5C:CF:7F:00:00:21')).rejects.toMatchObject({ code });
  });

  it('finds a device on iOS by the address that it advertises, and goes on with the id that iOS gives it', async () => {
    const ble = create('ios');
    const advertise = (...bytes: number[]) => btoa(String.fromCharCode(...bytes));
    const around = [
      { id: 'silent' },
      { id: 'short', manufacturerData: advertise(1, 2, 0x5c, 0xcf) },
      { id: 'other', manufacturerData: advertise(1, 2, 0x5c, 0xcf, 0x7f, 0, 0, 0x22) },
      { id: 'wanted', manufacturerData: advertise(1, 2, 0x5c, 0xcf, 0x7f, 0, 0, 0x21) },
    ];
    phone.answers['BleCentral.scan'] = () =>
      around.forEach((found) => phone.tell('BleCentral', 'found', found));
    expect((await ble.establishConnection('5C:CF:7F:00:00:21')).mac_id).toBe('wanted');
    expect(phone.argsOf('BleCentral.connect')).toEqual([{ id: 'wanted' }]);
    expect([ble.getServiceUUID('wanted'), ble.getServiceUUID('5C:CF:7F:00:00:21')]).toEqual(['s', '']);
    await expect(ble.establishConnection('5C:CF:7F:00:00:23')).rejects.toMatchObject({ code: 'E104' });
  });

  it('has words for all that can fail', () => {
    const texts = JSON.parse(readFileSync('src/assets/i18n/en.json', 'utf8'));
    const keys = [BLUETOOTH_FAILURES, DONGLE_FAILURES].flatMap((table) => Object.values(table).flat());
    const isMissing = (key: string) => !key.split('.').reduce((part, name) => part?.[name], texts);
    expect(keys.filter(isMissing)).toEqual([]);
  });
});
