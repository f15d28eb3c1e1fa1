import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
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
import { NavigationService } from '../../../core/navigation.service';
import { cameraIdOf, membersOf } from '../../../model/ip-cameras';
import type { CameraRecord, Member } from '../../../model/ip-cameras';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';

/** Who of the home may see a camera. */
@Component({
  selector: 'page-camera-users',
  templateUrl: './camera-users.page.html',
  styleUrl: './camera-users.page.css',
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
    TranslatePipe,
  ],
})
export class CameraUsersPage implements OnInit {
  private readonly data = inject(DataService);
  private readonly home_id = inject(LocalService).getCurrentHome();
  protected readonly navigation = inject(NavigationService);

  @Input({ required: true }) cam!: CameraRecord;

  protected users: (Member & { selected: boolean })[] = [];

  ngOnInit() {
    this.data.getUserHomes((homes) => {
      const home = homes.find(({ _id }) => _id === this.home_id);
      const selected = ({ _id }: Member) => !!this.cam.accessable_users?.includes(_id);
      this.users = home ? membersOf(home).map((user) => ({ ...user, selected: selected(user) })) : [];
    });
  }

  protected saveAccess() {
    const users = this.users.filter(({ selected }) => selected).map(({ _id }) => _id);
    this.data.postEditCameraAccess({ users, camera_id: cameraIdOf(this.cam), home_id: this.home_id }, () => {
      this.cam.accessable_users = users;
      void this.navigation.close(0);
    });
  }
}
