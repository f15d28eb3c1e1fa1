import { NgTemplateOutlet } from '@angular/common';
import { Component, EventEmitter, Input, Output, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chevronForward, lockClosed, lockClosedOutline, lockOpenOutline, power } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import type { GroupControlCandidate } from '../../../model/group-candidates';
import type { RoomDeviceEntry } from '../../../model/home';
import { factoryRecord } from '../../../model/home-devices';
import type { RoomTile } from '../../../model/room-tiles';
import { DataService } from '../../../services/data/data.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { LocalComm } from '../../../services/links/local-comm.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';

/** A room at a glance: what is on in it, and the ways to open it, to lock it and to switch all of it off. */
@Component({
  selector: 'room-box',
  templateUrl: './room.component.html',
  styleUrls: ['./tile.css', './knob-card.css', './chart-card.css', './photo-card.css', './scene-card.css'],
  imports: [NgTemplateOutlet, IonIcon, TranslatePipe],
})
export class RoomComponent {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly devices = inject(LiveDevices);
  private readonly lan = inject(LocalComm);
  private readonly local = inject(LocalService);
  private readonly text = textsOf('RoomComponent');
  private readonly navigation = inject(NavigationService);

  @Input() theme = 1;
  @Input({ required: true }) item!: RoomTile;
  @Input() qevoInternet: string | null = 'online';
  @Input() colorSwitches: GroupControlCandidate[] = [];
  /** The list no longer tells what the devices do. */
  @Output() readonly outdated = new EventEmitter<void>();

  /** Of a circle that is 100 units round. */
  protected readonly CHART_RADIUS = 50 / Math.PI;

  constructor() {
    addIcons({
      'chevron-forward': chevronForward,
      'lock-closed': lockClosed,
      'lock-closed-outline': lockClosedOutline,
      'lock-open-outline': lockOpenOutline,
      power,
    });
  }

  protected get count() {
    return this.item.show_loader ? '-' : this.item.activeAppliances;
  }

  protected get isAllOff() {
    return !(Number(this.item.activeAppliances) > 0);
  }

  protected get offCount() {
    return this.count === '-' ? 0 : this.item.totalAppliances - this.count;
  }

  /** How much of the room is on, in percent. */
  protected get share() {
    return Math.min(100, (100 * Number(this.count)) / this.item.totalAppliances || 0);
  }

  /** A locked room offers to be unlocked first, and stays closed after that too. */
  protected open() {
    if (this.item.is_away) return void this.lockRoom(false);
    const { room_id, room_name } = this.item;
    void this.navigation.push('SwitchesInRoomPage', {
      room_id,
      room_name,
      def: this.local.getCurrentHome()!,
      switch_apps: this.colorSwitches,
    });
  }

  protected async lockRoom(lock: boolean) {
    const values = { room: this.item.room_name };
    const isMeant = await this.alerts.confirm(
      lock
        ? {
            title: 'RoomComponent.lockRoom',
            message: 'RoomComponent.lockText',
            ok: 'RoomComponent.lock',
            values,
          }
        : {
            title: 'RoomComponent.unlockRoom',
            message: 'RoomComponent.unlockText',
            ok: 'RoomComponent.unlock',
            values,
          },
    );
    if (isMeant) await this.setLocked(lock);
  }

  protected async turnOffRoom() {
    if (this.isAllOff) return;
    const isMeant = await this.alerts.confirm({
      title: 'RoomComponent.switchOff',
      message: { text: this.text('confirmText') + this.item.room_name },
      ok: 'RoomComponent.switchOff',
    });
    if (!isMeant || (await this.turnOff())) return;
    // What found no network has switched nothing off, and the offline screen tells why.
    if (this.qevoInternet !== 'online' || this.local.getInternetStatus() === 'online')
      void this.alerts.tell('RoomComponent.turnedOff', 'RoomComponent.unavailable');
    this.outdated.emit();
  }

  private async setLocked(is_away: boolean) {
    if (this.qevoInternet !== 'online') return;
    this.item.show_loader = true;
    const order = { room_id: this.item.room_id, is_away, home_id: this.local.getCurrentHome() };
    const isDone = (await this.data.ask.postLockRoom(order, { silent: true })) !== undefined;
    this.item.show_loader = false;
    if (isDone) this.item.is_away = is_away;
    else void this.alerts.tell('common.error', 'RoomComponent.unable');
  }

  /** False unless all of the room's devices have switched off. */
  private async turnOff(): Promise<boolean> {
    const { room_id: room, device_info } = this.item;
    if (this.qevoInternet !== 'online') return this.turnOffOnTheSpot(device_info);
    if ((await this.data.ask.postTurnOffRoom({ room }, { silent: true })) === undefined) return false;
    this.item.activeAppliances = 0;
    // The broker, which would bring this, may be out of reach.
    for (const { device_id } of device_info) this.devices.showOff(device_id);
    return true;
  }

  private async turnOffOnTheSpot(devices: RoomDeviceEntry[]): Promise<boolean> {
    const answers = await Promise.allSettled(
      devices
        .filter(({ wifi_local_name }) => wifi_local_name)
        .map(async (entry) => {
          const device = this.devices.dev_avail[entry.device_id];
          const apiSecret = device && factoryRecord(device)?.apiSecret;
          // Channel 0 stands for all of them.
          await this.lan.sendSwitchSignal({ ...entry, apiSecret }, 0, 0);
          this.devices.showOff(entry.device_id);
        }),
    );
    return answers.length > 0 && answers.every(({ status }) => status === 'fulfilled');
  }
}
