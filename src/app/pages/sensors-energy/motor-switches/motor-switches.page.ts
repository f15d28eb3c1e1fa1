import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { OnInit } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { flash, refresh, settingsOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { switchAction } from '../../../model/command-road';
import { isReachable } from '../../../model/device';
import type { UserDevice } from '../../../model/device';
import { dayEnergy } from '../../../model/energy';
import type { DayEnergy } from '../../../model/energy';
import { factoryRecord } from '../../../model/home-devices';
import { MotorState, signalBars } from '../../../model/motor';
import { applySwitchReport, runningTime } from '../../../model/switch-channel';
import type { SwitchChannel } from '../../../model/switch-channel';
import { GSM_DEVICE_HEALTH, GSM_DEVICE_HEALTH_COLORS } from '../../../model/tables/appliances';
import { SwitchCommands } from '../../../services/commands/switch-commands.service';
import { DataService } from '../../../services/data/data.service';
import { onResume, readingOfToday } from '../../../services/data/reading';
import { LiveDevices } from '../../../services/links/live-devices.service';
import type { FollowedMessage } from '../../../services/links/live-devices.service';
import { MqttService } from '../../../services/links/mqtt.service';
import { LocalService } from '../../../services/local.service';
import { ToastService } from '../../../services/ui/toast.service';
import { EnergyTodayComponent } from '../../../shared/energy-today/energy-today.component';
import { NoSignalComponent } from '../../../shared/no-signal/no-signal.component';
import { TimeFormatterPipe } from '../../../shared/reading.pipes';

type Motor = Omit<UserDevice, 'switch_appliances'> & { switch_appliances?: SwitchChannel[] };

const REFRESH = 1500;

/** A controller of motors or pumps: how it is doing, and its outputs. */
@Component({
  selector: 'page-motor-switches',
  templateUrl: './motor-switches.page.html',
  styleUrl: './motor-switches.page.css',
  imports: [
    EnergyTodayComponent,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonSpinner,
    IonTitle,
    IonToolbar,
    NoSignalComponent,
    TimeFormatterPipe,
    TranslatePipe,
  ],
})
export default class MotorSwitchesPage implements OnInit, ViewWillEnter, ViewWillLeave {
  private readonly commands = inject(SwitchCommands);
  private readonly data = inject(DataService);
  private readonly devices = inject(LiveDevices);
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  protected readonly navigation = inject(NavigationService);

  readonly given = this.navigation.given<{ motorDetails: Motor }>();
  protected readonly device = this.given.motorDetails;
  /** As it was when the page opened: a command that finds no network must not change the screen under the finger. */
  protected readonly phone_online = this.local.getInternetStatus() === 'online';
  protected readonly state = new MotorState();
  protected readonly health = GSM_DEVICE_HEALTH;
  protected readonly runningTime = runningTime;
  protected readonly healthColors = GSM_DEVICE_HEALTH_COLORS;
  /** The device answers through the cloud. */
  protected on_available = false;
  protected readonly energy = readingOfToday<DayEnergy | null>((ok, err, options) => {
    const query = {
      device_id: [this.device.qd_id],
      timefrom: new Date().setHours(0, 0, 0, 0),
      timeto: Date.now(),
      interval: 'today',
      home_id: this.local.getCurrentHome(),
    };
    if (this.phone_online)
      void this.data.postGetEnergyData(query, (points) => ok(dayEnergy(points) ?? null), err, options);
  });
  protected refreshing = false;
  private inPage = false;
  private stopHearing?: () => void;

  constructor() {
    onResume((quietly) => this.energy.load(quietly));
    // What it said while the broker was gone is lost, and nobody else asks a motor.
    this.mqtt.connected
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.mqtt.unsafePublish(this.device.qd_id, { force: true }));
    addIcons({ flash, refresh, 'settings-outline': settingsOutline });
  }

  ngOnInit() {
    if (!this.phone_online) return;
    this.on_available = this.mqtt.whatsMyStatus(this.device.qd_id);
  }

  ionViewWillEnter() {
    this.stopHearing = this.devices.follow(this.device.qd_id, this.hear);
    this.inPage = true;
    if (this.phone_online) this.doRefresh();
  }

  ionViewWillLeave() {
    this.stopHearing?.();
    this.inPage = false;
  }

  protected get outputs() {
    const channels = this.device.switch_appliances ?? [];
    return channels.filter(({ name, switch_type }) => name && switch_type === 'dual');
  }

  protected get bars() {
    return signalBars(this.state.strength);
  }

  /** `isAsked` by the user, who is answered; the device is then asked even if it was heard from just now. */
  protected doRefresh(isAsked = false) {
    this.mqtt.unsafePublish(this.device.qd_id, { force: isAsked });
    this.refreshing = true;
    setTimeout(() => (this.refreshing = false), REFRESH);
    if (isAsked) void this.toasts.bottomToast_Short(this.translate.instant('common.refreshing'));
  }

  protected goToStats(output: SwitchChannel) {
    const { qd_id } = this.device;
    const devicesInfo = { [qd_id]: this.info };
    void this.navigation.push('SwitchStatsPage', { switch: output, devicesInfo });
  }

  protected goToChartDetails() {
    void this.navigation.open('PowerStatsPage', { devices: [this.device.qd_id], scope: 'room' });
  }

  protected trigger(output: SwitchChannel, isOn: boolean) {
    void this.commands.send(output, switchAction(output, isOn), this.info, {
      findAgain: () => this.doRefresh(true),
      isShown: () => this.inPage,
    });
  }

  private get info() {
    return factoryRecord(this.device);
  }

  private readonly hear = ({ status, news }: FollowedMessage) => {
    if (status !== undefined) this.on_available = isReachable(status);
    this.state.hear(news);
    if (news.switch) applySwitchReport(this.device.switch_appliances ?? [], news.switch);
  };
}
