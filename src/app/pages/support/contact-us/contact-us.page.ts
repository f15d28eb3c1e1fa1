import { Component, inject } from '@angular/core';
import {
  IonBackButton,
  IonButtons,
  IonContent,
  IonHeader,
  IonItem,
  IonLabel,
  IonList,
  IonTitle,
  IonToolbar,
} from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';

/** The ways to get something mended: by the support staff, or by the user. */
@Component({
  selector: 'page-contact-us',
  templateUrl: './contact-us.page.html',
  imports: [
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class ContactUsPage {
  protected readonly navigation = inject(NavigationService);
  /** The home that the device updates are about. */
  protected readonly opened = this.navigation.state<{ home: unknown; homeName: string; for: string }>();
}
