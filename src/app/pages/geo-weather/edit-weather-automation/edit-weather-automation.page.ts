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
import type { WeatherAutomation } from '../../../model/automations';
import { draftOf } from '../../../model/workflow-actions';
import type { ActionDraft, EditedActions, WorkflowAction } from '../../../model/workflow-actions';
import { DataService } from '../../../services/data/data.service';
import { readingOf } from '../../../services/data/reading';
import { LocalService } from '../../../services/local.service';
import { ActionsComponent } from '../../../shared/actions-editor/actions.component';
import { HomeAutomations } from '../../../shared/home-automations.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';

/** One automation of the sun: switched on and off, its actions stored one by one. */
@Component({
  selector: 'app-edit-weather-automation',
  templateUrl: './edit-weather-automation.page.html',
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
    TranslatePipe,
  ],
})
export class EditWeatherAutomationPage implements ViewWillEnter {
  private readonly data = inject(DataService);
  private readonly lists = inject(HomeAutomations);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);

  protected readonly automation = this.navigation.given<{ weatherAutomation: WeatherAutomation }>()
    .weatherAutomation;
  protected readonly editor = readingOf(() => this.read());

  ionViewWillEnter() {
    this.lists.renew(this.editor);
  }

  private async read(): Promise<EditedActions | undefined> {
    const choices = await this.lists.choices();
    if (!choices) return undefined;
    // What is being edited stays as it is.
    const { actions = this.automation.workflow_actions.map((action) => draftOf(action, choices)) } =
      this.editor.value ?? {};
    return { ...choices, actions };
  }

  private get ids() {
    return { _id: this.automation._id, home_id: this.local.getCurrentHome() };
  }

  protected edit() {
    void this.navigation.push('CreateWeatherAutomationPage', {
      weatherAutomation: this.automation,
      isEdit: true,
    });
  }

  protected async enable(enabled: boolean) {
    this.automation.enabled = enabled;
    if ((await this.data.ask.updateWeatherAutomation({ ...this.ids, enabled })) === undefined)
      this.automation.enabled = !enabled;
  }

  protected async saveAction(actions: ActionDraft[], action: WorkflowAction) {
    const draft = actions.find(({ _id, form }) => _id === action._id && !form)!;
    const sent = { ...this.ids, action, actionOnly: true };
    const stored = await this.data.ask.updateWeatherAutomationWorkflowAction(sent);
    if (stored === undefined) {
      draft.form = true;
      return;
    }
    const known = actions.map(({ _id }) => _id);
    draft.device = action.device;
    draft._id ??= stored?.workflow_actions?.findLast(({ _id }) => !known.includes(_id))?._id;
  }

  protected async deleteAction(actions: ActionDraft[], draft: ActionDraft) {
    const { _id, device } = draft;
    if (!_id) return;
    const at = actions.indexOf(draft);
    const sent = { ...this.ids, action: { _id, device }, actionOnly: true };
    if ((await this.data.ask.deleteWeatherAutomationWorkflowAction(sent)) === undefined)
      actions.splice(at, 0, draft);
  }
}
