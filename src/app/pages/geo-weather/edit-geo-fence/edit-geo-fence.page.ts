import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewDidEnter } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { GeofenceRecord } from '../../../model/automations';
import { isWhole } from '../../../model/geofences';
import { DataService } from '../../../services/data/data.service';
import { GeoFenceService } from '../../../services/geo-fence.service';
import { ToastService } from '../../../services/ui/toast.service';
import { GeoFenceFormComponent } from '../geo-fence-form.component';

/** When a stored place sets off its actions. Where it is stays as it was. */
@Component({
  selector: 'page-edit-geofence',
  templateUrl: './edit-geo-fence.page.html',
  styleUrl: '../automation-form.css',
  imports: [
    GeoFenceFormComponent,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class EditGeoFencePage implements ViewDidEnter {
  private readonly data = inject(DataService);
  private readonly fences = inject(GeoFenceService);
  private readonly navigation = inject(NavigationService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

  private readonly state = this.navigation.state<{ all_geolocations: GeofenceRecord[]; w_ind: number }>();
  private readonly stored = this.state.all_geolocations?.[this.state.w_ind!];
  // A copy: the pages behind show what is stored.
  protected readonly fence: Partial<GeofenceRecord> = { ...this.stored };
  protected readonly transitions = ['Enter Location', 'Exit Location', 'Both Enter or Exit'];
  protected readonly isWhole = isWhole;

  ionViewDidEnter() {
    if (!this.stored) void this.navigation.navigateRoot('ScenesPage');
  }

  protected save() {
    const { _id: id, name, radius, transitionType, latitude, longitude, event } = this.fence;
    const change = { name, radius, transitionType, latitude, longitude, event };
    this.data.postEditGeoFence({ id, ...change }, () => {
      Object.assign(this.stored!, change);
      void this.navigation.pop();
      void this.toasts.bottomToast_Short(this.translate.instant('EditGeoFencePage.saved'));
      void this.fences.initialize(true);
    });
  }
}
