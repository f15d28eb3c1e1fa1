import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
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
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { SwitchAppliance, UserDevice } from '../../../model/device';
import { isShown } from '../../../model/home-devices';
import { serverId } from '../../../model/ids';
import { getSwitchesListFromRoomFormat } from '../../../model/rooms';
import type { SwitchShortcut } from '../../../model/shortcuts';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ShortcutPicks } from '../shortcuts/shortcut-picks.service';

type ListedRoom = ReturnType<typeof getSwitchesListFromRoomFormat>[number];
type Switch = SwitchAppliance & { is_shortcut?: boolean };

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
    TranslatePipe,
  ],
})
export class SwitchesListPage implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly home = inject(LocalService).getCurrentHome()!;
  private readonly navigation = inject(NavigationService);
  private readonly picks = inject(ShortcutPicks);
  private readonly translate = inject(TranslateService);

  @Input() mode?: 'switch_edit';
  /** The opener's own list, changed in place: its shortcuts or, with "switch_edit", a device's switches. */
  @Input() switch_shortcuts: SwitchShortcut[] | SwitchAppliance[] = [];

  protected items: ListedRoom[] = [];

  ngOnInit() {
    if (this.mode === 'switch_edit') return;
    this.data.getSwitches(this.home, 'room,swappliance', (reply) => {
      const rooms = getSwitchesListFromRoomFormat(reply);
      for (const device of rooms.flatMap(({ devices }) => devices)) {
        device.switch_appliances = device.switch_appliances?.filter(canBeSwitched) ?? [];
        for (const channel of device.switch_appliances as Switch[])
          channel.is_shortcut = !!this.shortcutOf(channel);
      }
      this.items = rooms.filter(({ devices }) =>
        devices.some(({ switch_appliances }) => switch_appliances?.length),
      );
    });
  }

  protected get switches() {
    return this.switch_shortcuts as SwitchAppliance[];
  }

  protected addShortcut(channel: Switch, isWanted: boolean, device: UserDevice, room: ListedRoom) {
    if (!!channel.is_shortcut === isWanted) return;
    channel.is_shortcut = isWanted;
    const { _id, name, switch_no, switch_type } = channel;
    const switch_appliance = {
      _id,
      name,
      switch_no,
      switch_type,
      room_id: { _id: room.room_id, name: room.room_name },
      UDid: { _id: device._id, qd_id: device.qd_id },
    };
    this.picks.change(this.switch_shortcuts as SwitchShortcut[], isWanted, {
      known: this.shortcutOf(channel),
      request: { type: 'switch', switch_appliance: _id },
      fresh: { type: 'switch', switch_appliance },
      refused: () => (channel.is_shortcut = !isWanted),
    });
  }

  protected isHidden = (channel: SwitchAppliance) => !isShown(channel);

  protected hideSwitch(channel: SwitchAppliance, show: boolean) {
    const text = (key: string) => this.translate.instant(`SwitchesListPage.${key}`);
    void this.alerts.showConfirm(
      text(show ? 'showSwitch' : 'hideSwitch'),
      text(show ? 'showText' : 'hideText'),
      this.translate.instant('common.cancel'),
      text(show ? 'show' : 'hide'),
      () => undefined,
      () =>
        this.data.postEditSwitch(
          { id: serverId(channel), show_in_app: show },
          () => (channel.show_in_app = show),
        ),
    );
  }

  protected dismiss = () => this.navigation.close(0);

  private shortcutOf = ({ _id }: SwitchAppliance) =>
    (this.switch_shortcuts as SwitchShortcut[]).find((shortcut) => shortcut.switch_appliance._id === _id);
}

/** A curtain takes other commands. */
const canBeSwitched = (channel: SwitchAppliance) => isShown(channel) && channel.switch_type !== 'curtain';
