import { NgZone, inject } from '@angular/core';
import type { PluginListenerHandle } from '@capacitor/core';
import { fromBase64, toBase64 } from '../../../model/base64';
import { BLUETOOTH_FAILURES, failureOf } from '../../../model/bluetooth-failures';
import type { FailureCode } from '../../../model/bluetooth-failures';
import { macIDToDeviceId } from '../../../model/ids';
import { LineReader, advertisedDeviceId, lineBytes, serialChannelOf } from '../../../model/serial-line';
import type { Peripheral, SerialChannel } from '../../../model/serial-line';
import { delay } from '../../../model/time';
import { bleCentral } from '../../../native/ble-central';
import type { FoundPeripheral } from '../../../native/ble-central';
import { askForPermissions } from '../../../native/permissions';
import type { Permission } from '../../../native/permissions';
import type { Facility } from '../../../native/phone';
import { Platform } from '../../../native/platform';
import { EventsService } from '../../events.service';
import { anyText } from '../../texts';
import type { TextKey } from '../../texts';
import { AlertService } from '../../ui/alert.service';

export type LinkOk<T> = (answer: T) => void;
export type LinkErr = (failure: unknown) => void;

/** The bytes that a link is asked to carry at once, and the time in ms until a device that agreed does so. */
const MTU = { size: 512, settling: 1500 };

/** The link to one of our own Bluetooth devices: finding it, holding the link, and lines of text in both directions. */
export class BluetoothLink {
  protected readonly events = inject(EventsService);
  protected readonly platform = inject(Platform);
  protected readonly zone = inject(NgZone);
  private readonly alerts = inject(AlertService);
  protected readonly text = anyText();

  /** By device id, each with the line that it is sending. */
  private readonly connectedDevices = new Map<string, LineReader>();
  /** Where each device takes and sends its lines; kept when its link ends. */
  private readonly channels = new Map<string, SerialChannel>();
  private readonly hearers = new Map<Facility, Record<string, Promise<PluginListenerHandle>>>();
  private enabling?: Promise<boolean>;

  /** Hears every line that comes. Who starts an exchange puts its own here before it writes, and leaves it. */
  protected serialSubscriptionHandler: (line: string) => void = () => undefined;

  constructor() {
    const hearing = [
      this.hear(bleCentral, 'received', ({ id, value }: { id: string; value: string }) => {
        const line = this.connectedDevices.get(id)?.read(fromBase64(value));
        if (line !== undefined) this.serialSubscriptionHandler(line);
      }),
      this.hear(bleCentral, 'lost', ({ id }: { id: string }) => {
        if (this.connectedDevices.delete(id)) this.events.publish('_ble_disconnection', { mac_id: id });
      }),
    ];
    Promise.all(hearing).catch(() => console.info('This phone has no Bluetooth'));
  }

  /** `mac_id` is what all further calls take for this device: iOS knows it by an id of its own. */
  async establishConnection(mac: string): Promise<{ connected: Peripheral; mac_id: string }> {
    if (!(await this.checkBluetoothAvailability())) throw this.failure('E105');
    const mac_id = this.platform.isIos ? await this.scanForUUID(mac) : mac;
    await this.disconnectToDevice(mac_id).catch(() => undefined);
    const connected = await this.connect(mac_id);
    if (!connected.characteristics) throw this.failure('E103');
    const channel = serialChannelOf(connected);
    if (!channel) throw this.failure('E102');
    this.channels.set(mac_id, channel);
    try {
      await bleCentral.startNotification({ id: mac_id, ...channel });
    } catch {
      throw this.failure(this.connectedDevices.has(mac_id) ? 'E101' : 'E104');
    }
    return { connected, mac_id };
  }

  async disconnectToDevice(id: string): Promise<void> {
    this.connectedDevices.delete(id);
    await bleCentral.disconnect({ id });
  }

  isConnectedToDevice = (id: string): Promise<boolean> =>
    bleCentral.isConnected({ id }).then(
      ({ value }) => value,
      () => false,
    );

  /** Never fails. */
  async checkConnectionAndDisconnect(id: string): Promise<void> {
    if (!(await this.isConnectedToDevice(id))) return;
    await this.disconnectToDevice(id).catch(() => console.warn('A Bluetooth device may still be connected'));
  }

  /** Has the device send longer pieces at once. */
  async setMTUSize(id: string): Promise<void> {
    await bleCentral.requestMtu({ id, mtu: MTU.size });
    await delay(MTU.settling);
  }

  getServiceUUID = (id: string) => this.channels.get(id)?.service ?? '';
  getCharateristicUUID = (id: string) => this.channels.get(id)?.characteristic ?? '';

  writeOnSerial(text: string, id: string, service: string, characteristic: string): Promise<void> {
    const value = toBase64(lineBytes(text));
    return bleCentral.writeWithoutResponse({ id, service, characteristic, value });
  }

  /** Hears no more of its lines, and keeps the link. */
  unsubscribeToDeviceRead = (id: string) =>
    bleCentral.stopNotification({
      id,
      service: this.getServiceUUID(id),
      characteristic: this.getCharateristicUUID(id),
    });

  /** Whether Bluetooth can be used; a user who has it off is offered to switch it on. Never fails. */
  async checkBluetoothAvailability(): Promise<boolean> {
    try {
      await this.askForBluetooth();
      await bleCentral.isEnabled();
      return true;
    } catch {
      // Several screens may find it off at the same moment: one question is enough.
      return (this.enabling ??= this.offerToEnable().finally(() => (this.enabling = undefined)));
    }
  }

  /** Whether files may be saved on the phone. */
  async checkFileSystemAvailability(): Promise<boolean> {
    try {
      await this.askFor('android.permission.WRITE_EXTERNAL_STORAGE');
      return true;
    } catch {
      return this.alerts.confirm({
        title: 'BLEService.storageUnknown',
        message: 'BLEService.storageUnknownDesc',
        ok: 'common.continue',
      });
    }
  }

  protected failure(code: FailureCode) {
    return failureOf(code, BLUETOOTH_FAILURES[code], this.text);
  }

  /** Hears an event of the phone's. There is one hearer at a time: the next takes its place. */
  protected async hear<T>(facility: Facility, event: string, ok: LinkOk<T>): Promise<void> {
    const hearer = facility.addListener(event, (news: T) => this.zone.run(() => ok(news)));
    const hearers = this.hearers.get(facility);
    this.hearers.set(facility, { ...hearers, [event]: hearer });
    await (await hearers?.[event])?.remove();
    await hearer;
  }

  protected async askFor(...permissions: Permission[]): Promise<void> {
    if (this.platform.isAndroid) await askForPermissions(permissions);
  }

  private async connect(id: string): Promise<Peripheral> {
    try {
      const connected = await bleCentral.connect({ id });
      this.connectedDevices.set(id, new LineReader());
      return connected;
    } catch {
      throw this.failure('E104');
    }
  }

  /** iOS hides a device's address: the device is known by what it advertises. */
  private scanForUUID(mac: string): Promise<string> {
    return new Promise((ok, err) => {
      const end = () => err(this.failure('E104'));
      this.hear(bleCentral, 'found', ({ id, manufacturerData }: FoundPeripheral) => {
        if (advertisedDeviceId(manufacturerData) === macIDToDeviceId(mac)) ok(id);
      })
        .then(() => bleCentral.scan({ services: [], seconds: 2 }))
        .then(end, end);
    });
  }

  private askForBluetooth = () =>
    this.askFor('android.permission.BLUETOOTH_SCAN', 'android.permission.BLUETOOTH_CONNECT');

  private async offerToEnable(): Promise<boolean> {
    let trouble: TextKey = 'BLEService.enableBluetooth';
    const isAgreed = await this.alerts.confirm({
      title: 'BLEService.bluetoothIsDisabledEnable',
      message: 'BLEService.enableBluetoothConfimation',
      ok: 'common.enable',
    });
    if (isAgreed) {
      try {
        await this.askForBluetooth();
        await bleCentral.enable();
        return true;
      } catch {
        trouble = 'BLEService.couldNotEnableBluetooth';
      }
    }
    void this.alerts.tell(trouble, 'BLEService.goToSettingsEnableBluetooth');
    return false;
  }
}
