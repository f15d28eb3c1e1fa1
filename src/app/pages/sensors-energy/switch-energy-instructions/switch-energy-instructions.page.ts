import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { barChart, personCircle, settingsOutline } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { ToastService } from '../../../services/ui/toast.service';
import { Switching } from '../../../shared/switching';

const CHANGE = 'is_energy_estimated';

/** Tells how estimated energy comes about, and turns it on or off for the user. */
@Component({
  selector: 'switch-energy-instructions',
  templateUrl: './switch-energy-instructions.page.html',
  styleUrls: ['../shared/explanation.css', './switch-energy-instructions.page.css'],
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToggle,
    IonToolbar,
    TranslatePipe,
  ],
})
export default class SwitchEnergyInstructionsPage {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly switching = inject(Switching);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  readonly screen = thisScreen();

  protected enable_estimate_enrgy = this.local.getIsEnergyEstimated();

  constructor() {
    addIcons({ 'bar-chart': barChart, 'person-circle': personCircle, 'settings-outline': settingsOutline });
    this.switching.follow(CHANGE, this.show);
  }

  private readonly show = (isOn: boolean) => (this.enable_estimate_enrgy = isOn);

  protected saveEnergyConsumptionType(is_energy_estimated: boolean) {
    return this.switching.turn(CHANGE, is_energy_estimated, this.show, async () => {
      const answer = await this.data.ask.putEditProfile({ is_energy_estimated });
      if (answer !== undefined) this.local.setIsEnergyEstimated(is_energy_estimated);
      else void this.toasts.bottomToast_Short(this.translate.instant('common.someErrorOccurred'));
      return answer;
    });
  }
}
