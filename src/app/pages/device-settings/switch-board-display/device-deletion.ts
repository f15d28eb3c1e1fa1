import { Injectable, inject } from '@angular/core';
import { HomeSession } from '../../../core/home-session.service';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { Connectivity } from '../../../model/device';
import type { UserDevice } from '../../../model/device';
import { factoryRecord } from '../../../model/home-devices';
import { macIDToDeviceId } from '../../../model/ids';
import { THIRD_PARTY_DEVICE_TYPES, TT_GATEWAYS } from '../../../model/tables/device-types';
import { TT_LOCK_VM_LOG } from '../../../model/tables/locks';
import { answerOf } from '../../../services/data/call-table';
import { DataService } from '../../../services/data/data.service';
import { BLEService } from '../../../services/links/ble.service';
import { TyService } from '../../../services/links/ty.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { LoaderService } from '../../../services/ui/loader.service';
import { ToastService } from '../../../services/ui/toast.service';
import { DeviceList } from '../../../shared/device-list.service';
import { Sending } from '../../../shared/sending/sending';

interface VendorLock {
  lockMac: string;
  lockData: string;
  lockId: number;
}

/** What the backend must know to forget the device at its vendor's, too. */
interface VendorIds {
  gatewayId?: unknown;
  lockId?: number;
}

/** Takes a device out of its home. All others who know it come first: once the backend has forgotten it, nobody can. */
@Injectable()
export class DeviceDeletion {
  private readonly alerts = inject(AlertService);
  private readonly backend = inject(DataService);
  private readonly ble = inject(BLEService);
  private readonly list = inject(DeviceList);
  private readonly loader = inject(LoaderService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly session = inject(HomeSession);
  private readonly toasts = inject(ToastService);
  private readonly ty = inject(TyService);
  private readonly screen = thisScreen();
  private readonly text = textsOf('SwitchBoardDisplayPage');

  readonly deleting = new Sending();

  deleteSwitchBoard = (device: UserDevice) => this.deleting.run(() => this.askAndDelete(device));

  private async askAndDelete(device: UserDevice): Promise<void> {
    const isSure = await this.alerts.confirm({
      title: 'common.areYouSure',
      message: 'SwitchBoardDisplayPage.sureText',
      ok: 'common.delete',
    });
    if (!isSure) return;
    // Once the others have let the device go they don't know it any more: only the backend is asked again.
    const key = `released_${device._id}`;
    const released = localStorage.getItem(key);
    const ids = released ? (JSON.parse(released) as VendorIds) : await this.deleteTPDevice(device);
    if (!ids) return;
    // A lamp that was out of reach may still be in the mesh, and has to be asked again.
    if (Object.keys(ids).length) localStorage.setItem(key, JSON.stringify(ids));
    const order = { id: device._id, ...ids };
    const deleted = await answerOf((ok, err) => this.backend.postDeleteSwitchBoard(order, ok, err));
    if (deleted === undefined) return;
    localStorage.removeItem(key);
    // The device list would show its copy until the backend has answered.
    this.list.forget();
    this.session.refresh();
    if (this.screen.isShown) await this.navigation.navigateRoot('ProfilePage');
    else void this.screen.close();
    void this.toasts.bottomToast_Short(this.text('deleted'));
  }

  /** Gives nothing when the device must stay, which the user was told by then. */
  private async deleteTPDevice(device: UserDevice): Promise<VendorIds | undefined> {
    const { third_party_device_type, dev_type = '', connectivity_type } = factoryRecord(device) ?? {};
    if (third_party_device_type === THIRD_PARTY_DEVICE_TYPES.TongTong)
      return TT_GATEWAYS[dev_type] ? this.deleteGateway(device) : this.resetLock(device);
    if (third_party_device_type === THIRD_PARTY_DEVICE_TYPES.Ty) return this.leavePartner(device);
    if (!third_party_device_type && connectivity_type === Connectivity.BLE_MESH) await this.leaveMesh(device);
    return {};
  }

  private async deleteGateway({ _id: UDid }: UserDevice): Promise<VendorIds | undefined> {
    const intent = this.ble.TT_API_INTENTS.DELETE_GATEWAY;
    const order = { intent, home_id: this.local.getCurrentHome(), UDid };
    const reply = await this.backend.ask.postTongGatewayApi(order);
    return reply ? { gatewayId: reply.gatewayId } : undefined;
  }

  /** A lock that its vendor doesn't know needs no reset. */
  private async resetLock({ qd_id }: UserDevice): Promise<VendorIds | undefined> {
    if (!(await this.ble.checkBluetoothAvailability())) return this.askForBluetooth();
    const intent = this.ble.TT_API_INTENTS.LOCK_DETAILS;
    const reply = await this.backend.ask.postTongTongApi({ intent, home_id: this.local.getCurrentHome() });
    if (reply === undefined || !this.screen.isOpen) return undefined;
    const lock = (reply?.['list'] as VendorLock[] | undefined)?.find(
      ({ lockMac }) => macIDToDeviceId(lockMac) === qd_id,
    );
    if (!lock) return {};
    try {
      await this.whileLoading(this.ble.tongTongResetLock(lock.lockData, lock.lockMac));
    } catch {
      return this.askForBluetooth();
    }
    this.backend.postTTLockEvents({ event: TT_LOCK_VM_LOG.RESET_LOCK, qd_id }, undefined, undefined, {
      loader: false,
    });
    return { lockId: lock.lockId };
  }

  /** A failure isn't told. */
  private leavePartner({ meta }: UserDevice): Promise<VendorIds | undefined> {
    const { ty_dev_id: devId = '', ty_home_id: homeId = '' } = meta ?? {};
    const leaving = this.ty.removeDevice({ devId }).catch(async (refusal) => {
      // An earlier deletion may have come this far. Then the partner answers, but doesn't know the device.
      await this.ty.listDevices(homeId);
      const isKnown = await this.ty.getDeviceData({ devId, homeId }).then(Boolean, () => false);
      if (isKnown) throw refusal;
    });
    return this.whileLoading(leaving).then(
      () => ({}),
      () => undefined,
    );
  }

  /** A node that can't be reached is forgotten all the same. */
  private async leaveMesh({ meta }: UserDevice): Promise<void> {
    const address = parseInt(meta?.provision_data?.node?.unicastAddress ?? '', 16);
    if (!address) return;
    const leaving = this.ble
      .kickOutDevice(address)
      .then(() => this.ble.BLEMeshupdateMeshInfoFromServer(this.local.getCurrentHome()));
    await this.whileLoading(leaving).catch((error) =>
      console.warn('The device may still be in the mesh', error),
    );
  }

  private async whileLoading(work: Promise<unknown>): Promise<void> {
    void this.loader.showLoading();
    await work.finally(() => this.loader.dismiss());
  }

  private askForBluetooth(): undefined {
    void this.alerts.tell(
      'SwitchBoardDisplayPage.turnOnBluetooth',
      'SwitchBoardDisplayPage.turnOnBluetoothAndStayNearby',
    );
  }
}
