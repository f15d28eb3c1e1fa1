import { Component, Input, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import type { HomeDevices, SwitchAppliance, UserDevice } from '../../../model/device';
import { isShown } from '../../../model/home-devices';
import { serverId } from '../../../model/ids';
import { getSwitchesListFromRoomFormat } from '../../../model/rooms';
import type { SwitchShortcut } from '../../../model/shortcuts';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { ShortcutPicks } from '../../../shared/shortcut-picks.service';
import type { Box } from '../../../shared/shortcut-picks.service';

type ListedRoom = ReturnType<typeof getSwitchesListFromRoomFormat>[number];
type Switch = SwitchAppliance & Box;

/** Lets the user choose the switches that stand on the Home tab, or those of one device that rooms show. */
@Component({
  selector: 'page-switches-list',
  templateUrl: './switches-list.page.html',
  styleUrl: '../shortcuts/picker.css',
  imports: [
    IonButton,
    IonButtons,
    IonCheckbox,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class SwitchesListPage {
  readonly screen = thisScreen();
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly home = inject(LocalService).getCurrentHome()!;
  private readonly picks = inject(ShortcutPicks);

  @Input() mode?: 'switch_edit';
  /** The opener's own list, changed in place: its shortcuts or, with "switch_edit", a device's switches. */
  @Input() switch_shortcuts: SwitchShortcut[] | SwitchAppliance[] = [];

  protected readonly rooms = reading<ListedRoom[]>(async (ok, err) => {
    // The opener's inputs come right after the page was made.
    await Promise.resolve();
    if (this.mode !== 'switch_edit')
      this.data.getSwitches(this.home, 'room,swappliance', (reply) => ok(this.arrange(reply)), err);
  });

  protected get switches() {
    return this.switch_shortcuts as SwitchAppliance[];
  }

  protected addShortcut(channel: Switch, isWanted: boolean, device: UserDevice, room: ListedRoom) {
    channel.is_shortcut = isWanted;
    const { _id, name, switch_no, switch_type } = channel;
    const switch_appliance = {
      _id,
      name,
      switch_no,
      switch_type,
      // What stands in none is listed under "others", which is no room's id.
      room_id: room.room_name ? { _id: room.room_id, name: room.room_name } : null,
      UDid: { _id: device._id, qd_id: device.qd_id },
    };
    void this.picks.change(this.switch_shortcuts as SwitchShortcut[], channel, {
      isFor: isFor(channel),
      request: { type: 'switch', switch_appliance: _id },
      fresh: { type: 'switch', switch_appliance },
    });
  }

  protected isHidden = (channel: SwitchAppliance) => !isShown(channel);

  protected async hideSwitch(channel: SwitchAppliance, show: boolean) {
    const isMeant = await this.alerts.confirm(
      show
        ? {
            title: 'SwitchesListPage.showSwitch',
            message: 'SwitchesListPage.showText',
            ok: 'SwitchesListPage.show',
          }
        : {
            title: 'SwitchesListPage.hideSwitch',
            message: 'SwitchesListPage.hideText',
            ok: 'SwitchesListPage.hide',
          },
    );
    if (!isMeant) return;
    const order = { id: serverId(channel), show_in_app: show };
    if ((await this.data.ask.postEditSwitch(order)) !== undefined) channel.show_in_app = show;
  }

  private arrange(reply: HomeDevices): ListedRoom[] {
    const rooms = getSwitchesListFromRoomFormat(reply);
    for (const device of rooms.flatMap(({ devices }) => devices)) {
      const channels: Switch[] = device.switch_appliances ?? [];
      for (const channel of channels)
        channel.is_shortcut = (this.switch_shortcuts as SwitchShortcut[]).some(isFor(channel));
      // A curtain takes other commands. One that stands on the Home tab all the same can be taken off it.
      device.switch_appliances = channels.filter(
        (channel) => isShown(channel) && (channel.switch_type !== 'curtain' || channel.is_shortcut),
      );
    }
    return rooms.filter(({ devices }) => devices.some(({ switch_appliances }) => switch_appliances?.length));
  }
}

const isFor =
  ({ _id }: SwitchAppliance) =>
  ({ switch_appliance }: SwitchShortcut) =>
    switch_appliance._id === _id;
