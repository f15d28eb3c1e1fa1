import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { cameraIdOf } from '../../../model/ip-cameras';
import type { CameraRecord } from '../../../model/ip-cameras';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { SendsDirective, Sending } from '../../../shared/sending/sending';

/** A camera that is reached by its address: what it is, and who looks after it. */
@Component({
  selector: 'page-camera-details',
  templateUrl: './camera-details.page.html',
  imports: [
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonTitle,
    IonToolbar,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class CameraDetailsPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('CameraDetailsPage');
  readonly screen = thisScreen();

  readonly given = this.navigation.given<{ cam: CameraRecord }>();
  protected readonly cam = this.given.cam;
  private readonly stored = { ...this.cam };
  protected readonly can_manage_users = !!this.cam.owner && this.cam.owner === this.local.getUser()?._id;

  protected goToEdit = () =>
    void this.navigation.open('EditCameraPage', { cam: this.cam, stored: this.stored });
  protected goToManage = () => void this.navigation.open('CameraUsersPage', { cam: this.cam });

  protected readonly deleting = new Sending();

  protected deleteCam = () => this.deleting.run(() => this.askAndDelete());

  private async askAndDelete(): Promise<void> {
    const isSure = await this.alerts.confirm({
      title: 'common.areYouSure',
      message: 'CameraDetailsPage.deleteCamera2',
      ok: 'common.delete',
    });
    if (!isSure) return;
    const request = { camera_id: cameraIdOf(this.cam), home_id: this.local.getCurrentHome() };
    if ((await this.data.ask.postDeleteCamera(request)) === undefined) return;
    await this.screen.close();
    void this.toasts.bottomToast_Short(this.text('cameraDeleted'));
  }
}
