import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { build } from '../../../model/build-settings';
import { Consts } from '../../../model/consts';
import { Platform } from '../../../native/platform';
import { goToAnyUrl } from '../../../services/web-links';

/** How the account is linked with Alexa, and what to say to it then. */
@Component({
  selector: 'page-instructions-alexa',
  templateUrl: './instructions-alexa.page.html',
  styleUrl: '../shared/instructions.css',
  imports: [IonBackButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
})
export default class InstructionsAlexaPage {
  private readonly platform = inject(Platform);

  protected readonly skill = build.partner_meta?.app_name;
  protected readonly alexa_app_store = this.platform.isAndroid
    ? Consts.alexa_app_android
    : this.platform.isIos
      ? Consts.alexa_app_ios
      : undefined;
  protected readonly open = goToAnyUrl;
}
