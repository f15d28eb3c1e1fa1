import { Component, ViewChild, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewDidEnter } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmark } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { SUN_OFFSETS, sunOffsetText } from '../../../model/automations';
import type { WeatherAutomation } from '../../../model/automations';
import { withChanges } from '../../../model/changes';
import { currentPosition } from '../../../native/geolocation';
import type { PositionFailure } from '../../../native/geolocation';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { whyNoPlace } from '../../../shared/position';
import { Sending, SendsDirective } from '../../../shared/sending/sending';

/** When an automation follows the sun, and where. A new one gets its actions next. */
@Component({
  selector: 'app-create-weather-automation',
  templateUrl: './create-weather-automation.page.html',
  imports: [
    FormsModule,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonSelect,
    IonSelectOption,
    IonTitle,
    IonToolbar,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class CreateWeatherAutomationPage implements ViewDidEnter {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly screen = thisScreen();
  @ViewChild('events') private readonly events!: IonSelect;

  /** Nothing for a new automation. */
  readonly given = this.navigation.state<{ weatherAutomation: WeatherAutomation; isEdit: boolean }>();
  protected readonly isEdit = !!this.given.isEdit;
  // Copies: the page behind shows what is stored.
  private readonly read: Partial<WeatherAutomation> = { offset: 0, ...this.given.weatherAutomation };
  protected readonly automation = { ...this.read };
  protected readonly offsets = SUN_OFFSETS;
  protected readonly offsetText = sunOffsetText;
  protected readonly placing = new Sending();
  protected readonly saving = new Sending();
  protected isPlaced = false;

  constructor() {
    addIcons({ checkmark });
  }

  ionViewDidEnter() {
    if (!this.automation.event_type) void this.events.open();
  }

  protected get isReady() {
    const { event_type, latitude, longitude } = this.automation;
    return !!event_type && latitude !== undefined && longitude !== undefined;
  }

  protected grab() {
    return this.placing.run(async () => {
      const question = {
        title: 'CreateHomePage.grabLocation',
        message: 'CreateWeatherAutomation.currentLocation',
        ok: 'common.okay',
      } as const;
      if (!(await this.alerts.confirm(question))) return;
      try {
        const { latitude, longitude } = await currentPosition(7500);
        Object.assign(this.automation, { latitude, longitude });
        this.isPlaced = true;
      } catch (failure) {
        if (this.screen.isOpen) void this.alerts.tell(...whyNoPlace(failure as PositionFailure));
      }
    });
  }

  protected next() {
    void this.navigation.push('ConfigWeatherAutomationPage', { newWeatherAutomation: this.automation });
  }

  protected save() {
    return this.saving.run(async () => {
      const { _id } = this.automation;
      const home_id = this.local.getCurrentHome()!;
      const automations = await this.data.ask.getAllWeatherAutomations(home_id);
      if (!automations) return;
      // One that is gone is refused by the backend, which says so.
      const now = automations.find((each) => each._id === _id) ?? {};
      const { when, place } = withChanges(partsOf(now), partsOf(this.read), partsOf(this.automation));
      const change = { ...when, ...place };
      if ((await this.data.ask.updateWeatherAutomation({ ...change, _id, home_id })) === undefined) return;
      Object.assign(this.given.weatherAutomation!, change);
      await this.screen.close();
    });
  }
}

/** What is changed as one: an offset says nothing without its event. */
const partsOf = ({ event_type, offset = 0, latitude, longitude }: Partial<WeatherAutomation>) => ({
  when: { event_type, offset },
  place: { latitude, longitude },
});
