import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { RoomsOfHome } from '../../../model/home';
import { thisScreen } from '../../../core/this-screen';
import { textsOf } from '../../../services/texts';
import { Sending } from '../../../shared/sending/sending';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { ToastService } from '../../../services/ui/toast.service';
import { RoomFormComponent } from '../shared/room-form.component';

/** Adds a room to the current home. */
@Component({
  selector: 'page-createRoom',
  templateUrl: './create-room.page.html',
  imports: [
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    RoomFormComponent,
    TranslatePipe,
  ],
})
export default class CreateRoomPage {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('CreateRoomPage');
  private readonly screen = thisScreen();
  protected readonly saving = new Sending();

  readonly given = inject(NavigationService).state<{ userRoomsData: RoomsOfHome[] }>();
  protected readonly types = [
    'Kitchen',
    'Bathroom',
    'Bedroom',
    'Living Room',
    'Dining Room',
    'Porch',
    'other',
  ];
  protected name = '';
  protected room_type?: string;

  protected create() {
    const { name, room_type } = this;
    const home = this.local.getCurrentHome();
    void this.saving.run(async () => {
      const made = await this.data.ask.postCreateRoom({ name, home, _id: home, room_type });
      if (made === undefined) return;
      if (this.given.userRoomsData?.length) void this.toasts.bottomToast_Short(this.text('added'));
      await this.screen.close();
    });
  }
}
