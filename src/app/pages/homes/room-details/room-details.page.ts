import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { HomeSession } from '../../../core/home-session.service';
import { NavigationService } from '../../../core/navigation.service';
import type { HomeRooms, RoomRecord } from '../../../model/home';
import { thisScreen } from '../../../core/this-screen';
import { textsOf } from '../../../services/texts';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { DataService } from '../../../services/data/data.service';
import { PersistentStore } from '../../../services/store/persistent-store.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { DetailsComponent } from '../shared/details.component';

/** One room, to be changed or deleted. */
@Component({
  selector: 'page-room-details',
  templateUrl: './room-details.page.html',
  imports: [
    DetailsComponent,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class RoomDetailsPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly session = inject(HomeSession);
  private readonly store = inject(PersistentStore);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('RoomDetailsPage');
  private readonly screen = thisScreen();
  protected readonly deleting = new Sending();
  protected readonly navigation = inject(NavigationService);

  readonly given = this.navigation.given<{ room: RoomRecord; home: string }>();
  protected readonly room = this.given.room;

  protected delete() {
    return this.deleting.run(async () => {
      const question = {
        title: 'RoomDetailsPage.sure',
        message: 'RoomDetailsPage.sureText',
        ok: 'common.delete',
      } as const;
      if (!(await this.alerts.confirm(question))) return;
      if ((await this.data.ask.postDeleteRoom({ room: this.room._id })) === undefined) return;
      void this.forgetRoom();
      void this.toasts.bottomToast_Short(this.text('deleted'));
      // Its devices are gone, too.
      this.session.refresh();
      await this.screen.close();
    });
  }

  /** The Rooms tab shows its stored copy until the backend has answered. */
  private async forgetRoom(): Promise<void> {
    const { home, room } = this.given;
    const copies = (await this.store.getADoc<HomeRooms>('room', home)) ?? [];
    const others = copies.map((copy) => ({
      ...copy,
      _id: undefined,
      rooms: copy.rooms.filter(({ room_id }) => room_id !== room._id),
    }));
    await this.data.postDataToDb(home, 'room', others);
  }
}
