import { Component, Input, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import type { HomeRecord } from '../../../model/home';
import { cameraIdOf, membersOf } from '../../../model/ip-cameras';
import type { CameraRecord, Member } from '../../../model/ip-cameras';
import { DataService } from '../../../services/data/data.service';
import { readingOf } from '../../../services/data/reading';
import { LocalService } from '../../../services/local.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { SendsDirective, Sending } from '../../../shared/sending/sending';
import { CameraRecords } from '../camera-records.service';

const canSee = ({ accessable_users }: CameraRecord, { _id }: Member) => !!accessable_users?.includes(_id);

/** Who of the home may see a camera. */
@Component({
  selector: 'page-camera-users',
  templateUrl: './camera-users.page.html',
  imports: [
    FormsModule,
    IonButton,
    IonButtons,
    IonCheckbox,
    IonContent,
    IonFooter,
    IonHeader,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class CameraUsersPage {
  private readonly cameras = inject(CameraRecords);
  private readonly data = inject(DataService);
  private readonly home_id = inject(LocalService).getCurrentHome();
  readonly screen = thisScreen();

  @Input({ required: true }) cam!: CameraRecord;

  protected readonly users = readingOf(async () => {
    const [homes, now] = await Promise.all([this.data.ask.getUserHomes(), this.cameras.read(this.cam)]);
    if (!homes || !now) return undefined;
    this.cam.accessable_users = now.accessable_users;
    return this.membersIn(homes);
  });
  protected readonly saving = new Sending();

  private membersIn(homes: HomeRecord[]) {
    const home = homes.find(({ _id }) => _id === this.home_id);
    return home ? membersOf(home).map((user) => ({ ...user, selected: canSee(this.cam, user) })) : [];
  }

  protected saveAccess = () =>
    this.saving.run(async () => {
      const now = await this.cameras.read(this.cam);
      if (!now) return;
      // Whoever wasn't ticked or unticked here keeps what another phone has given or taken since.
      const isMeant = (user: Member & { selected: boolean }) =>
        user.selected === canSee(this.cam, user) ? canSee(now, user) : user.selected;
      const users = this.users.value!.filter(isMeant).map(({ _id }) => _id);
      const change = { users, camera_id: cameraIdOf(this.cam), home_id: this.home_id };
      if ((await this.data.ask.postEditCameraAccess(change)) === undefined) return;
      this.cam.accessable_users = users;
      await this.screen.close();
    });
}
