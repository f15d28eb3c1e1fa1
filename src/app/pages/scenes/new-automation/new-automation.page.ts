import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { bulb, location, sparkles, sunny, time } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { brandFlags } from '../../../model/build-settings';
import { getMiscThemeOption } from '../../../model/theme';
import { Platform } from '../../../native/platform';
import { GeoFenceService } from '../../../services/geo-fence.service';
import type { ScreenName, StateOf } from '../../../screens';

interface Entry {
  title: string;
  example: string;
  icon: string;
  screen: ScreenName;
  state?: StateOf<'CreateScenePage'>;
}

/** The kinds of automation that can be made, each leading to its first screen. */
@Component({
  selector: 'app-new-automation',
  templateUrl: './new-automation.page.html',
  styleUrl: './new-automation.page.css',
  imports: [
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export default class NewAutomationPage {
  private readonly fences = inject(GeoFenceService);
  private readonly navigation = inject(NavigationService);
  protected readonly entries: Entry[];

  constructor() {
    addIcons({ bulb, location, sparkles, sunny, time });
    const isHidden: Record<string, boolean> = {
      CreateWorkflowPage: getMiscThemeOption('dont_show_workflows'),
      CreateWeatherAutomationPage: !brandFlags().enable_weather,
      CreateGeoFencePage: !inject(Platform).isAndroid || !brandFlags().enable_geo,
    };
    const entries: Entry[] = [
      {
        title: 'sceneTitle',
        example: 'sceneExample',
        icon: 'sparkles',
        screen: 'CreateScenePage',
        state: { _for: 'Scene' },
      },
      {
        title: 'routineTitle',
        example: 'routineExample',
        icon: 'time',
        screen: 'CreateScenePage',
        state: { _for: 'Routine' },
      },
      {
        title: 'workflowTitle',
        example: 'workflowExample',
        icon: 'bulb',
        screen: 'CreateWorkflowPage',
      },
      {
        title: 'weatherAutomationTitle',
        example: 'weatherExample',
        icon: 'sunny',
        screen: 'CreateWeatherAutomationPage',
      },
      {
        title: 'geoTitle',
        example: 'geoExample',
        icon: 'location',
        screen: 'CreateGeoFencePage',
      },
    ];
    this.entries = entries.filter(({ screen }) => !isHidden[screen]);
  }

  /** A place can be made without the permission, too: others of the home may grant it. */
  protected async open({ screen, state }: Entry) {
    if (screen === 'CreateGeoFencePage') await this.fences.checkPermissions();
    await this.navigation.push(screen, state);
  }
}
