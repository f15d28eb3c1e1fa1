import { Component, Input, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import type { TimedSwitch } from '../../../model/switch-timer';
import { DataService } from '../../../services/data/data.service';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { textsOf } from '../../../services/texts';
import { ToastService } from '../../../services/ui/toast.service';
import { SendsDirective, Sending } from '../../../shared/sending/sending';

/** Has a switch turned on or off once, after a while; closes with the record it was given, or 0. */
@Component({
  selector: 'page-create-switch-timer',
  templateUrl: './create-switch-timer.page.html',
  styleUrl: './create-switch-timer.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonDatetime,
    IonFooter,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonTitle,
    IonToggle,
    IonToolbar,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class CreateSwitchTimerPage {
  private readonly backend = inject(DataService);
  private readonly devices = inject(LiveDevices);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('CreateSwitchTimerPage');
  readonly screen = thisScreen<TimedSwitch>();

  @Input({ required: true }) switchData!: TimedSwitch;

  protected time = '00:10';
  protected isOn = false;
  protected showPicker = false;
  protected readonly creating = new Sending();

  protected get hours() {
    return Number(this.time.slice(0, 2));
  }

  protected get minutes() {
    return Number(this.time.slice(3, 5));
  }

  protected pick(moment: unknown) {
    this.time = String(moment).slice(11, 16);
  }

  protected create = () => this.creating.run(() => this.start());

  private async start(): Promise<void> {
    const { switch_appliance, home } = this.switchData;
    const minutes = 60 * this.hours + this.minutes;
    const reply = await this.backend.ask.postCreateCancelTimer({
      switch_timer_status: true,
      switch_app_id: switch_appliance._id,
      qd_id: switch_appliance.UDid.qd_id,
      ud_id: switch_appliance.UDid._id,
      switch_no: switch_appliance.switch_no,
      switchAppName: switch_appliance.name,
      home_id: home,
      switch_timer_time: minutes,
      switch_timer_type: this.isOn ? 'TURN_ON' : 'TURN_OFF',
    });
    if (reply?.status !== 1) return;
    const switch_timer_at = new Date(Date.now() + minutes * 60_000).toISOString();
    this.switchData.switch_timer_status = true;
    // The switch's settings may be open in another tab.
    const channel = this.devices.channelOf(switch_appliance.UDid.qd_id, switch_appliance.switch_no);
    for (const record of [switch_appliance, channel ?? {}])
      Object.assign(record, { switch_timer_status: true, switch_timer_at });
    await this.screen.close(this.switchData);
    void this.toasts.bottomToast_Short(this.text('create'));
  }
}
