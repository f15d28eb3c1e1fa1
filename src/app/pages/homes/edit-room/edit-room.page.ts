import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import { withChanges } from '../../../model/changes';
import type { RoomRecord } from '../../../model/home';
import { textsOf } from '../../../services/texts';
import { Sending } from '../../../shared/sending/sending';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { RoomFormComponent } from '../shared/room-form.component';

/** Gives a room another name or kind. */
@Component({
  selector: 'page-edit-room',
  templateUrl: './edit-room.page.html',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    RoomFormComponent,
    TranslatePipe,
  ],
})
export default class EditRoomPage implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('EditRoomPage');
  readonly screen = thisScreen();
  protected readonly saving = new Sending();

  /** Changed once the backend has taken the change. */
  @Input({ required: true }) room!: RoomRecord;

  protected readonly types = [
    'kitchen',
    'bathroom',
    'bedroom',
    'hall',
    'livingroom',
    'sittingroom',
    'study',
    'other',
  ];
  protected name = '';
  protected room_type?: string;
  protected isChanged = false;

  ngOnInit() {
    this.name = this.room.name;
    this.room_type = this.room.room_type;
  }

  protected update() {
    const { name, room_type } = this;
    void this.saving.run(async () => {
      const { _id } = this.room;
      const stored = await this.data.ask.getHomesRooms(this.local.getCurrentHome()!);
      if (!stored) return;
      const now = stored.rooms.find((room) => room._id === _id);
      if (!now) return this.alerts.tell('common.sorry', 'common.deletedElsewhere');
      const fields = withChanges(now, this.room, { name, room_type });
      if ((await this.data.ask.postEditRoom({ room: _id, ...fields })) === undefined) return;
      void this.toasts.bottomToast_Short(this.text('success'));
      Object.assign(this.room, fields);
      await this.screen.close();
    });
  }
}
