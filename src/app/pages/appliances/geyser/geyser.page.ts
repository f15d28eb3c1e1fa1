import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRange } from '@ionic/angular/ion-range';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { settingsOutline, thermometerOutline } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import type { Appliance } from '../../../model/appliances';
import { COOKING_DEVICE_TYPES, GEYSER_TEMP_RANGE } from '../../../model/tables/appliances';
import { getPageTheme } from '../../../model/theme';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { RoundSwitchComponent } from '../shared/round-switch.component';
import { AppliancePages } from '../shared/appliance-pages.service';
import { ApplianceScreenComponent } from '../shared/appliance-screen.component';
import { CookingRun } from '../shared/cooking-run';
import { GeyserDialComponent } from './geyser-dial.component';

/** Heats the water of one geyser. */
@Component({
  selector: 'page-geyser',
  templateUrl: './geyser.page.html',
  styleUrls: ['../shared/appliance-controls.css', './geyser.page.css'],
  imports: [
    ApplianceScreenComponent,
    GeyserDialComponent,
    IonIcon,
    IonRange,
    ReadStateComponent,
    RoundSwitchComponent,
    TranslatePipe,
  ],
  providers: [CookingRun],
})
export default class GeyserPage implements OnInit {
  private readonly pages = inject(AppliancePages);
  protected readonly run = inject(CookingRun);
  readonly screen = thisScreen();

  @Input({ required: true }) appliance!: Appliance;

  protected readonly theme = getPageTheme('GEYSER');
  protected readonly min_temp = 40;
  protected readonly max_temp = GEYSER_TEMP_RANGE.MAX;
  /** Under the finger or on its way: until the geyser has answered, that counts more than what it tells. */
  private wanted?: number;

  constructor() {
    addIcons({ 'settings-outline': settingsOutline, 'thermometer-outline': thermometerOutline });
  }

  ngOnInit() {
    this.run.open(this.appliance, {
      type: COOKING_DEVICE_TYPES.GEYSER,
      // Water that is hot is no news.
      ended: () => undefined,
      demoWatts: 1500,
    });
  }

  protected get temp() {
    return this.wanted ?? this.run.target ?? GEYSER_TEMP_RANGE.MIN;
  }

  /** The slider tells of each value, also of those that it was given. */
  protected slide(temp: number) {
    if (temp !== this.temp) this.wanted = temp;
  }

  protected setTemperature(temp: number) {
    this.wanted = temp;
    if (!this.run.sending.isBusy) void this.toggleSession(true);
  }

  protected async toggleSession(status: boolean): Promise<void> {
    const { run, temp } = this;
    const cycle = { time: 0, session_mode: 2, heating_mode: 2, flame: 100, boil: false, disable_timer: true };
    const isTaken = await run.order({ status, ...(status && { cycles: [{ ...cycle, temp }] }) });
    // A finger is quicker than the orders: those go out one by one, and the last temperature counts.
    if (isTaken && run.runs && (this.wanted ?? temp) !== temp) return this.toggleSession(true);
    // A geyser that is off may be started at it later.
    if (isTaken || !run.runs) run.target = this.temp;
    this.wanted = undefined;
  }

  protected openGeyserSettings() {
    const { appliance, pages } = this;
    return pages.offer([
      { text: 'GeyserPage.schedules', value: () => pages.schedules(appliance, 'cooking') },
      { text: 'GeyserPage.energyConsumption', value: () => pages.energy(appliance) },
      { text: 'GeyserPage.history', value: () => pages.history(appliance) },
    ]);
  }
}
