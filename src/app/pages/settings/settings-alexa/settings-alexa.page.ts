import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { AssistantIntroComponent } from '../shared/assistant-intro.component';

/** What Alexa can be asked for, and the way to make it known to the devices. */
@Component({
  selector: 'page-settings-alexa',
  template: `
    <assistant-intro
      section="SettingsAlexaPage"
      picture="assets/img/alexa-bg.jpg"
      instructions="InstructionsAlexaPage"
    >
      <ion-button expand="block" fill="outline" (click)="goToConfigureAlexa()">
        {{ 'ConfigureAlexaPage.title' | translate }}
      </ion-button>
    </assistant-intro>
  `,
  styles: 'ion-button { margin: 8px 16px 0 }',
  imports: [AssistantIntroComponent, IonButton, TranslatePipe],
})
export default class SettingsAlexaPage {
  private readonly navigation = inject(NavigationService);
  readonly screen = thisScreen();

  protected async goToConfigureAlexa() {
    await this.screen.close();
    await this.navigation.push('ConfigureAlexaPage');
  }
}
