import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { HomeRooms, RoomRecord } from '../../../model/home';
import { DataService } from '../../../services/data/data.service';
import { PersistentStore } from '../../../services/store/persistent-store.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { DetailsComponent } from '../shared/details.component';
import { openedWith } from '../shared/opened-with';

/** One room, to be changed or deleted. */
@Component({
  selector: 'page-room-details',
  templateUrl: './room-details.page.html',
  styleUrl: '../shared/actions.css',
  imports: [
    DetailsComponent,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class RoomDetailsPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly store = inject(PersistentStore);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  protected readonly navigation = inject(NavigationService);

  private readonly opened = openedWith({ room: { name: '' } as RoomRecord, home: '' }, 'DisplayRoomsPage');
  protected readonly room = this.opened.room;

  protected delete() {
    const text = (key: string) => this.translate.instant(key);
    void this.alerts.showConfirm(
      text('RoomDetailsPage.sure'),
      text('RoomDetailsPage.sureText'),
      text('common.cancel'),
      text('common.delete'),
      () => undefined,
      () =>
        this.data.postDeleteRoom({ room: this.room._id }, () => {
          void this.forgetRoom();
          void this.toasts.bottomToast_Short(text('RoomDetailsPage.deleted'));
          void this.navigation.pop();
        }),
    );
  }

  /** The Rooms tab shows its stored copy until the backend has answered. */
  private async forgetRoom(): Promise<void> {
    const { home, room } = this.opened;
    const copies = (await this.store.getADoc<HomeRooms>('room', home)) ?? [];
    const others = copies.map((copy) => ({
      ...copy,
      _id: undefined,
      rooms: copy.rooms.filter(({ room_id }) => room_id !== room._id),
    }));
    await this.data.postDataToDb(home, 'room', others);
  }
}
