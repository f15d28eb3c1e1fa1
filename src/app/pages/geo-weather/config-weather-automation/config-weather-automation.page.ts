import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillEnter } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import type { WeatherAutomation } from '../../../model/automations';
import { newAction } from '../../../model/workflow-actions';
import type { WorkflowAction } from '../../../model/workflow-actions';
import { answerOf } from '../../../services/data/call-table';
import { DataService } from '../../../services/data/data.service';
import { readingOf } from '../../../services/data/reading';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ActionsComponent } from '../../../shared/actions-editor/actions.component';
import { HomeAutomations } from '../../../shared/home-automations.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { Sending } from '../../../shared/sending/sending';

/** What a new automation does at sunrise or sunset. */
@Component({
  selector: 'app-config-weather-automation',
  templateUrl: './config-weather-automation.page.html',
  imports: [
    ActionsComponent,
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class ConfigWeatherAutomationPage implements ViewWillEnter {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly lists = inject(HomeAutomations);
  private readonly local = inject(LocalService);
  private readonly screen = thisScreen();

  readonly given = inject(NavigationService).given<{
    newWeatherAutomation: Partial<WeatherAutomation>;
  }>();
  protected readonly choices = readingOf(() => this.lists.choices());
  protected readonly actions = [newAction()];
  protected readonly creating = new Sending();

  ionViewWillEnter() {
    this.lists.renew(this.choices);
  }

  protected create(workflow_actions: WorkflowAction[]) {
    return this.creating.run(async () => {
      const home_id = this.local.getCurrentHome();
      const automation = { ...this.given.newWeatherAutomation, home_id, workflow_actions };
      const made = await answerOf(
        (ok, err) => this.data.createWeatherAutomation(automation, ok, err),
        // That the connection is lost is told by itself.
        ({ status, error }) => status && this.tellWhyNot((error as { message?: unknown } | null)?.message),
      );
      if (made !== undefined) await this.screen.closeTo('ScenesPage');
    });
  }

  private tellWhyNot(message: unknown) {
    void this.alerts.tell('common.error', { text: typeof message === 'string' ? message : '' });
  }
}
