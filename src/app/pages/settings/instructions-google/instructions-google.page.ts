import { Component, inject } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { build } from '../../../model/build-settings';
import { Consts } from '../../../model/consts';

/** How the account is linked with the Google Assistant, and what to say to it then. */
@Component({
  selector: 'page-instructions-google',
  templateUrl: './instructions-google.page.html',
  styleUrl: '../shared/instructions.css',
  imports: [IonBackButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
})
export default class InstructionsGooglePage {
  protected readonly skill = build.partner_meta?.app_name;
  /** The address is the build's own. */
  protected readonly video =
    Consts.google_homecontrol_video &&
    inject(DomSanitizer).bypassSecurityTrustResourceUrl(Consts.google_homecontrol_video);
}
