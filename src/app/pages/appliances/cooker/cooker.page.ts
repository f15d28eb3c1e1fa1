import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import type { Appliance } from '../../../model/appliances';
import { SESSION_MODES } from '../../../model/cooking';
import type { CookingPageResult } from '../../../model/cooking';
import { COOKING_DEVICE_TYPES } from '../../../model/tables/appliances';
import { getPageTheme } from '../../../model/theme';
import { AlertService } from '../../../services/ui/alert.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { AppliancePages } from '../shared/appliance-pages.service';
import { CookerViewComponent } from '../shared/cooker-view.component';
import { CookingRun } from '../shared/cooking-run';
import { DurationFieldComponent } from '../shared/duration-field.component';
import { WarmCountdown } from '../shared/warm-countdown';

/** Starts and stops a cooker that knows no recipes, and keeps warm what it has cooked. */
@Component({
  selector: 'page-cooker',
  templateUrl: './cooker.page.html',
  styleUrl: './cooker.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    CookerViewComponent,
    DurationFieldComponent,
    ReadStateComponent,
    TranslatePipe,
  ],
  providers: [CookingRun],
})
export default class CookerPage implements OnInit {
  private readonly alerts = inject(AlertService);
  protected readonly pages = inject(AppliancePages);
  protected readonly run = inject(CookingRun);
  readonly screen = thisScreen<CookingPageResult>();

  @Input({ required: true }) appliance!: Appliance;

  protected readonly theme = getPageTheme('KETTLE');
  protected readonly countdown = new WarmCountdown();
  /** How long the next session is to keep warm, in seconds. */
  protected chosenTime = 1800;

  ngOnInit() {
    this.run.open(this.appliance, {
      type: COOKING_DEVICE_TYPES.COOKER,
      progress: this.countdown.follow(() => this.run.session.time ?? this.chosenTime),
      over: () => this.countdown.clear(),
      ended: () => void this.alerts.tell('KettlePage.finishSession', 'KettlePage.sessionComplete'),
    });
  }

  protected get badge() {
    if (!this.run.runs) return 'OFF';
    return (this.run.report.m ?? SESSION_MODES.COOKING) === SESSION_MODES.COOKING ? 'Cooking' : 'Warm';
  }

  protected toggle() {
    return this.run.order({ status: this.run.runs ? 0 : 1, time: this.chosenTime, dont_save_history: true });
  }

  protected dismiss = () =>
    this.screen.close({ time: this.run.session.time ?? this.chosenTime, ...this.countdown.result });
}
