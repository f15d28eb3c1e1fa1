import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillEnter } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import type { GeofenceRecord } from '../../../model/automations';
import { isWhole } from '../../../model/geofences';
import type { HomeRecord } from '../../../model/home';
import { actionPayload, isComplete, newAction } from '../../../model/workflow-actions';
import type { ActionDraft } from '../../../model/workflow-actions';
import type { PositionFailure } from '../../../native/geolocation';
import { DataService } from '../../../services/data/data.service';
import { reading, readingOf, renewOnReturn } from '../../../services/data/reading';
import { GeoFenceService } from '../../../services/geo-fence.service';
import { LocalService } from '../../../services/local.service';
import { anyText } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ActionsComponent } from '../../../shared/actions-editor/actions.component';
import { HomeAutomations } from '../../../shared/home-automations.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { currentPlace, whyNoPlace } from '../../../shared/position';
import { GeoFenceFormComponent } from '../geo-fence-form.component';

/** What happens when the phone comes home or leaves. */
@Component({
  selector: 'page-create-geofence',
  templateUrl: './create-geo-fence.page.html',
  imports: [
    ActionsComponent,
    GeoFenceFormComponent,
    IonBackButton,
    IonButton,
    IonButtons,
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
export default class CreateGeoFencePage implements ViewWillEnter {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly fences = inject(GeoFenceService);
  private readonly lists = inject(HomeAutomations);
  private readonly screen = thisScreen();
  private readonly text = anyText();
  private readonly home_id = inject(LocalService).getCurrentHome()!;

  protected readonly home = reading<HomeRecord>((ok, err, options) =>
    this.data.getAHomeBasic(this.home_id, ok, err, options),
  );
  protected readonly choices = readingOf(() => this.lists.choices({ remotes: false }));
  protected readonly fence: Partial<GeofenceRecord> = { name: '', radius: 100 };
  protected readonly actions: ActionDraft[] = [newAction()];
  protected readonly transitions = [
    this.text('ConfigGeoLocationPage.enterLocation'),
    this.text('ConfigGeoLocationPage.exitLocation'),
    this.text('CreateGeoFencePage.enterExitLocation'),
  ];
  protected readonly isWhole = isWhole;
  protected readonly creating = new Sending();

  constructor() {
    renewOnReturn(this.home);
  }

  ionViewWillEnter() {
    this.lists.renew(this.choices);
  }

  protected create(home: HomeRecord) {
    if (this.actions.some((action) => action.type && !isComplete(action)))
      return this.alerts.tell('NewTriggerPage.invalid', 'CreateGeoFencePage.invalidText');
    return this.creating.run(async () => {
      const hasPlace = Number(home.lati) && Number(home.longi);
      if (hasPlace || (await this.takePlace(home))) await this.store(home);
    });
  }

  /** The home is where the phone is now, if the user agrees. */
  private async takePlace(home: HomeRecord): Promise<boolean> {
    const question = {
      title: 'CreateGeoFencePage.homeLocation',
      message: 'CreateGeoFencePage.homeLocationDesc',
      ok: 'common.okay',
    } as const;
    if (!(await this.alerts.confirm(question))) return false;
    try {
      const place = await currentPlace(7500);
      if (!this.screen.isOpen) return false;
      const stored = await this.data.ask.postEditHome({ home: this.home_id, ...place });
      if (stored !== undefined) Object.assign(home, place);
      return stored !== undefined;
    } catch (failure) {
      if (this.screen.isOpen) void this.alerts.tell(...whyNoPlace(failure as PositionFailure));
      return false;
    }
  }

  private async store({ lati: latitude, longi: longitude }: HomeRecord) {
    const { home_id } = this;
    const { name, radius, transitionType } = this.fence;
    const geo_actions = this.actions
      .map((draft) => actionPayload(draft, home_id))
      .filter((action) => !!action);
    const fence = { home_id, name, radius, transitionType, latitude, longitude, geo_actions };
    const stored = await this.data.ask.postCreateGeoLocation(fence);
    if (!stored) return;
    this.lists.all_geolocations.push(stored);
    this.fences
      .addAGeoFence(stored)
      .then(console.info, (error) => console.info('Geofence failed to add', error));
    await this.screen.closeTo('ScenesPage', { select: 'workflows' });
  }
}
