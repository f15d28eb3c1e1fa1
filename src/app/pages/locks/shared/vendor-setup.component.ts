import { Component, Input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmarkCircle } from 'ionicons/icons';
import { macIDToDeviceId } from '../../../model/ids';
import { StepHeaderComponent } from '../../../shared/step-header/step-header.component';
import type { VendorDevice, VendorSetup } from './vendor-setup';

/** The steps that locks and gateways have in common. Those of one kind are put inside. */
@Component({
  selector: 'vendor-setup',
  templateUrl: './vendor-setup.component.html',
  styleUrls: ['../../../shared/setup-screens.css', './vendor-setup.component.css'],
  imports: [
    FormsModule,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    IonInput,
    IonSpinner,
    IonToolbar,
    StepHeaderComponent,
    TranslatePipe,
  ],
})
export class VendorSetupComponent {
  @Input({ required: true }) setup!: VendorSetup<VendorDevice>;

  protected readonly idOf = ({ address }: VendorDevice) => macIDToDeviceId(address);

  constructor() {
    addIcons({ checkmarkCircle });
  }
}
