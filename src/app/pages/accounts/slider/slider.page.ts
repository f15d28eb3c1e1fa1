import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { arrowForward } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { build } from '../../../model/build-settings';

const PICTURES = ['Logo', '2', '3', '4', 'last'];

/** Introduces the app to a newcomer and ends at the sign-in screen. */
@Component({
  selector: 'page-slider',
  templateUrl: './slider.page.html',
  styleUrl: './slider.page.css',
  imports: [IonButton, IonContent, IonIcon, TranslatePipe],
})
export default class SliderPage {
  private readonly navigation = inject(NavigationService);

  protected readonly app_name = appName();
  protected readonly slides = PICTURES.map((name) => `assets/img/${name}.png`);
  protected currentIndex = 0;

  constructor() {
    addIcons({ 'arrow-forward': arrowForward });
  }

  protected settle({ scrollLeft, clientWidth }: HTMLElement) {
    const place = scrollLeft / clientWidth;
    if (Math.abs(place - Math.round(place)) < 0.01) this.currentIndex = Math.round(place);
  }

  protected async startApp(): Promise<void> {
    await this.navigation.navigateRoot('LoginPage');
    localStorage.setItem('hasSeenTutorial', 'true');
  }
}

function appName(): string {
  if (!build.partner) return 'QEVO';
  const name = build.partner_meta?.app_name;
  if (!name) throw new Error('APP NAME NOT MENTIONED, SEE ENV');
  return name;
}
