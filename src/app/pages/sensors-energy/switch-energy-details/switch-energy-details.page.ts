import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { barChart } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import type { SwitchAppliance } from '../../../model/device';
import type { SwitchEnergyDetails } from '../../../model/energy';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';

/** Where users describe what hangs on a switch, so that its energy can be estimated. */
@Component({
  selector: 'switch-energy-details',
  templateUrl: './switch-energy-details.page.html',
  styleUrls: ['../shared/explanation.css', './switch-energy-details.page.css'],
  imports: [
    FormsModule,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonInput,
    IonItem,
    IonList,
    IonListHeader,
    IonSelect,
    IonSelectOption,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class SwitchEnergyDetailsPage implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly translate = inject(TranslateService);
  protected readonly navigation = inject(NavigationService);

  @Input({ required: true }) switch_id!: string;
  @Input({ required: true }) switch!: Pick<SwitchAppliance, 'name'>;
  @Input() room_id?: string;

  protected details: SwitchEnergyDetails = {};
  protected show_more = false;

  constructor() {
    addIcons({ 'bar-chart': barChart });
  }

  ngOnInit() {
    this.data.getSwitchEnergyDetails(this.switch_id, ({ switch_energy_details: kept = {} }) => {
      const { energy_rating, year_of_manufacturing } = kept;
      this.details = {
        ...kept,
        energy_rating: energy_rating || null,
        year_of_manufacturing: year_of_manufacturing || null,
      };
    });
  }

  protected updateSwitchEnergyDetails() {
    if (Number(this.details.wattage) > 0) return this.save();
    this.details.wattage = 0;
    void this.alerts.showConfirm(
      this.text('invalidWattage'),
      this.text('invalidWattageMsg'),
      'Cancel',
      'Submit',
      () => undefined,
      () => this.save(),
    );
  }

  private save() {
    const { wattage, energy_rating, year_of_manufacturing, model, brand, type_of_load } = this.details;
    this.data.postSwitchEnergyDetails(
      {
        wattage,
        switch_id: this.switch_id,
        energy_rating: energy_rating || undefined,
        year_of_manufacturing: year_of_manufacturing || undefined,
        model: model ?? '',
        brand: brand ?? '',
        type_of_load: type_of_load ?? '',
        room_id: this.room_id,
        home_id: this.local.getCurrentHome(),
      },
      () => void this.navigation.close(),
      () => void this.alerts.showAlert(this.text('switchEnergyError'), this.text('switchEnergyErrorMsg')),
      { silent: true },
    );
  }

  private text = (key: string): string => this.translate.instant(`switchEnergyDetailsPage.${key}`);
}
