import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewDidEnter } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { GeofenceRecord } from '../../../model/automations';
import { isWhole } from '../../../model/geofences';
import type { HomeRecord } from '../../../model/home';
import type { DeviceGroup } from '../../../model/ir-appliances';
import { actionPayload, isComplete, newAction } from '../../../model/workflow-actions';
import type { ActionDraft, ActionScene } from '../../../model/workflow-actions';
import type { PositionFailure } from '../../../native/geolocation';
import { DataService } from '../../../services/data/data.service';
import { GeoFenceService } from '../../../services/geo-fence.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ActionsComponent } from '../../../shared/actions-editor/actions.component';
import { currentPlace, whyNoPlace } from '../../../shared/position';
import { GeoFenceFormComponent } from '../geo-fence-form.component';

/** What happens when the phone comes home or leaves. */
@Component({
  selector: 'page-create-geofence',
  templateUrl: './create-geo-fence.page.html',
  styleUrl: '../automation-form.css',
  imports: [
    ActionsComponent,
    GeoFenceFormComponent,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonSpinner,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class CreateGeoFencePage implements ViewDidEnter {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly fences = inject(GeoFenceService);
  private readonly navigation = inject(NavigationService);
  private readonly translate = inject(TranslateService);
  private readonly home_id = inject(LocalService).getCurrentHome();

  private readonly state = this.navigation.state<{
    all_geolocations: GeofenceRecord[];
    my_sboards: DeviceGroup[];
    scenes: ActionScene[];
  }>();
  protected readonly rooms = this.state.my_sboards ?? [];
  protected readonly scenes = this.state.scenes ?? [];
  protected readonly fence: Partial<GeofenceRecord> = { name: '', radius: 100 };
  protected readonly actions: ActionDraft[] = [newAction()];
  protected readonly transitions = [
    'ConfigGeoLocationPage.enterLocation',
    'ConfigGeoLocationPage.exitLocation',
    'CreateGeoFencePage.enterExitLocation',
  ].map((key) => this.text(key));
  protected readonly isWhole = isWhole;
  protected isWaiting = false;
  private home?: HomeRecord;

  constructor() {
    if (this.state.my_sboards && this.home_id)
      this.data.getAHomeBasic(this.home_id, (home) => (this.home = home));
  }

  ionViewDidEnter() {
    if (!this.state.my_sboards) void this.navigation.navigateRoot('ScenesPage');
  }

  protected create() {
    const { home, actions } = this;
    if (!home) return this.tell('CreateGeoFencePage.noHome', 'CreateGeoFencePage.noHomeDesc');
    if (actions.some((action) => action.type && !isComplete(action)))
      return this.tell('NewTriggerPage.invalid', 'CreateGeoFencePage.invalidText');
    if (Number(home.lati) && Number(home.longi)) return this.store(home);
    void this.alerts.showConfirm(
      this.text('CreateGeoFencePage.homeLocation'),
      this.text('CreateGeoFencePage.homeLocationDesc'),
      this.text('common.cancel'),
      this.text('common.okay'),
      () => undefined,
      () => this.takePlace(home),
    );
  }

  /** The home is where the phone is now. */
  private async takePlace(home: HomeRecord) {
    this.isWaiting = true;
    try {
      const place = await currentPlace(7500);
      this.data.postEditHome({ home: this.home_id, ...place }, () => this.store(Object.assign(home, place)));
    } catch (failure) {
      void this.alerts.showAlert(...whyNoPlace(failure as PositionFailure, (key) => this.text(key)));
    } finally {
      this.isWaiting = false;
    }
  }

  private store({ lati: latitude, longi: longitude }: HomeRecord) {
    const { home_id } = this;
    const { name, radius, transitionType } = this.fence;
    const geo_actions = this.actions
      .map((draft) => actionPayload(draft, home_id))
      .filter((action) => !!action);
    const fence = { home_id, name, radius, transitionType, latitude, longitude, geo_actions };
    this.data.postCreateGeoLocation(fence, (stored) => {
      this.state.all_geolocations?.push(stored);
      void this.navigation.navigateRoot('ScenesPage', { select: 'workflows' });
      this.fences
        .addAGeoFence(stored)
        .then(console.info, (error) => console.info('Geofence failed to add', error));
    });
  }

  private tell(header: string, message: string) {
    void this.alerts.showAlert(this.text(header), this.text(message));
  }

  private text(key: string): string {
    return this.translate.instant(key);
  }
}
