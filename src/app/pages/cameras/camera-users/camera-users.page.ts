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
import { reading } from '../../../services/data/reading';
import { LocalService } from '../../../services/local.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { SendsDirective, Sending } from '../../../shared/sending/sending';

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
export class CameraUsersPage {
  private readonly data = inject(DataService);
  private readonly home_id = inject(LocalService).getCurrentHome();
  readonly screen = thisScreen();

  @Input({ required: true }) cam!: CameraRecord;

  protected readonly users = reading<(Member & { selected: boolean })[]>((ok, err) =>
    this.data.getUserHomes((homes) => ok(this.membersIn(homes)), err),
  );
  protected readonly saving = new Sending();

  private membersIn(homes: HomeRecord[]) {
    const home = homes.find(({ _id }) => _id === this.home_id);
    const selected = ({ _id }: Member) => !!this.cam.accessable_users?.includes(_id);
    return home ? membersOf(home).map((user) => ({ ...user, selected: selected(user) })) : [];
  }

  protected saveAccess = () =>
    this.saving.run(async () => {
      const users = this.users.value!.filter(({ selected }) => selected).map(({ _id }) => _id);
      const change = { users, camera_id: cameraIdOf(this.cam), home_id: this.home_id };
      if ((await this.data.ask.postEditCameraAccess(change)) === undefined) return;
      this.cam.accessable_users = users;
      await this.screen.close();
    });
}
