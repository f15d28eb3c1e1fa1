import { Component, inject } from '@angular/core';
import {
  IonButton,
  IonContent,
  IonHeader,
  IonIcon,
  IonItem,
  IonLabel,
  IonList,
  IonTitle,
  IonToolbar,
} from '@ionic/angular';
import type { ViewDidEnter, ViewWillEnter } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import {
  calendarOutline,
  cubeOutline,
  desktopOutline,
  hardwareChipOutline,
  homeOutline,
  informationCircleOutline,
  keyOutline,
  languageOutline,
  logOutOutline,
  personOutline,
  settingsOutline,
  shieldCheckmarkOutline,
} from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { SignOut } from '../../../core/sign-in/sign-out.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';

const ENTRIES = [
  { screen: 'DisplayProfilePage', text: 'profile', icon: 'person-outline' },
  { screen: 'ProfileSettingsPage', text: 'profileSettings', icon: 'settings-outline' },
  { screen: 'ChangePasswordPage', text: 'password', icon: 'key-outline' },
  { screen: 'SecurityLogPage', text: 'securityLog', icon: 'shield-checkmark-outline' },
  { screen: 'RegisterHomePage', text: 'home', icon: 'home-outline' },
  { screen: 'DisplayRoomsPage', text: 'room', icon: 'cube-outline' },
  { screen: 'SboardListPage', text: 'device', icon: 'hardware-chip-outline' },
  { screen: 'DisplayIrAppsPage', text: 'remote', icon: 'desktop-outline' },
  { screen: 'SrListPage', text: 'schedulesRoutines', icon: 'calendar-outline' },
  { screen: 'LanguagesPage', text: 'languages', icon: 'language-outline' },
  { screen: 'AboutPage', text: 'about', icon: 'information-circle-outline' },
];

/** The Settings tab: who is signed in, what can be set up, and the way out. */
@Component({
  selector: 'page-profile',
  templateUrl: './profile.page.html',
  styleUrl: './profile.page.css',
  imports: [
    IonButton,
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
export class ProfilePage implements ViewWillEnter, ViewDidEnter {
  private readonly alerts = inject(AlertService);
  private readonly local = inject(LocalService);
  private readonly signOut = inject(SignOut);
  private readonly translate = inject(TranslateService);
  protected readonly navigation = inject(NavigationService);

  protected readonly entries = ENTRIES.filter(({ screen }) => this.navigation.has(screen));
  protected user = this.local.getUser();
  /** The list that the opener wants to see at once. */
  private select = this.navigation.state<{ select: string }>().select;

  constructor() {
    addIcons({
      'calendar-outline': calendarOutline,
      'cube-outline': cubeOutline,
      'desktop-outline': desktopOutline,
      'hardware-chip-outline': hardwareChipOutline,
      'home-outline': homeOutline,
      'information-circle-outline': informationCircleOutline,
      'key-outline': keyOutline,
      'language-outline': languageOutline,
      'log-out-outline': logOutOutline,
      'person-outline': personOutline,
      'settings-outline': settingsOutline,
      'shield-checkmark-outline': shieldCheckmarkOutline,
    });
  }

  ionViewWillEnter() {
    this.user = this.local.getUser();
  }

  ionViewDidEnter() {
    if (this.select === 'homes') void this.navigation.push('RegisterHomePage');
    if (this.select === 'devices') void this.navigation.push('SboardListPage');
    if (this.select === 'remotes') void this.navigation.push('DisplayIrAppsPage');
    this.select = undefined;
  }

  protected logout() {
    const text = (key: string) => this.translate.instant(key);
    void this.alerts.showConfirm(
      text('ProfilePage.confirm'),
      text('ProfilePage.confirmText'),
      text('common.no'),
      text('common.yes'),
      () => undefined,
      () => this.signOut.signOut(),
    );
  }
}
