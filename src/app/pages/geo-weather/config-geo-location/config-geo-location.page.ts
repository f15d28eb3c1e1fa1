import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillEnter } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import type { GeofenceRecord } from '../../../model/automations';
import { draftOf } from '../../../model/workflow-actions';
import type { EditedActions } from '../../../model/workflow-actions';
import { DataService } from '../../../services/data/data.service';
import { readingOf } from '../../../services/data/reading';
import type { Reading } from '../../../services/data/reading';
import { GeoFenceService } from '../../../services/geo-fence.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { ActionsComponent } from '../../../shared/actions-editor/actions.component';
import { StoredActions } from '../../../shared/actions-editor/stored-actions';
import { HomeAutomations } from '../../../shared/home-automations.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { Switching } from '../../../shared/switching';

const TRANSITIONS: Record<number, string> = {
  1: 'enterLocation',
  2: 'exitLocation',
  3: 'enterExitLocation',
  4: 'enterExitLocation',
};

/** One place: switched on and off, its actions stored one by one. The phone learns each change at once. */
@Component({
  selector: 'page-config-geofence',
  templateUrl: './config-geo-location.page.html',
  imports: [
    ActionsComponent,
    FormsModule,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToggle,
    IonToolbar,
    ReadStateComponent,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class ConfigGeoLocationPage implements ViewWillEnter {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly fences = inject(GeoFenceService);
  private readonly lists = inject(HomeAutomations);
  private readonly navigation = inject(NavigationService);
  private readonly screen = thisScreen();
  private readonly switching = inject(Switching);
  private readonly text = textsOf('ConfigGeoLocationPage');
  private readonly toasts = inject(ToastService);

  readonly given = this.navigation.given<{ fence: GeofenceRecord }>();
  private readonly id = this.given.fence._id;
  protected readonly transitions = TRANSITIONS;
  protected readonly place: Reading<EditedActions> = readingOf(() =>
    this.stored.renew(this.place.value, () => this.read()),
  );
  protected readonly stored = new StoredActions({
    save: async (action) => {
      const { postCreateGeoActions, postEditGeoActions, getAllGeoActions } = this.data.ask;
      const send = action._id ? postEditGeoActions : postCreateGeoActions;
      if ((await send({ geolocation: { _id: this.id, action } })) === undefined) return undefined;
      this.confirm(action._id ? 'editaction' : 'addaction');
      return action._id ? [] : ((await getAllGeoActions(this.id))?.geo_actions ?? []);
    },
    remove: async ({ _id }) => {
      const answer = await this.data.ask.postDeleteGeoAction({
        geolocation: { _id: this.id, action: { _id } },
      });
      if (answer !== undefined) this.confirm('deleteaction');
      return answer;
    },
    restart: () => this.place.restart(),
  });
  protected automationEnabled = false;
  protected readonly deleting = new Sending();

  ionViewWillEnter() {
    // What was deleted meanwhile is left in a moment.
    if (!this.deleting.isBusy) this.lists.renew(this.place);
  }

  /** The Scenes tab's own record, though its list may have been loaded anew since. */
  protected get fence(): GeofenceRecord {
    return this.lists.all_geolocations.find(({ _id }) => _id === this.id) ?? this.given.fence;
  }

  private async read(): Promise<EditedActions | undefined> {
    const [choices, stored] = await this.switching.read(() =>
      Promise.all([this.lists.choices({ remotes: false }), this.data.ask.getAllGeoActions(this.id)]),
    );
    if (!choices || !stored) return undefined;
    this.automationEnabled = !!stored.enabled;
    this.switching.follow(this.id, this.show);
    Object.assign(this.fence, stored);
    return { ...choices, actions: stored.geo_actions.map((action) => draftOf(action, choices)) };
  }

  protected editGeoLocation() {
    void this.navigation.push('EditGeoFencePage', { fence: this.fence });
  }

  private readonly show = (isOn: boolean) => (this.automationEnabled = isOn);

  protected enable(enabled: boolean) {
    return this.switching.turn(this.id, enabled, this.show, async () => {
      const answer = await this.data.ask.postEditGeoFence({ id: this.id, enabled });
      if (answer !== undefined) void this.fences.initialize(true);
      return answer;
    });
  }

  protected deleteGeoLocation() {
    return this.deleting.run(async () => {
      const question = {
        title: { text: `${this.text('delete')}?` },
        message: 'ConfigGeoLocationPage.deletesTriggers',
        ok: 'common.delete',
      } as const;
      if (!(await this.alerts.confirm(question))) return;
      if ((await this.data.ask.postDeleteGeolocation({ geolocation_id: this.id })) === undefined) return;
      const { all_geolocations } = this.lists;
      if (all_geolocations.includes(this.fence))
        all_geolocations.splice(all_geolocations.indexOf(this.fence), 1);
      void this.toasts.bottomToast_Short(this.text('wDeleted'));
      void this.fences.initialize(true);
      await this.screen.closeTo('ScenesPage', { select: 'workflows' });
    });
  }

  private confirm(what: 'addaction' | 'editaction' | 'deleteaction') {
    if (this.screen.isShown)
      void this.alerts.tell('ConfigGeoLocationPage.success', `ConfigGeoLocationPage.${what}`);
    void this.fences.initialize(true);
  }
}
