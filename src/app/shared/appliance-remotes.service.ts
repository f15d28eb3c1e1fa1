import { Injectable, inject } from '@angular/core';
import { NavigationService } from '../core/navigation.service';
import type { FactoryDeviceInfo, RoomDevice } from '../model/device';
import { serverId } from '../model/ids';
import { blasterOf } from '../model/ir-appliances';
import type { IrAppliance } from '../model/ir-appliances';
import { NOTHING_KEPT } from '../services/data/requests';
import { DataService } from '../services/data/data.service';
import { textsOf } from '../services/texts';
import { AlertService } from '../services/ui/alert.service';

type DeviceRecords = Record<string, FactoryDeviceInfo | RoomDevice>;

interface Whereabouts {
  home: string | undefined;
  /** Absent for a switch that stands in no room: then any remote of the home may be the right one. */
  room_id?: string;
  /** What the opener knows of the devices that send a remote's signals, if anything. */
  devicesInfo?: DeviceRecords;
}

/** Leads from a switch to the remote of the appliance that it feeds. */
@Injectable({ providedIn: 'root' })
export class ApplianceRemotes {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly navigation = inject(NavigationService);
  private readonly text = textsOf('SwitchesInRoomPage');

  async open(type: string, { home, room_id, devicesInfo }: Whereabouts): Promise<void> {
    const { address } = this.navigation;
    const reply = await this.data.askIrAppliances(
      home,
      // All other failures have been told.
      (failure) =>
        failure === NOTHING_KEPT && void this.alerts.tell('common.sorry', 'common.someErrorOccurred'),
    );
    // The user may have gone elsewhere meanwhile.
    if (!reply || this.navigation.address !== address || this.navigation.topModal) return;
    const { appliances, devices = {} } = reply;
    const here = appliances.filter(
      (appliance) => appliance.type === type && (!room_id || appliance.room_id?._id === room_id),
    );
    if (!here.length) return this.tellNone(type, room_id);
    const appliance = here.length > 1 ? await this.choose(type, here) : here[0];
    if (appliance) this.show(appliance, devicesInfo ?? devices);
  }

  private choose = (type: string, appliances: IrAppliance[]) =>
    this.alerts.choose(
      appliances.map((appliance) => ({ text: { text: appliance.name }, value: appliance })),
      { text: this.text('selectRemote', { type }) },
      { ok: 'SwitchesInRoomPage.go', chosen: appliances[0] },
    );

  private tellNone(type: string, room_id: string | undefined) {
    const text = room_id
      ? this.text('noRemote') + type + this.text('remoteRoom')
      : this.text('noRemoteInHome', { type });
    return this.alerts.tell('SwitchesInRoomPage.notAvailable', { text });
  }

  private show(appliance: IrAppliance, devicesInfo: DeviceRecords) {
    const { name, type, remote_codeset } = appliance;
    const blaster = blasterOf(appliance);
    if (!blaster) {
      void this.alerts.tell('common.sorry', 'SwitchesInRoomPage.pairedDeleted');
      return;
    }
    void this.navigation.push('RealRemotePage_X', {
      codeset: remote_codeset,
      device_id: blaster.qd_id,
      sb_id: blaster._id,
      type,
      ir_appliance_id: serverId(appliance),
      remote_name: name,
      comm_mode: 'online',
      devicesInfo,
    });
  }
}
