import { Component, Input, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { barChart } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import { withChanges } from '../../../model/changes';
import type { SwitchAppliance } from '../../../model/device';
import type { SwitchEnergyDetails } from '../../../model/energy';
import { answerOf } from '../../../services/data/call-table';
import { reading } from '../../../services/data/reading';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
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
    IonSelect,
    IonSelectOption,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class SwitchEnergyDetailsPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  readonly screen = thisScreen();
  protected readonly saving = new Sending();

  @Input({ required: true }) switch_id!: string;
  @Input({ required: true }) switch!: Pick<SwitchAppliance, 'name'>;
  @Input() room_id?: string;

  protected readonly details = reading<SwitchEnergyDetails>((ok, err) =>
    this.data.getSwitchEnergyDetails(
      this.switch_id,
      ({ switch_energy_details: kept }) => {
        // Of a switch that nobody has described there may be none, or null.
        const { energy_rating, year_of_manufacturing } = kept ?? {};
        this.read = {
          ...kept,
          energy_rating: energy_rating || null,
          year_of_manufacturing: year_of_manufacturing || null,
        };
        ok({ ...this.read });
      },
      err,
    ),
  );
  /** As it was when the form was filled. */
  private read: SwitchEnergyDetails = {};
  protected show_more = false;

  constructor() {
    addIcons({ 'bar-chart': barChart });
  }

  protected updateSwitchEnergyDetails(details: SwitchEnergyDetails) {
    return this.saving.run(async () => {
      if (!(Number(details.wattage) > 0)) {
        details.wattage = 0;
        const question = {
          title: 'switchEnergyDetailsPage.invalidWattage',
          message: 'switchEnergyDetailsPage.invalidWattageMsg',
          ok: 'switchEnergyDetailsPage.submit',
        } as const;
        if (!(await this.alerts.confirm(question))) return;
      }
      if (await this.save(details)) await this.screen.close();
      else
        await this.alerts.tell(
          'switchEnergyDetailsPage.switchEnergyError',
          'switchEnergyDetailsPage.switchEnergyErrorMsg',
        );
    });
  }

  private async save(details: SwitchEnergyDetails): Promise<boolean> {
    const now = await answerOf<{ switch_energy_details?: SwitchEnergyDetails }>((ok, err) =>
      this.data.getSwitchEnergyDetails(this.switch_id, ok, err, { silent: true }),
    );
    if (!now) return false;
    const stored = now.switch_energy_details ?? {};
    // Who leaves the wattage empty sends 0; what else was never filled in has no field.
    const read = { ...this.read, wattage: this.read.wattage ?? 0 };
    const { wattage, energy_rating, year_of_manufacturing, model, brand, type_of_load } = withChanges(
      stored,
      read,
      { ...stored, ...details },
    );
    const reply = await this.data.ask.postSwitchEnergyDetails(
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
      { silent: true },
    );
    return reply !== undefined;
  }
}
