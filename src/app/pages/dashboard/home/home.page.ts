import { NgTemplateOutlet, TitleCasePipe } from '@angular/common';
import { Component, inject } from '@angular/core';
import type { OnDestroy } from '@angular/core';
import {
  IonButton,
  IonButtons,
  IonContent,
  IonHeader,
  IonIcon,
  IonSpinner,
  IonTitle,
  IonToolbar,
} from '@ionic/angular';
import type { ViewDidLeave, ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add, caretDown, cloudOffline, ellipse } from 'ionicons/icons';
import { HomeSession } from '../../../core/home-session.service';
import { NavigationService } from '../../../core/navigation.service';
import { build } from '../../../model/build-settings';
import { countSwitches } from '../../../model/home-devices';
import type { HomeRecord } from '../../../model/home';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { goToQevoBuyNow } from '../../../services/web-links';

/** The first tab: how the home is doing. */
@Component({
  selector: 'page-home',
  templateUrl: './home.page.html',
  styleUrl: './home.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonSpinner,
    IonTitle,
    IonToolbar,
    NgTemplateOutlet,
    TitleCasePipe,
    TranslatePipe,
  ],
})
export class HomePage implements ViewWillEnter, ViewWillLeave, ViewDidLeave, OnDestroy {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly local = inject(LocalService);
  private readonly translate = inject(TranslateService);
  protected readonly devices = inject(LiveDevices);
  protected readonly navigation = inject(NavigationService);
  protected readonly session = inject(HomeSession);

  protected readonly no_of_homes = this.local.getHomesFromToken().length;
  protected readonly username_first = this.local.getUser().name?.split(' ')[0] ?? '';
  protected readonly buy_now = !!build.DConsts.qevo_buy_now_link;
  protected readonly goToQevoBuyNow = goToQevoBuyNow;
  /** As it was on entering: a command that finds no network must not take the screen from under the finger. */
  protected qevo_internet = this.local.getInternetStatus();
  protected welcome_bg = '';
  /** Behind another screen the page draws nothing: every report of a device would cost it. */
  protected isShown = false;
  protected retry_loading = false;
  private home_list: HomeRecord[] = [];

  constructor() {
    addIcons({ add, 'caret-down': caretDown, 'cloud-offline': cloudOffline, ellipse });
  }

  ionViewWillEnter() {
    this.isShown = true;
    this.welcome_bg = `bg-${timeOfDay(new Date().getHours())}`;
    this.qevo_internet = this.local.getInternetStatus();
    this.events.subscribe('qevo_internet', this.comeBack);
    this.session.refresh();
  }

  ionViewWillLeave() {
    this.events.unsubscribe('qevo_internet', this.comeBack);
  }

  ionViewDidLeave() {
    this.isShown = false;
  }

  /** A home switch drops the tabs without leaving them. */
  ngOnDestroy() {
    this.ionViewWillLeave();
  }

  protected get state(): 'hidden' | 'offline' | 'loading' | 'failed' | 'empty' | 'dashboard' {
    if (!this.isShown) return 'hidden';
    if (this.qevo_internet === 'offline') return 'offline';
    if (this.devices.my_devices_response) return this.devices.all_sboards.length ? 'dashboard' : 'empty';
    return this.session.devices_failed ? 'failed' : 'loading';
  }

  protected get isRetrying() {
    return this.retry_loading || this.session.devices_loading;
  }

  protected get unreachableSwitches() {
    return countSwitches(this.devices.unreachable);
  }

  protected async retry() {
    this.retry_loading = true;
    this.qevo_internet = await this.data.ping();
    this.retry_loading = false;
    this.session.refresh();
  }

  protected async enterHome() {
    const text = (key: string) => this.translate.instant(key);
    const current = this.local.getCurrentHome();
    const homes = (await this.getHomes()).map(({ _id, display_name }) => ({
      label: display_name,
      value: _id,
    }));
    if (!homes.length) return;
    const home = await this.alerts.showChoice(
      text('HomePage.selectHome'),
      homes,
      current,
      text('common.cancel'),
      text('HomePage.enterHome'),
    );
    if (home && home !== current) await this.session.enter(home);
  }

  protected async addSwitchBoard() {
    const { rooms = [], other_devices = [] } = this.devices.my_devices_response ?? {};
    const result = await this.navigation.open('DeviceCatalogPage', {
      homeId: this.local.getCurrentHome(),
      roomData: other_devices.length ? [...rooms, { devices: other_devices }] : rooms,
      goToConfig: [false],
      PROCESS_MODALS: [],
    });
    if (result === 'REFRESH') this.session.refresh();
  }

  private readonly comeBack = (status: string) => {
    if (status === 'online') this.qevo_internet = 'online';
  };

  /** The list that is held answers at once and is renewed for the next time. */
  private getHomes(): Promise<HomeRecord[]> {
    return new Promise((answer) => {
      const isKnown = this.home_list.length > 0;
      if (isKnown) answer(this.home_list);
      this.data.getUserHomes(
        (homes) => answer((this.home_list = homes)),
        () => answer([]),
        { loader: !isKnown },
      );
    });
  }
}

function timeOfDay(hour: number) {
  if (hour < 4 || hour >= 20) return 'night';
  if (hour < 12) return 'morning';
  return hour < 17 ? 'afternoon' : 'evening';
}
