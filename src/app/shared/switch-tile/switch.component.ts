import { NgTemplateOutlet } from '@angular/common';
import { Component, EventEmitter, Input, Output, ViewChild, inject } from '@angular/core';
import type { DoCheck, ElementRef, OnInit } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmark, chevronForward, power, settingsOutline } from 'ionicons/icons';
import { NavigationService } from '../../core/navigation.service';
import { build } from '../../model/build-settings';
import {
  APPLIANCE_TYPE_ICONS,
  GSM_DEVICE_HEALTH,
  GSM_DEVICE_HEALTH_COLORS,
} from '../../model/tables/appliances';
import { LIGHT_DEVICE_TYPES } from '../../model/tables/device-types';
import type { DeviceAction, DeviceReachability, RoomDevice } from '../../model/device';
import { DIMMING_STEPS } from '../../model/dimmer';
import type { SwitchChannel } from '../../model/switch-channel';
import { appliancePhoto } from '../../model/tables/appliance-icons';
import { Overlays } from '../../services/ui/overlays';
import { ApplianceIconComponent } from '../appliance-icon/appliance-icon.component';
import { NoSignalComponent } from '../no-signal/no-signal.component';
import { RoundProgressComponent } from '../round-progress/round-progress.component';
import { DisplayColors } from './display-colors';
import { LevelSliderComponent } from './level-slider.component';

export interface SwitchTriggerEvent {
  i: SwitchChannel;
  ind: number | undefined;
  /** A command that is ready to be sent in place of switching. */
  obj_for_dimm?: DeviceAction;
  /** Absent: the opposite of the state shown. */
  on_off?: 0 | 1;
}

export interface SwitchDimmEvent {
  e: { target: { value: number } };
  i: SwitchChannel;
  ind: number | undefined;
}

/** What a tile reads of a channel's device. */
export type TileDevice = Partial<Pick<RoomDevice, 'device_id' | 'device_Type' | 'health'>>;

const STYLE_1_TYPES = ['toggle', 'regulator', 'color', 'dual'];

/**
 * One channel of a device. It shows the host's record as it stands and tells the host what the user wants; it sends
 * nothing itself and changes nothing in the record.
 */
@Component({
  selector: 'switch-box',
  templateUrl: './switch.component.html',
  styleUrls: [
    './switch.component.css',
    './ring-card.css',
    './toggle-card.css',
    './row.css',
    './slide-card.css',
  ],
  imports: [
    NgTemplateOutlet,
    IonIcon,
    IonSpinner,
    TranslatePipe,
    ApplianceIconComponent,
    LevelSliderComponent,
    NoSignalComponent,
    RoundProgressComponent,
  ],
})
export class SwitchComponent implements DoCheck, OnInit {
  private readonly colors = inject(DisplayColors);
  private readonly overlays = inject(Overlays);
  private readonly translate = inject(TranslateService);
  private readonly navigation = inject(NavigationService);

  @Input() theme = 1;
  @Input({ required: true }) item!: SwitchChannel;
  @Input() indX?: number;
  @Input() phoneOnline = false;
  @Input() sbaords1X: Record<string, DeviceReachability> = {};
  @Input() devicesInfoX: Record<string, TileDevice> = {};

  @Output() readonly triggerF = new EventEmitter<SwitchTriggerEvent>();
  @Output() readonly updateDimmF = new EventEmitter<SwitchDimmEvent>();
  @Output() readonly goToStatsF = new EventEmitter<SwitchChannel>();
  @Output() readonly openColorPickerF = new EventEmitter<SwitchChannel>();
  @Output() readonly goToRemoteF = new EventEmitter<SwitchChannel>();

  protected readonly halves = [1, 0] as const;
  protected readonly health = GSM_DEVICE_HEALTH;
  protected readonly healthColors = GSM_DEVICE_HEALTH_COLORS;
  /** The ring's own gradient stands in for a colour that the build's theme lacks. */
  protected readonly arcColor = `var(--${build.partner ? 'orange' : 'gold'}, url(#linear))`;

  protected display_colors?: Record<string, string>;
  protected show_range = false;
  /** What the user asked for. It shows until the command has ended: then the record tells what came of it. */
  private asked?: { isOn?: boolean; level?: number };
  @ViewChild('range') private readonly range?: ElementRef<HTMLDialogElement>;

  constructor() {
    addIcons({
      checkmark,
      'chevron-forward': chevronForward,
      power,
      'settings-outline': settingsOutline,
    });
  }

  async ngOnInit() {
    this.display_colors = await this.colors.read();
  }

  ngDoCheck() {
    if (!this.item.show_loader) this.asked = undefined;
  }

  protected get isOn() {
    return !!this.item.isActive1;
  }

  protected get toggled() {
    return this.asked?.isOn ?? this.isOn;
  }

  protected get level() {
    return this.asked?.level ?? this.item.current_dimm;
  }

  protected get steps() {
    return this.item.dimming_steps || DIMMING_STEPS;
  }

  protected get device(): TileDevice | undefined {
    return this.devicesInfoX[this.item.device_id];
  }

  protected get isReachable() {
    const { on_available, off_available } = this.sbaords1X[this.item.device_id] ?? {};
    return !!(on_available || off_available);
  }

  protected get hasFanPage() {
    return this.device?.device_Type?.identifier === 'FAN';
  }

  protected get isLight() {
    return !!LIGHT_DEVICE_TYPES[this.device?.device_Type?.identifier ?? ''];
  }

  protected get hasRingCard() {
    return !!this.item.name && STYLE_1_TYPES.includes(this.item.switch_type ?? '');
  }

  /** Its picture stays in place while a command is on its way; the other icons make room for the spinner. */
  protected get hasPicture() {
    return !!APPLIANCE_TYPE_ICONS[this.item.appliance_type ?? ''];
  }

  protected get photo() {
    return appliancePhoto(this.item.appliance_type);
  }

  protected get runningTime() {
    const { durationHrs = 0, durationMins = 0 } = this.item;
    return `${durationHrs}:${String(durationMins).padStart(2, '0')}`;
  }

  protected trigger(on_off?: 0 | 1) {
    this.ask({ isOn: !this.isOn });
    this.triggerF.emit({ i: this.item, ind: this.indX, on_off });
  }

  protected dim(level: number) {
    this.ask({ level });
    this.updateDimmF.emit({ e: { target: { value: level } }, i: this.item, ind: this.indX });
  }

  protected async openSettings() {
    if (!this.hasFanPage) return this.goToStatsF.emit(this.item);
    const sheet = await this.overlays.sheet({
      buttons: [
        { text: this.translate.instant('SwitchComponent.goToSwitch'), role: 'settings' },
        { text: this.translate.instant('SwitchComponent.goToFan'), role: 'fan' },
      ],
    });
    await sheet.present();
    const { role } = await sheet.onDidDismiss();
    if (role === 'settings') this.goToStatsF.emit(this.item);
    if (role === 'fan') await this.openFan();
  }

  protected openFan() {
    const { device_id, UDid } = this.item;
    const device_info = { dev_type: 'FAN', ...this.devicesInfoX[device_id], device_id };
    const { on_available, off_available } = this.sbaords1X[device_id] ?? {};
    const appliance = {
      device_info,
      device_name: '',
      device_type: 'FAN',
      qd_id: device_id,
      device_id,
      switch_appliances: [this.item],
      UDid,
      _id: UDid,
      on_available,
      off_available,
    };
    return this.navigation.open('FanPage', { appliance });
  }

  protected openRange() {
    this.show_range = true;
    this.range!.nativeElement.showModal();
  }

  /** A channel that is busy takes no further command. */
  private ask(asked: typeof this.asked) {
    if (!this.item.show_loader) this.asked = asked;
  }
}
