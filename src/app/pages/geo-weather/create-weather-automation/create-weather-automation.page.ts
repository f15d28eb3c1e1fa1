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
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewDidEnter } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmark } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { SUN_OFFSETS, sunOffsetText } from '../../../model/automations';
import type { GeofenceRecord, WeatherAutomation } from '../../../model/automations';
import type { DeviceGroup, IrAppliance } from '../../../model/ir-appliances';
import { airConditionersByRoom } from '../../../model/workflow-actions';
import type { ActionScene } from '../../../model/workflow-actions';
import { currentPosition } from '../../../native/geolocation';
import type { PositionFailure } from '../../../native/geolocation';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { whyNoPlace } from '../../../shared/position';

/** When an automation follows the sun, and where. A new one gets its actions next. */
@Component({
  selector: 'app-create-weather-automation',
  templateUrl: './create-weather-automation.page.html',
  styleUrl: '../automation-form.css',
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
    IonSpinner,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class CreateWeatherAutomationPage implements ViewDidEnter {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly translate = inject(TranslateService);

  @ViewChild('events') private readonly events!: IonSelect;

  private readonly state = this.navigation.state<{
    my_sboards: DeviceGroup[];
    scenes: ActionScene[];
    all_geolocations: GeofenceRecord[];
    weatherAutomation: WeatherAutomation;
    isEdit: boolean;
  }>();
  protected readonly isEdit = !!this.state.isEdit;
  // A copy: the page behind shows what is stored.
  protected readonly automation: Partial<WeatherAutomation> = { offset: 0, ...this.state.weatherAutomation };
  private readonly remotes: Record<string, IrAppliance[]> = {};
  protected readonly offsets = SUN_OFFSETS;
  protected readonly offsetText = sunOffsetText;
  protected isWaiting = false;
  protected isPlaced = false;

  constructor() {
    addIcons({ checkmark });
    if (!this.isEdit)
      this.data.getIrAppliances(this.local.getCurrentHome(), ({ appliances }) =>
        Object.assign(this.remotes, airConditionersByRoom(appliances)),
      );
  }

  ionViewDidEnter() {
    if (!this.isEdit && !this.state.my_sboards) void this.navigation.navigateRoot('ScenesPage');
    else if (!this.automation.event_type) void this.events.open();
  }

  protected get isReady() {
    const { event_type, latitude, longitude } = this.automation;
    return !!event_type && latitude !== undefined && longitude !== undefined;
  }

  protected grab() {
    const text = (key: string) => this.translate.instant(key) as string;
    void this.alerts.showConfirm(
      text('CreateHomePage.grabLocation'),
      text('CreateWeatherAutomation.currentLocation'),
      text('common.cancel'),
      text('common.okay'),
      () => undefined,
      async () => {
        this.isWaiting = true;
        try {
          const { latitude, longitude } = await currentPosition(7500);
          Object.assign(this.automation, { latitude, longitude });
          this.isPlaced = true;
        } catch (failure) {
          void this.alerts.showAlert(...whyNoPlace(failure as PositionFailure, text));
        } finally {
          this.isWaiting = false;
        }
      },
    );
  }

  protected next() {
    const { my_sboards: rooms, scenes, all_geolocations: geolocations } = this.state;
    const { automation: newWeatherAutomation, remotes } = this;
    void this.navigation.push('ConfigWeatherAutomationPage', {
      geolocations,
      rooms,
      scenes,
      newWeatherAutomation,
      remotes,
    });
  }

  protected save() {
    const { event_type, offset, latitude, longitude, _id } = this.automation;
    const change = { event_type, offset, latitude, longitude };
    this.data.updateWeatherAutomation({ ...change, _id, home_id: this.local.getCurrentHome() }, () => {
      Object.assign(this.state.weatherAutomation!, change);
      void this.navigation.pop();
    });
  }
}
