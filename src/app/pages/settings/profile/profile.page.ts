import { NgTemplateOutlet } from '@angular/common';
import { Component, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewDidEnter, ViewWillEnter } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import {
  calendarOutline,
  cartOutline,
  chatboxOutline,
  cloudDownloadOutline,
  compassOutline,
  cubeOutline,
  desktopOutline,
  hardwareChipOutline,
  helpCircleOutline,
  homeOutline,
  informationCircleOutline,
  languageOutline,
  linkOutline,
  logOutOutline,
  medkitOutline,
  micOutline,
  personOutline,
} from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { SignOut } from '../../../core/sign-in/sign-out.service';
import { build } from '../../../model/build-settings';
import { Consts } from '../../../model/consts';
import type { HomeRecord } from '../../../model/home';
import { getIsExploreAppDemoInside, getMiscThemeOption, getPageTheme } from '../../../model/theme';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { LocalService } from '../../../services/local.service';
import { PersistentStore } from '../../../services/store/persistent-store.service';
import { AlertService } from '../../../services/ui/alert.service';
import { goToDynamicLink, goToQevoBuyNow } from '../../../services/web-links';
import type { ScreenName } from '../../../screens';

interface Entry {
  screen: ScreenName;
  text: string;
  icon: string;
  /** By this key others let the entry flash. */
  highlight?: string;
  isHidden?: boolean;
}

const HOME_ENTRIES: Entry[] = [
  { screen: 'RegisterHomePage', text: 'home', icon: 'home-outline', highlight: 'homes' },
  { screen: 'DisplayRoomsPage', text: 'room', icon: 'cube-outline', highlight: 'rooms' },
  { screen: 'SboardListPage', text: 'device', icon: 'hardware-chip-outline', highlight: 'devices' },
  {
    screen: 'DisplayIrAppsPage',
    text: 'remote',
    icon: 'desktop-outline',
    highlight: 'remotes',
    isHidden: getMiscThemeOption('dont_show_tab4'),
  },
];
const SCHEDULES: Entry = { screen: 'SrListPage', text: 'schedulesRoutines', icon: 'calendar-outline' };
const SUPPORT_ENTRIES: Entry[] = [
  { screen: 'SupportMainPage', text: 'faq', icon: 'help-circle-outline', isHidden: !!Consts.disable_faq },
  { screen: 'ContactUsPage', text: 'support', icon: 'medkit-outline' },
  { screen: 'FeedbackPage', text: 'feedback', icon: 'chatbox-outline' },
];

const SETTINGS_TAB = 4;
const FLASH = 1200;

/** The Settings tab: all that is set up rather than used, and the way out of the account. */
@Component({
  selector: 'page-profile',
  templateUrl: './profile.page.html',
  styleUrl: './profile.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonSpinner,
    IonTitle,
    IonToolbar,
    NgTemplateOutlet,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class ProfilePage implements OnInit, ViewWillEnter, ViewDidEnter {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly local = inject(LocalService);
  private readonly screen = thisScreen();
  private readonly signOut = inject(SignOut);
  private readonly store = inject(PersistentStore);
  protected readonly leaving = new Sending();
  protected readonly navigation = inject(NavigationService);

  protected readonly hasTiles = getPageTheme('SETTINGS') === 2;
  protected readonly partner = build.partner ? build.partner_meta?.name : undefined;
  protected readonly links = build.partner ? [] : (Consts.cta_urls ?? []);
  protected readonly hasShop = !!Consts.qevo_buy_now_link;
  protected readonly goToShop = goToQevoBuyNow;
  protected readonly goToLink = goToDynamicLink;
  protected readonly groups = [
    { title: 'homeAndDevice', entries: this.shown([...HOME_ENTRIES, SCHEDULES]) },
    { title: 'support', entries: this.shown(SUPPORT_ENTRIES) },
  ].filter(({ entries }) => entries.length);
  protected readonly tiles = this.shown([...HOME_ENTRIES, ...SUPPORT_ENTRIES]);

  protected current_home: Partial<HomeRecord> = { _id: this.local.getCurrentHome() };
  /** The list of homes refills it. */
  private readonly home: HomeRecord[] = [];
  protected one_home_only = this.local.getHomesFromToken().length === 1;
  protected internet = this.local.getInternetStatus();
  protected retry_loading = false;
  protected offersDemo = false;
  protected highlight = '';
  readonly given = this.navigation.state<{ select: string }>();
  /** The list that the opener wants to see at once. */
  private select = this.given.select;

  constructor() {
    addIcons({
      'calendar-outline': calendarOutline,
      'cart-outline': cartOutline,
      'chatbox-outline': chatboxOutline,
      'cloud-download-outline': cloudDownloadOutline,
      'compass-outline': compassOutline,
      'cube-outline': cubeOutline,
      'desktop-outline': desktopOutline,
      'hardware-chip-outline': hardwareChipOutline,
      'help-circle-outline': helpCircleOutline,
      'home-outline': homeOutline,
      'information-circle-outline': informationCircleOutline,
      'language-outline': languageOutline,
      'link-outline': linkOutline,
      'log-out-outline': logOutOutline,
      'medkit-outline': medkitOutline,
      'mic-outline': micOutline,
      'person-outline': personOutline,
    });
  }

  // The tab stays alive behind the others, where a home is entered and from where an entry is pointed out.
  ngOnInit() {
    // On an iPhone each return to the app is told as that: what fails then is no news.
    this.screen.endsWith(this.events.subscribe('__entered_home', () => this.loadHome(true)));
    this.screen.endsWith(this.events.subscribe('change-tab', this.pointOut));
    this.loadHome();
  }

  ionViewWillEnter() {
    this.offersDemo = getIsExploreAppDemoInside() && !this.local.isDemoUser();
    this.internet = this.local.getInternetStatus();
    // Back from the list of homes, where this one may have got another name.
    if (this.home.length) this.takeHomes();
  }

  ionViewDidEnter() {
    const entry = HOME_ENTRIES.find(({ highlight }) => highlight === this.select);
    if (entry) this.open(entry.screen);
    this.select = undefined;
  }

  protected open(screen: ScreenName) {
    const { current_home, home } = this;
    const state =
      screen === 'RegisterHomePage'
        ? { home }
        : { home: current_home, homeName: current_home.display_name, for: 'sboards' };
    void this.navigation.push(screen, state);
  }

  protected async retry() {
    this.retry_loading = true;
    await this.data.ping();
    this.internet = this.local.getInternetStatus();
    this.retry_loading = false;
    if (this.internet === 'online' && !this.current_home.display_name) this.loadHome();
  }

  protected logout() {
    return this.leaving.run(async () => {
      const question = {
        title: 'ProfilePage.confirm',
        message: 'ProfilePage.confirmText',
        cancel: 'common.no',
        ok: 'common.yes',
      } as const;
      if (await this.alerts.confirm(question)) await this.signOut.signOut();
    });
  }

  protected exploreDemo() {
    return this.leaving.run(() => this.signOut.signOut({ next: { redirectToExploreAppDemo: true } }));
  }

  private shown(entries: Entry[]) {
    return entries.filter(({ isHidden }) => !isHidden);
  }

  private loadHome(silent = false) {
    const _id = this.local.getCurrentHome();
    if (this.current_home._id !== _id) this.current_home = { _id };
    void this.loadStoredHome();
    const quietly = { loader: false, silent };
    this.data.getUserHomeIdsOnly(
      (ids) => {
        this.one_home_only = ids.length === 1;
        this.data.getUserHomes((homes) => this.showHomes(homes), undefined, quietly);
      },
      undefined,
      quietly,
    );
  }

  private async loadStoredHome() {
    const stored = await this.store
      .getCacheData<HomeRecord>(this.store.CACHE_DICT.CURRENT_HOME)
      .catch(() => null);
    // The home that was left may still be the one that is stored.
    if (stored?._id === this.current_home._id && !this.current_home.display_name) this.current_home = stored!;
  }

  private showHomes(homes: HomeRecord[]) {
    this.home.splice(0, Infinity, ...homes);
    this.takeHomes();
  }

  private takeHomes() {
    this.one_home_only = this.home.length === 1;
    const current = this.home.find(({ _id }) => _id === this.local.getCurrentHome());
    if (!current) return;
    this.current_home = current;
    this.store
      .setCacheData(this.store.CACHE_DICT.CURRENT_HOME, current)
      .catch((error) => console.warn('The home was not kept', error));
  }

  private readonly pointOut = (tab: number, highlight = '') => {
    if (tab !== SETTINGS_TAB) return;
    this.highlight = highlight.split('_')[0];
    setTimeout(() => {
      this.highlight = '';
      if (highlight === 'devices_auto') this.open('SboardListPage');
    }, FLASH);
  };
}
