import { Component, Input, inject } from '@angular/core';
import type { OnChanges } from '@angular/core';
import { appliancePicture, hasTile } from '../../../model/appliances';
import type { HomeDevices, UserDevice } from '../../../model/device';
import { asAppliance } from '../../../model/home-devices';
import { DeviceOpener, screenOf } from '../../../shared/device-opener.service';

interface ListedAppliance extends UserDevice {
  room_id?: { _id: string; name: string };
}

const ALL = { room_id: 'All', room_name: 'All' };

/** The home's kitchen and special appliances, room by room. A tap opens an appliance's own page. */
@Component({
  selector: 'devices-list',
  templateUrl: './devices-list.component.html',
  styleUrl: './devices-list.component.css',
  host: { '[class]': "'home-page-style-' + theme" },
})
export class DevicesListComponent implements OnChanges {
  private readonly opener = inject(DeviceOpener);

  @Input({ required: true }) theme!: number;
  @Input() devicesList: UserDevice[] = [];
  @Input() rooms: HomeDevices['rooms'] = [];

  protected myrooms = [ALL];
  protected current_slide = 0;
  protected devices: ListedAppliance[] = [];
  private alldevices: ListedAppliance[] = [];

  ngOnChanges(changes: object) {
    if ('devicesList' in changes || 'rooms' in changes) this.fillDevices();
  }

  protected slideClicked(at: number) {
    this.current_slide = at;
    const { room_id } = this.myrooms[at];
    this.devices = at ? this.alldevices.filter((device) => device.room_id?._id === room_id) : this.alldevices;
  }

  protected canOpen = (device: UserDevice) => !!screenOf(device);
  protected pictureOf = (device: UserDevice) => appliancePicture(device.device_type);
  protected open = (device: UserDevice) => this.opener.open(asAppliance(device));

  private fillDevices() {
    const all = [...(this.devicesList ?? []), ...(this.rooms ?? []).flatMap(({ devices }) => devices ?? [])];
    this.alldevices = (all as ListedAppliance[]).filter(({ device_type }) => hasTile(device_type, 'home'));
    this.myrooms = [ALL, ...(this.rooms ?? [])];
    this.slideClicked(0);
  }
}
