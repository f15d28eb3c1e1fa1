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
import type { EditedActions } from '../../../model/workflow-actions';
import { DataService } from '../../../services/data/data.service';
import { readingOf } from '../../../services/data/reading';
import type { Reading } from '../../../services/data/reading';
import { LocalService } from '../../../services/local.service';
import { ActionsComponent } from '../../../shared/actions-editor/actions.component';
import { StoredActions } from '../../../shared/actions-editor/stored-actions';
import { HomeAutomations } from '../../../shared/home-automations.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { Switching } from '../../../shared/switching';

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
export default class EditWeatherAutomationPage implements ViewWillEnter {
  private readonly data = inject(DataService);
  private readonly lists = inject(HomeAutomations);
  private readonly navigation = inject(NavigationService);
  private readonly switching = inject(Switching);

  readonly given = this.navigation.given<{ weatherAutomation: WeatherAutomation }>();
  private readonly ids = {
    _id: this.given.weatherAutomation._id,
    home_id: inject(LocalService).getCurrentHome()!,
  };
  protected readonly editor: Reading<EditedActions> = readingOf(() =>
    this.stored.renew(this.editor.value, () => this.read()),
  );
  protected readonly stored = new StoredActions({
    save: async (action) => {
      const sent = { ...this.ids, action, actionOnly: true };
      const automation = await this.data.ask.updateWeatherAutomationWorkflowAction(sent);
      return automation === undefined ? undefined : (automation?.workflow_actions ?? []);
    },
    remove: (action) =>
      this.data.ask.deleteWeatherAutomationWorkflowAction({ ...this.ids, action, actionOnly: true }),
    restart: () => this.editor.restart(),
  });

  ionViewWillEnter() {
    this.lists.renew(this.editor);
  }

  /** The Scenes tab's own record, though its list may have been loaded anew since. */
  protected get automation(): WeatherAutomation {
    return (
      this.lists.weatherAutomations.find(({ _id }) => _id === this.ids._id) ?? this.given.weatherAutomation
    );
  }

  /** The tab's list may be older than what was changed here, or on another phone. */
  private async read(): Promise<EditedActions | undefined> {
    const [choices, automations] = await this.switching.read(() =>
      Promise.all([this.lists.choices(), this.data.ask.getAllWeatherAutomations(this.ids.home_id)]),
    );
    const stored = automations?.find(({ _id }) => _id === this.ids._id);
    if (!choices || !stored) return undefined;
    Object.assign(this.automation, stored);
    this.switching.follow(this.ids._id, this.show);
    return { ...choices, actions: stored.workflow_actions.map((action) => draftOf(action, choices)) };
  }

  protected edit() {
    void this.navigation.push('CreateWeatherAutomationPage', {
      weatherAutomation: this.automation,
      isEdit: true,
    });
  }

  private readonly show = (isOn: boolean) => (this.automation.enabled = isOn);

  protected enable(enabled: boolean) {
    const send = () => this.data.ask.updateWeatherAutomation({ ...this.ids, enabled });
    return this.switching.turn(this.ids._id, enabled, this.show, send);
  }
}
