import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewDidEnter } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { GeofenceRecord } from '../../../model/automations';
import type { DeviceGroup } from '../../../model/ir-appliances';
import { draftOf } from '../../../model/workflow-actions';
import type { ActionDraft, ActionScene, WorkflowAction } from '../../../model/workflow-actions';
import { DataService } from '../../../services/data/data.service';
import { GeoFenceService } from '../../../services/geo-fence.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { ActionsComponent } from '../../../shared/actions-editor/actions.component';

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
  styleUrl: '../automation-form.css',
  imports: [
    ActionsComponent,
    FormsModule,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonSpinner,
    IonTitle,
    IonToggle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class ConfigGeoLocationPage implements ViewDidEnter {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly fences = inject(GeoFenceService);
  private readonly navigation = inject(NavigationService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

  private readonly state = this.navigation.state<{
    w_group: string;
    all_geolocations: GeofenceRecord[];
    my_sboards: DeviceGroup[];
    scenes: ActionScene[];
    is_edit: boolean;
  }>();
  private readonly id = this.state.w_group!;
  private readonly all = this.state.all_geolocations ?? [];
  protected readonly rooms = this.state.my_sboards ?? [];
  protected readonly scenes = this.state.scenes ?? [];
  protected readonly isEditable = !!this.state.is_edit;
  protected readonly transitions = TRANSITIONS;
  protected automationEnabled = false;
  protected actions?: ActionDraft[];
  protected hasFailed = false;

  constructor() {
    if (this.id) this.load();
  }

  ionViewDidEnter() {
    if (!this.id) void this.navigation.navigateRoot('ScenesPage');
  }

  /** The Scenes tab may have filled its list anew meanwhile. */
  private get place() {
    return this.all.findIndex(({ _id }) => _id === this.id);
  }

  protected get fence(): GeofenceRecord | undefined {
    return this.all[this.place];
  }

  protected load() {
    this.hasFailed = false;
    this.data.getAllGeoActions(
      this.id,
      ({ enabled, geo_actions }) => {
        const choices = { rooms: this.rooms, scenes: this.scenes, remotes: {} };
        this.automationEnabled = !!enabled;
        this.actions = geo_actions.map((action) => draftOf(action, choices));
      },
      () => {
        this.actions = undefined;
        this.hasFailed = true;
      },
    );
  }

  protected editGeoLocation() {
    void this.navigation.push('EditGeoFencePage', { all_geolocations: this.all, w_ind: this.place });
  }

  protected enable(enabled: boolean) {
    this.automationEnabled = enabled;
    this.data.postEditGeoFence(
      { id: this.id, enabled },
      () => this.fences.initialize(true),
      () => (this.automationEnabled = !enabled),
    );
  }

  protected saveAction(action: WorkflowAction) {
    const draft = this.actions!.find(({ _id, form }) => _id === action._id && !form)!;
    const change = { geolocation: { _id: this.id, action } };
    const reopen = () => (draft.form = true);
    if (action._id) {
      this.data.postEditGeoActions(change, () => this.confirm('editaction'), reopen);
      return;
    }
    const show = () => {
      this.confirm('addaction');
      // Now it has an id.
      this.load();
    };
    this.data.postCreateGeoActions(change, show, reopen);
  }

  protected deleteAction(draft: ActionDraft) {
    const { _id } = draft;
    if (!_id) return;
    const actions = this.actions!;
    const at = actions.indexOf(draft);
    this.data.postDeleteGeoAction(
      { geolocation: { _id: this.id, action: { _id } } },
      () => this.confirm('deleteaction'),
      () => actions.splice(at, 0, draft),
    );
  }

  protected deleteGeoLocation() {
    void this.alerts.showConfirm(
      `${this.text('delete')}?`,
      this.text('deletesTriggers'),
      this.translate.instant('common.cancel'),
      this.translate.instant('common.delete'),
      () => undefined,
      () => this.data.postDeleteGeolocation({ geolocation_id: this.id }, () => this.leave()),
    );
  }

  private leave() {
    if (this.fence) this.all.splice(this.place, 1);
    void this.navigation.navigateRoot('ScenesPage', { select: 'workflows' });
    void this.toasts.bottomToast_Short(this.text('wDeleted'));
    void this.fences.initialize(true);
  }

  private confirm(key: string) {
    void this.alerts.showAlert(this.text('success'), this.text(key));
    void this.fences.initialize(true);
  }

  private text = (key: string): string => this.translate.instant(`ConfigGeoLocationPage.${key}`);
}
