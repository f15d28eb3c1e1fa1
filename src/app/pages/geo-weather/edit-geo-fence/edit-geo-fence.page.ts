import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import type { GeofenceRecord } from '../../../model/automations';
import { withChanges } from '../../../model/changes';
import { isWhole } from '../../../model/geofences';
import { DataService } from '../../../services/data/data.service';
import { GeoFenceService } from '../../../services/geo-fence.service';
import { textsOf } from '../../../services/texts';
import { ToastService } from '../../../services/ui/toast.service';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { GeoFenceFormComponent } from '../geo-fence-form.component';

/** When a stored place sets off its actions. Where it is stays as it was. */
@Component({
  selector: 'page-edit-geofence',
  templateUrl: './edit-geo-fence.page.html',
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
    SendsDirective,
    TranslatePipe,
  ],
})
export default class EditGeoFencePage {
  private readonly data = inject(DataService);
  private readonly fences = inject(GeoFenceService);
  private readonly screen = thisScreen();
  private readonly text = textsOf('EditGeoFencePage');
  private readonly toasts = inject(ToastService);

  readonly given = inject(NavigationService).given<{ fence: GeofenceRecord }>();
  private readonly stored = this.given.fence;
  // Copies: the pages behind show what is stored.
  private readonly read = { ...this.stored };
  protected readonly fence = { ...this.stored };
  protected readonly transitions = ['Enter Location', 'Exit Location', 'Both Enter or Exit'];
  protected readonly isWhole = isWhole;
  protected readonly saving = new Sending();

  protected save() {
    return this.saving.run(async () => {
      const { _id: id, name, radius, transitionType, latitude, longitude, event } = this.fence;
      const now = await this.data.ask.getAllGeoActions(id);
      if (!now) return;
      const edited = { name, radius, transitionType, latitude, longitude, event };
      const change = withChanges(now, this.read, edited);
      if ((await this.data.ask.postEditGeoFence({ id, ...change })) === undefined) return;
      Object.assign(this.stored, change);
      void this.toasts.bottomToast_Short(this.text('saved'));
      void this.fences.initialize(true);
      await this.screen.close();
    });
  }
}
