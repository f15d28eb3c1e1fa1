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
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { WeatherAutomation } from '../../../model/automations';
import type { DeviceGroup, IrAppliance } from '../../../model/ir-appliances';
import { airConditionersByRoom, draftOf } from '../../../model/workflow-actions';
import type { ActionDraft, ActionScene, WorkflowAction } from '../../../model/workflow-actions';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { ActionsComponent } from '../../../shared/actions-editor/actions.component';

/** One automation of the sun: switched on and off, its actions stored one by one. */
@Component({
  selector: 'app-edit-weather-automation',
  templateUrl: './edit-weather-automation.page.html',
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
export class EditWeatherAutomationPage implements ViewDidEnter {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);

  private readonly state = this.navigation.state<{
    weatherAutomation: WeatherAutomation;
    my_sboards: DeviceGroup[];
    scenes: ActionScene[];
  }>();
  protected readonly automation = this.state.weatherAutomation;
  protected readonly rooms = this.state.my_sboards ?? [];
  protected readonly scenes = this.state.scenes ?? [];
  protected remotes: Record<string, IrAppliance[]> = {};
  protected actions?: ActionDraft[];
  protected hasFailed = false;

  constructor() {
    if (this.automation) this.load();
  }

  ionViewDidEnter() {
    if (!this.automation) void this.navigation.navigateRoot('ScenesPage');
  }

  /** Without the remotes an action on one of them could neither be shown nor kept. */
  protected load() {
    this.hasFailed = false;
    this.data.getIrAppliances(
      this.local.getCurrentHome(),
      ({ appliances }) => {
        const { rooms, scenes } = this;
        const remotes = (this.remotes = airConditionersByRoom(appliances));
        this.actions = this.automation!.workflow_actions.map((action) =>
          draftOf(action, { rooms, remotes, scenes }),
        );
      },
      () => (this.hasFailed = true),
    );
  }

  private get ids() {
    return { _id: this.automation!._id, home_id: this.local.getCurrentHome() };
  }

  protected edit() {
    void this.navigation.push('CreateWeatherAutomationPage', {
      weatherAutomation: this.automation,
      isEdit: true,
    });
  }

  protected enable(enabled: boolean) {
    const automation = this.automation!;
    automation.enabled = enabled;
    this.data.updateWeatherAutomation({ ...this.ids, enabled }, undefined, () => {
      automation.enabled = !enabled;
    });
  }

  protected saveAction(action: WorkflowAction) {
    const actions = this.actions!;
    const draft = actions.find(({ _id, form }) => _id === action._id && !form)!;
    this.data.updateWeatherAutomationWorkflowAction(
      { ...this.ids, action, actionOnly: true },
      (stored) => {
        const known = actions.map(({ _id }) => _id);
        draft.device = action.device;
        draft._id ??= stored?.workflow_actions?.findLast(({ _id }) => !known.includes(_id))?._id;
      },
      () => (draft.form = true),
    );
  }

  protected deleteAction(draft: ActionDraft) {
    const { _id, device } = draft;
    if (!_id) return;
    const actions = this.actions!;
    const at = actions.indexOf(draft);
    this.data.deleteWeatherAutomationWorkflowAction(
      { ...this.ids, action: { _id, device }, actionOnly: true },
      undefined,
      () => actions.splice(at, 0, draft),
    );
  }
}
