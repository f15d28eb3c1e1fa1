import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { copyOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { switchAction } from '../../../model/command-road';
import { curtain_iocn_list } from '../../../model/tables/appliances';
import { CURTAINS } from '../../../model/tables/device-types';
import { withChanges } from '../../../model/changes';
import { curtainName, curtainStem } from '../../../model/curtains';
import { listDevices } from '../../../model/home-devices';
import { serverId } from '../../../model/ids';
import { isDrivenByRemote } from '../../../model/switch-channel';
import { getRelativeTimeFromNow } from '../../../model/switch-timer';
import type { TimedSwitch } from '../../../model/switch-timer';
import { Platform } from '../../../native/platform';
import { AnalyticsService } from '../../../services/analytics.service';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { SiriShortcutsService } from '../../../services/siri-shortcuts.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ClipboardService } from '../../../services/ui/clipboard.service';
import { ToastService } from '../../../services/ui/toast.service';
import { SendsDirective, Sending } from '../../../shared/sending/sending';
import { AutoOff } from './auto-off';
import type { SwitchStatsState } from './opened-switch';

/** The settings of one switch: what it is called, what hangs on it, and when it switches by itself. */
@Component({
  selector: 'page-switch-stats',
  templateUrl: './switch-stats.page.html',
  styleUrl: './switch-stats.page.css',
  imports: [
    FormsModule,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonInput,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonSelect,
    IonSelectOption,
    IonSpinner,
    IonTitle,
    IonToolbar,
    SendsDirective,
    TranslatePipe,
  ],
  providers: [AutoOff],
})
export default class SwitchStatsPage implements ViewWillEnter, ViewWillLeave {
  private readonly alerts = inject(AlertService);
  private readonly analytics = inject(AnalyticsService);
  private readonly backend = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly siri = inject(SiriShortcutsService);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('SwitchStatsPage');
  protected readonly autoOff = inject(AutoOff);
  protected readonly clipboard = inject(ClipboardService);
  protected readonly navigation = inject(NavigationService);
  readonly screen = thisScreen();

  readonly given = this.navigation.given<SwitchStatsState>();
  protected readonly item = this.given.switch;
  private readonly device = this.given.devicesInfo[this.item.device_id];
  private readonly id = serverId(this.item._id ?? '');
  protected readonly device_name = this.device?.device_name;
  protected readonly isCurtain =
    !!CURTAINS[this.item.device_Type?.identifier ?? ''] || this.item.switch_type === 'curtain';
  protected readonly hasTimer = this.item.switch_type === 'regulator' || this.item.switch_type === 'toggle';
  protected readonly is_ios = inject(Platform).isIos;
  protected readonly curtains = curtain_iocn_list;

  protected name = this.item.name ?? '';
  protected appliance_type = this.item.appliance_type;
  private read = { name: this.name, appliance_type: this.appliance_type };
  protected icon_type = curtainName(this.item.icon_type);
  protected readonly updating = new Sending();

  constructor() {
    addIcons({ 'copy-outline': copyOutline });
  }

  ionViewWillEnter() {
    // Another tab may have saved the same settings since.
    this.renew(this.read);
    this.autoOff.start(this.item, this.id, !!this.device?.device_config?.['AOS']);
  }

  ionViewWillLeave() {
    this.autoOff.stop();
  }

  /** Names are kept to what voice assistants understand. */
  protected dropKey(event: Event) {
    const { data, inputType } = event as InputEvent;
    if (inputType === 'insertText' && data?.length === 1 && !/[a-z ]/i.test(data)) event.preventDefault();
  }

  protected update = () => this.updating.run(() => this.updateSwitch());

  private async updateSwitch(): Promise<void> {
    const { item, name, appliance_type } = this;
    if (!name) {
      return this.alerts.tell(
        { text: 'Please fill all fields' },
        { text: 'Cannot configure unless all the fields are filled' },
      );
    }
    const id = item.switch_type === 'curtain' ? item.switch_appliance_id : this.id;
    const { sboard_id } = item;
    const home = await this.backend.ask.getSwitches(this.local.getCurrentHome()!, 'room,swappliance');
    if (!home) return;
    const channels = listDevices(home).flatMap(({ switch_appliances = [] }) => switch_appliances);
    const now = channels.find(({ _id }) => _id === id) ?? {};
    const change = withChanges(now, this.read, { name, appliance_type });
    const order = { id, sboard_id, ...change, is_configured: true, active_wattage: '' };
    if ((await this.backend.ask.postEditSwitch(order)) === undefined) return;
    Object.assign(item, change, {
      is_configured: true,
      show_remote: isDrivenByRemote(change.appliance_type),
    });
    this.renew({ name, appliance_type });
    void this.toasts.bottomToast_Short('Switch edited');
  }

  /** Shows the switch as it is now, but for what was changed here since the fields were as `before`. */
  private renew(before: typeof this.read) {
    const { name, appliance_type, item } = this;
    this.read = { name: item.name ?? '', appliance_type: item.appliance_type };
    Object.assign(this, withChanges(this.read, before, { name, appliance_type }));
  }

  protected async openTypeList() {
    const { appliance_type: app_type, item } = this;
    const type = await this.navigation.open('SelectApplianceTypePage', {
      app_type,
      switch_type: item.switch_type,
    });
    if (typeof type === 'string' && type) this.appliance_type = type;
  }

  protected async changeCurtainIcon(icon_type: string): Promise<void> {
    const before = this.icon_type;
    this.icon_type = icon_type;
    if ((await this.backend.ask.postEditSwitchBoard({ icon_type, id: this.item.UDid })) === undefined) {
      this.icon_type = before;
      return;
    }
    this.item.icon_type = curtainStem(icon_type);
    void this.toasts.bottomToast_Short('Device Icon updated');
  }

  // The timer that switches once

  protected async createTimer() {
    const { _id: _, device_id: qd_id, UDid, name = '', switch_no = 0 } = this.item;
    const switchData: TimedSwitch = {
      switch_appliance: { _id: this.id, name, switch_no, UDid: { _id: UDid, qd_id } },
      home: this.local.getCurrentHome()!,
    };
    const started = await this.navigation.open('CreateSwitchTimerPage', { switchData });
    if (!started) return;
    const { switch_timer_status, switch_timer_at } = started.switch_appliance;
    Object.assign(this.item, { switch_timer_status, switch_timer_at });
  }

  protected async cancelTimer(): Promise<void> {
    const order = { switch_timer_status: false, switch_app_id: this.id, ud_id: this.item.UDid };
    if ((await this.backend.ask.postCreateCancelTimer(order))?.status !== 1) return;
    this.item.switch_timer_status = false;
    void this.toasts.bottomToast_Short(this.text('timerCanceled'));
  }

  /** Empty when none runs. Another phone or the clock can end it while this screen is open. */
  protected get cancelTimerText(): string {
    const { switch_timer_status, switch_timer_at = '' } = this.item;
    if (!switch_timer_status || !(new Date(switch_timer_at).getTime() > Date.now())) return '';
    return `Cancel Timer(${getRelativeTimeFromNow(switch_timer_at) || 'less than a minute'} left)`;
  }

  // What it leads to

  protected goToPowerConsumption() {
    void this.navigation.open('PowerStatsPage', { devices: [this.item.device_id], scope: 'device' });
  }

  protected goToSchedules() {
    const { gateway_qd_id, gateway_UDid } = this.device ?? {};
    if (!this.isCurtain && gateway_qd_id && gateway_UDid)
      Object.assign(this.item, { gateway_qd_id, gateway_UDid });
    void this.navigation.open('DisplaySchedulePage', { switch: this.item, type: this.type });
  }

  protected goToHistory() {
    void this.navigation.open('SwitchHistoryPage', { switch: this.item, type: this.type });
  }

  protected async addToSiri(): Promise<void> {
    const answer = await this.alerts.answerTo({
      title: { text: 'Select Action' },
      ok: { text: 'Turn On' },
      cancel: { text: 'Turn Off' },
    });
    if (answer === 'okay' || answer === 'cancel') this.addToSiriInner(answer === 'okay');
  }

  private addToSiriInner(isOn: boolean) {
    const { _id = '', switch_no = 0 } = this.item;
    const { room_name } = this.given;
    const what = `${isOn ? 'On' : 'Off'} ${this.name}${room_name ? ` in ${room_name}` : ''}`;
    this.siri.presentSiriShortcut({
      persistentIdentifier: `${_id}_${isOn ? 'on' : 'off'}`,
      title: `Turn ${what}`,
      suggestedInvocationPhrase: `Turn ${what}`,
      userInfo: {
        type: 'switchAction',
        payload: switchAction({ ...this.item, _id, switch_no }, isOn),
        successTxt: `Turned ${what}`,
      },
    });
    this.analytics.trackEvent('siri shortcuts', 'add', 'switch');
  }

  protected addToNFC() {
    const { room_id } = this.given;
    const inputs = { mode: 'switch' as const, switch_id: this.id, room_id, writeFlag: true };
    void this.navigation.open('NFCScreenPage', inputs);
  }

  protected openEstimatedEnergy() {
    const inputs = { switch_id: this.id, switch: { name: this.name }, room_id: this.given.room_id };
    void this.navigation.open('switchEnergyDetailsPage', inputs);
  }

  private get type() {
    return this.isCurtain ? 'curtain' : 'switch';
  }
}
