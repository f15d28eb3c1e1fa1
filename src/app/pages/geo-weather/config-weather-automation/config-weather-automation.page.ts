import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewDidEnter } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { WeatherAutomation } from '../../../model/automations';
import type { DeviceGroup, IrAppliance } from '../../../model/ir-appliances';
import { newAction } from '../../../model/workflow-actions';
import type { ActionScene, WorkflowAction } from '../../../model/workflow-actions';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ActionsComponent } from '../../../shared/actions-editor/actions.component';

/** What a new automation does at sunrise or sunset. */
@Component({
  selector: 'app-config-weather-automation',
  templateUrl: './config-weather-automation.page.html',
  styleUrl: '../automation-form.css',
  imports: [
    ActionsComponent,
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class ConfigWeatherAutomationPage implements ViewDidEnter {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly translate = inject(TranslateService);

  private readonly state = this.navigation.state<{
    newWeatherAutomation: Partial<WeatherAutomation>;
    rooms: DeviceGroup[];
    scenes: ActionScene[];
    remotes: Record<string, IrAppliance[]>;
  }>();
  protected readonly rooms = this.state.rooms ?? [];
  protected readonly scenes = this.state.scenes ?? [];
  protected readonly remotes = this.state.remotes ?? {};
  protected readonly actions = [newAction()];

  ionViewDidEnter() {
    if (!this.state.newWeatherAutomation) void this.navigation.navigateRoot('ScenesPage');
  }

  protected create(workflow_actions: WorkflowAction[]) {
    const home_id = this.local.getCurrentHome();
    this.data.createWeatherAutomation(
      { ...this.state.newWeatherAutomation, home_id, workflow_actions },
      () => this.navigation.navigateRoot('ScenesPage'),
      ({ error }) => {
        const message = (error as { message?: unknown } | null)?.message;
        void this.alerts.showAlert(
          this.translate.instant('common.error'),
          typeof message === 'string' ? message : '',
        );
      },
    );
  }
}
