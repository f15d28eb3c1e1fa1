import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmarkCircle, closeCircle, refresh, wifi as wifiIcon } from 'ionicons/icons';
import type { SetupSteps } from '../../../core/setups.service';
import { thisScreen } from '../../../core/this-screen';
import type { JoinedNetwork } from '../../../model/device-setup';
import { currentPosition } from '../../../native/geolocation';
import { permissions } from '../../../native/permissions';
import { Platform } from '../../../native/platform';
import { wifi } from '../../../native/wifi';
import { EventsService } from '../../../services/events.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { SendsDirective, Sending } from '../../../shared/sending/sending';
import { ShowPasswordComponent } from '../../../shared/show-password.component';
import { StepHeaderComponent } from '../../../shared/step-header/step-header.component';
import { WifiPasswords } from '../wifi-passwords.service';

/** How the names of 5 GHz networks end. */
const FAST = /5g$|5 ?ghz$/i;
const LOCATION = 'android.permission.ACCESS_FINE_LOCATION';

/** Settles which Wi-Fi a device of the partner cloud joins: the phone's own, with the password that the user gives. */
@Component({
  selector: 'app-flash-mode-one',
  templateUrl: './flash-mode-one.page.html',
  styleUrls: ['../../../shared/setup-screens.css', './flash-mode-one.page.css'],
  imports: [
    FormsModule,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    IonInput,
    IonSpinner,
    IonToolbar,
    SendsDirective,
    ShowPasswordComponent,
    StepHeaderComponent,
    TranslatePipe,
  ],
})
export default class FlashModeOnePage implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly events = inject(EventsService);
  private readonly passwords = inject(WifiPasswords);
  private readonly platform = inject(Platform);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('FlashModeOnePage');
  readonly screen = thisScreen();

  @Input({ required: true }) home_id!: string;
  @Input() step_no?: number;
  @Input({ required: true }) PROCESS_MODALS!: SetupSteps;

  protected readonly wifi_details: JoinedNetwork = { SSID: '', BSSID: '', password: '' };
  protected networks_loading = true;
  protected no_network = false;
  protected showsPassword = false;
  protected readonly leadingOn = new Sending();

  constructor() {
    addIcons({ checkmarkCircle, closeCircle, refresh, wifi: wifiIcon });
  }

  ngOnInit() {
    this.screen.endsWith(this.events.subscribe('__nchanged', this.readAgain));
    this.screen.endsWith(this.events.subscribe('__resumed', this.readAgain));
    void this.read();
  }

  /** What the network does later must not disturb the pairing. Each answer about the place brings the app back, too. */
  private readonly readAgain = () => this.screen.isShown && this.read(this.wifi_details.SSID, false);

  /** Takes over the phone's network. One that differs from the `previous` may be of the wrong kind. */
  protected async read(previous = '', asks = true): Promise<void> {
    try {
      if (asks) await this.askForLocation();
      const { ssid, bssid } = await wifi.current();
      Object.assign(this.wifi_details, { SSID: ssid, BSSID: bssid });
      this.no_network = false;
      if (previous && previous !== ssid) void this.isSlowWifi();
      // In the same network as before, what the user has typed meanwhile stays.
      if (previous === ssid) return;
      const known = (await this.passwords.load()).get(ssid);
      if (known && ssid === this.wifi_details.SSID) this.wifi_details.password = known;
    } catch (error) {
      if ((error as Error).message === 'WIFI_NOT_ENABLED') this.no_network = true;
      else console.warn('The network is not known', error);
    } finally {
      this.networks_loading = false;
    }
  }

  /** Phones tell the name of their network only to those who may know where they are. */
  private async askForLocation(): Promise<void> {
    if (this.platform.isIos) return void (await currentPosition(7500).catch(() => undefined));
    if (!this.platform.isAndroid) return;
    const request = () => permissions.requestPermissions({ permissions: [LOCATION] }).catch(() => undefined);
    const granted = await permissions.checkPermission({ permission: LOCATION }).catch(() => undefined);
    if (granted?.hasPermission) return;
    if (granted) return void (await request());
    if (await this.alerts.confirm({ title: 'FlashModeOnePage.locationError', ok: 'common.okay' }))
      await request();
    else void this.toasts.bottomToast_Long(this.text('locationNeeded'));
  }

  /** The devices know only 2.4 GHz. Nothing but its name tells what a network is. */
  private async isSlowWifi(): Promise<boolean> {
    const name = this.wifi_details.SSID;
    if (!name) {
      void this.alerts.tell('FlashModeOnePage.noWiFiConnected', 'FlashModeOnePage.pleaseConnectToAWifi');
      return false;
    }
    if (!FAST.test(name)) return true;
    const answer = await this.alerts.answerTo({
      title: 'FlashModeOnePage.5gNetworkError',
      message: 'FlashModeOnePage.5gNetworkErrorDesc',
      cancel: 'FlashModeOnePage.notSure',
      ok: 'FlashModeOnePage.notA5g',
    });
    if (answer === 'cancel' && this.screen.isShown)
      wifi.openSettings({ lookingFor: name.replace(FAST, '').trim() }).catch(() => undefined);
    return false;
  }

  protected goNext = () => this.leadingOn.run(() => this.leadOn());

  private async leadOn(): Promise<void> {
    const { wifi_details: network } = this;
    const { SSID: name, password: typed } = network;
    const password = typed.trim();
    if (typed && !password)
      return void this.alerts.tell('FlashModeOnePage.emptyPass', 'FlashModeOnePage.emptyPassDesc');
    network.password = password;
    if (password) await this.passwords.remember(name, password);
    if (!(await this.isSlowWifi())) return;
    const isSure = await this.alerts.confirm({
      title: 'FlashModeOnePage.confirmPassword',
      message: 'FlashModeOnePage.confirmPasswordText',
      ok: 'FlashModeOnePage.confirmPasswordYes',
    });
    if (isSure && this.screen.isShown) await this.pair({ ...network });
  }

  private async pair(wifi_details: JoinedNetwork): Promise<void> {
    const { home_id, step_no } = this;
    void this.passwords.remember(wifi_details.SSID, wifi_details.password);
    await this.PROCESS_MODALS.open('FlashModeTwoPage', {
      home_id,
      step_no: step_no && step_no + 1,
      wifi_details,
      wifi_pass_raw: wifi_details.password,
    });
  }
}
