import { Component, Input } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonRange } from '@ionic/angular/ion-range';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import { DIMMING_STEPS } from '../../../model/dimmer';
import { isCurtainDevice, newTimedChoice, offeredChannels } from '../../../model/scenes';
import type { DeviceChoice, ItemChoice, RemoteChoice, SceneRoom, SwitchChoice } from '../../../model/scenes';
import { DelayChoiceComponent } from './delay-choice.component';
import { LightChoiceComponent } from './light-choice.component';
import { TimedRowsComponent } from './timed-rows.component';

/** What a scene or routine does in one room. Every choice is written onto the room's records at once. */
@Component({
  selector: 'page-apps-for-scene',
  templateUrl: './apps-for-scene.page.html',
  styleUrl: './apps-for-scene.page.css',
  imports: [
    DelayChoiceComponent,
    IonButton,
    IonButtons,
    IonCheckbox,
    IonContent,
    IonHeader,
    IonRange,
    IonSelect,
    IonSelectOption,
    IonTitle,
    IonToggle,
    IonToolbar,
    LightChoiceComponent,
    TimedRowsComponent,
    TranslatePipe,
  ],
})
export default class AppsForScenePage implements OnInit {
  readonly screen = thisScreen();

  @Input({ required: true }) room_data!: SceneRoom[];
  /** The place of the room in the list. */
  @Input({ required: true }) ind!: number;
  /** "unscheduled" for a scene, the time for a routine. */
  @Input({ required: true }) for!: string;
  @Input() isEdit = false;

  protected readonly steps = DIMMING_STEPS;
  protected room!: SceneRoom;
  protected curtains: { name: string; item: DeviceChoice | SwitchChoice }[] = [];

  ngOnInit() {
    this.room = this.room_data[this.ind];
    this.curtains = this.room.devices.flatMap((device) => [
      ...(isCurtainDevice(device) ? [{ name: device.device_name, item: device }] : []),
      ...offeredChannels(device)
        .filter(({ switch_type }) => switch_type === 'curtain')
        .map((channel) => ({ name: channel.name, item: channel })),
    ]);
    for (const { item } of this.curtains) item.state_action ??= 'cart_up';
  }

  protected get isTimed() {
    return this.for !== 'unscheduled';
  }

  protected get remotes() {
    return (this.room.remotes ?? []).filter(({ name }) => name);
  }

  protected switchesOf = (device: DeviceChoice) =>
    offeredChannels(device).filter(
      ({ name, switch_type }) => name && switch_type && switch_type !== 'curtain',
    );

  /** The heading over a device's switches; a curtain motor's stand with the curtains. */
  protected hasHeading = (device: DeviceChoice) =>
    !!offeredChannels(device).length && device.device_type !== 'DRAPE_MOTOR';

  protected checkBoxChange(item: ItemChoice, isTicked: boolean, remote?: RemoteChoice) {
    item.select_toggle = isTicked;
    if (isTicked && this.isTimed) item.scheduleList ??= [newTimedChoice(this.for, !!remote)];
    if (isTicked && remote) remote.state_toggle ??= 'POWER_ON';
    if (this.isEdit) return;
    item.isDelayedAction = false;
    item.delayInSeconds = 0;
  }

  protected updateTemp(remote: RemoteChoice, temperature: number) {
    remote.isTemperatureAction = true;
    remote.temperature = temperature;
  }
}
