import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { Connectivity } from '../../../model/device';
import type { UserDevice } from '../../../model/device';
import { factoryRecord } from '../../../model/home-devices';
import { macIDToDeviceId } from '../../../model/ids';
import { THIRD_PARTY_DEVICE_TYPES, TT_GATEWAYS } from '../../../model/tables/device-types';
import { TT_LOCK_VM_LOG } from '../../../model/tables/locks';
import { DataService } from '../../../services/data/data.service';
import type { Err, Ok } from '../../../services/data/requests';
import { BLEService } from '../../../services/links/ble.service';
import { LocalService } from '../../../services/local.service';
import { PersistentStore } from '../../../services/store/persistent-store.service';
import { AlertService } from '../../../services/ui/alert.service';
import { LoaderService } from '../../../services/ui/loader.service';
import { ToastService } from '../../../services/ui/toast.service';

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
  private readonly loader = inject(LoaderService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly store = inject(PersistentStore);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

  deleteSwitchBoard(device: UserDevice) {
    const text = (key: string) => this.translate.instant(key);
    void this.alerts.showConfirm(
      text('common.areYouSure'),
      text('SwitchBoardDisplayPage.sureText'),
      text('common.cancel'),
      text('common.delete'),
      () => undefined,
      () => this.delete(device),
    );
  }

  private async delete(device: UserDevice): Promise<void> {
    const ids = await this.deleteTPDevice(device);
    if (!ids) return;
    this.backend.postDeleteSwitchBoard({ id: device._id, ...ids }, () => {
      // The device list would show its copy until the backend has answered.
      void this.store.setCacheData(this.store.CACHE_DICT.DEVICES_LIST, {}).catch(console.warn);
      void this.navigation.navigateRoot('ProfilePage');
      void this.toasts.bottomToast_Short(this.translate.instant('SwitchBoardDisplayPage.deleted'));
    });
  }

  /** Gives nothing when the device must stay, which the user was told by then. */
  private async deleteTPDevice(device: UserDevice): Promise<VendorIds | undefined> {
    const { third_party_device_type, dev_type = '', connectivity_type } = factoryRecord(device) ?? {};
    if (third_party_device_type === THIRD_PARTY_DEVICE_TYPES.TongTong)
      return TT_GATEWAYS[dev_type] ? this.deleteGateway(device) : this.resetLock(device);
    if (!third_party_device_type && connectivity_type === Connectivity.BLE_MESH) await this.leaveMesh(device);
    return {};
  }

  private async deleteGateway({ _id: UDid }: UserDevice): Promise<VendorIds | undefined> {
    const intent = this.ble.TT_API_INTENTS.DELETE_GATEWAY;
    const order = { intent, home_id: this.local.getCurrentHome(), UDid };
    const reply = await answerOf<{ gatewayId?: unknown }>((ok, err) =>
      this.backend.postTongGatewayApi(order, ok, err),
    );
    return reply && { gatewayId: reply.gatewayId };
  }

  /** A lock that its vendor doesn't know needs no reset. */
  private async resetLock({ qd_id }: UserDevice): Promise<VendorIds | undefined> {
    if (!(await this.ble.checkBluetoothAvailability())) return this.askForBluetooth();
    const intent = this.ble.TT_API_INTENTS.LOCK_DETAILS;
    const reply = await answerOf<{ list?: VendorLock[] }>((ok, err) =>
      this.backend.postTongTongApi({ intent, home_id: this.local.getCurrentHome() }, ok, err),
    );
    if (!reply) return undefined;
    const lock = reply.list?.find(({ lockMac }) => macIDToDeviceId(lockMac) === qd_id);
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
    const text = (key: string) => this.translate.instant(`SwitchBoardDisplayPage.${key}`);
    void this.alerts.showAlert(text('turnOnBluetooth'), text('turnOnBluetoothAndStayNearby'));
  }
}

/** Nothing when the backend refuses, which the user was told by then. */
const answerOf = <Reply>(ask: (ok: Ok<Reply>, err: Err) => void) =>
  new Promise<Reply | undefined>((answer) => ask(answer, () => answer(undefined)));
