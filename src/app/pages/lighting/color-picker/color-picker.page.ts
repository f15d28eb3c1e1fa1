import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { bulb, power } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import type { ChannelAttributes, GroupControlRecord, RoomDevice } from '../../../model/device';
import type { LightPattern, StoredPattern } from '../../../model/light-patterns';
import { segmentsOf } from '../../../model/lights';
import type { LightReport, LightSegment } from '../../../model/lights';
import type { PickedColor, SwitchChannel } from '../../../model/switch-channel';
import { COLOR_TEMP_RANGE } from '../../../model/tables/lights';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { BrightnessSliderComponent } from '../shared/brightness-slider.component';
import { ColorWheelComponent } from '../shared/color-wheel.component';
import { GlowingBulbComponent } from '../shared/glowing-bulb.component';
import { PatternPreviewComponent } from '../shared/pattern-preview.component';
import { WarmWhiteKnobComponent } from '../shared/warm-white-knob.component';
import { GroupSwitchComponent } from './group-switch.component';
import { LightGroup } from './light-group';
import type { LightTarget } from './light-target';
import { MoodsComponent } from './moods.component';
import { PatternsComponent } from './patterns.component';
import { SingleLight } from './single-light';
import { TvStrip } from './tv-strip';
import { TvStripComponent } from './tv-strip.component';

const LABELS: Record<LightSegment, string> = {
  colors: 'color',
  white: 'white',
  www: 'warmWhite',
  tv: 'tv',
  scene: 'scene',
  settings: 'settings',
};

/** Works one light, or a group of lights or switches, and shows what they do. */
@Component({
  selector: 'page-color-picker',
  templateUrl: './color-picker.page.html',
  styleUrl: './color-picker.page.css',
  imports: [
    BrightnessSliderComponent,
    ColorWheelComponent,
    GlowingBulbComponent,
    GroupSwitchComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonLabel,
    IonSegment,
    IonSegmentButton,
    IonTitle,
    IonToolbar,
    MoodsComponent,
    PatternPreviewComponent,
    PatternsComponent,
    ReadStateComponent,
    TranslatePipe,
    TvStripComponent,
    WarmWhiteKnobComponent,
  ],
  providers: [LightGroup, SingleLight, TvStrip],
})
export default class ColorPickerPage implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly local = inject(LocalService);
  /** Hands back what the light was set to, or whether the group has changed. */
  readonly screen = thisScreen<PickedColor & { refresh?: boolean }>();
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('ColorPickerPage');
  private readonly groupOfLights = inject(LightGroup);
  private readonly singleLight = inject(SingleLight);
  protected readonly strip = inject(TvStrip);

  @Input() mode?: 'group';
  @Input() group_type?: GroupControlRecord['group_type'];
  /** The light, or the group. */
  @Input() device!: SwitchChannel | GroupControlRecord;
  @Input() deviceInfo?: RoomDevice;
  @Input() presentColor?: string | { data?: string };
  @Input() mqcolorObject?: LightReport;
  @Input() color_conf?: ChannelAttributes;
  @Input() patterns: LightPattern[] = [];
  @Input() original_patterns: StoredPattern[] = [];

  protected light!: LightTarget;
  protected readonly labels = LABELS;
  /** A mood is being made: the wheel picks its colour, not the light's. */
  protected addMoodFlag = false;
  /** The brightness under the finger. */
  protected dragged?: number;

  constructor() {
    addIcons({ bulb, power });
  }

  ngOnInit() {
    const { deviceInfo, presentColor, mqcolorObject, color_conf } = this;
    const { patterns, original_patterns } = this;
    if (this.mode === 'group') {
      this.light = this.groupOfLights;
      this.groupOfLights.open(this.device as GroupControlRecord);
    } else {
      this.light = this.singleLight;
      const device = this.device as SwitchChannel;
      const given = { deviceInfo, presentColor, mqcolorObject, color_conf };
      this.singleLight.open({ device, ...given, patterns, original_patterns });
    }
    if (this.hasLight && this.local.getInternetStatus() === 'online')
      void this.light.readStored({ loader: false, silent: true });
  }

  protected get group() {
    return this.mode === 'group' ? this.groupOfLights : undefined;
  }

  protected get single() {
    return this.mode === 'group' ? undefined : this.singleLight;
  }

  protected get segments() {
    return !this.group || this.group_type === 'color' ? segmentsOf(this.light.color_conf) : [];
  }

  /** Of colours and whites: groups of plain switches have none. */
  protected get hasLight() {
    return !this.group || this.group_type === 'color';
  }

  protected get showsTemperature() {
    if (!this.hasLight || this.light.lightType !== 'www') return false;
    return !!this.group || !!this.singleLight.device.isActive1;
  }

  protected get memberLists() {
    const { group } = this;
    if (!group || this.showsTemperature) return [];
    return [
      { text: 'ColorPickerPage.availableDevices', members: group.online, isOnline: true },
      { text: 'ColorPickerPage.unreachableDevices', members: group.offline, isOnline: false },
    ];
  }

  protected get shownBrightness() {
    return this.dragged ?? this.light.brightness;
  }

  protected setBrightness(percent: number) {
    this.dragged = undefined;
    return this.light.setBrightness(percent);
  }

  protected onColorChange(color: string) {
    if (this.addMoodFlag) this.light.myColor = color;
    else this.light.pickColor(color);
  }

  protected setAddMoodFlag(isAdding: boolean) {
    this.addMoodFlag = isAdding;
    if (!isAdding) this.light.showKnownColor();
  }

  protected selectMood(color: string) {
    this.singleLight.playing = undefined;
    this.onColorChange(color);
  }

  protected segmentChanged(segment: LightSegment) {
    this.light.lightType = segment;
    if (segment === 'colors') {
      this.onColorChange(this.light.myColor);
      void this.light.useColors();
    }
    if (segment === 'white') void this.light.useWhite();
    if (segment === 'www') void this.light.useWarmth();
    if (segment === 'tv') void this.strip.setMode('video');
    if (segment === 'scene') void this.strip.setMode('scene');
  }

  protected async enterKelvinValue() {
    const answer = await this.alerts.ask({
      title: 'ColorPickerPage.setTemperature',
      fields: [{ name: 'kelvin', type: 'number', placeholder: this.text('inKelvin') }],
      ok: 'common.submit',
    });
    if (!answer) return;
    const { MIN, MAX } = COLOR_TEMP_RANGE;
    const kelvin = Number(answer['kelvin']);
    if (kelvin >= MIN && kelvin <= MAX) await this.light.setTemperature(kelvin, true);
    else void this.toasts.bottomToast_Long(this.text('kelvinRange'));
  }

  protected closeModal() {
    const { tempColor, brightness } = this.light;
    return this.screen.close(this.group ? { refresh: this.group.refresh_groups } : { tempColor, brightness });
  }
}
