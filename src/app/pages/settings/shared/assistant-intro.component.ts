import { Component, Input, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { brandName } from '../../../model/build-settings';
import type { ScreenName } from '../../../screens';

const PHRASES = [
  'lightOn',
  'party',
  'turnAcOff',
  'changeChannel',
  'increaseVol',
  'changeChannelGemini',
  'changeChannelSports',
];

/** What can be said to a voice assistant, over its picture. More to do there goes inside. */
@Component({
  selector: 'assistant-intro',
  templateUrl: './assistant-intro.component.html',
  styleUrl: './assistant-intro.component.css',
  imports: [IonButton, IonButtons, IonContent, IonFooter, IonHeader, IonTitle, IonToolbar, TranslatePipe],
})
export class AssistantIntroComponent {
  private readonly navigation = inject(NavigationService);
  protected readonly screen = thisScreen();

  /** The screen's section of the texts. */
  @Input({ required: true }) section!: string;
  @Input({ required: true }) picture!: string;
  /** The screen that tells how to use the assistant. */
  @Input({ required: true }) instructions!: ScreenName;
  /** What the assistant controls is said before the phrases instead of after them. */
  @Input() startsWithIntro = false;

  protected readonly phrases = PHRASES;
  protected readonly partner = brandName();

  protected async goToHowToConfigure() {
    await this.screen.close();
    await this.navigation.push(this.instructions);
  }
}
