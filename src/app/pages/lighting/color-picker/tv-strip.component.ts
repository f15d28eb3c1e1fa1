import { Component, Input, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import {
  arrowForward,
  bookOutline,
  chevronDown,
  cloudOutline,
  colorFilterOutline,
  diamondOutline,
  filmOutline,
  flowerOutline,
  moonOutline,
  musicalNoteOutline,
  musicalNotesOutline,
  pulseOutline,
  refreshOutline,
  roseOutline,
  snowOutline,
  starHalfOutline,
  sunnyOutline,
  tvOutline,
  videocamOutline,
} from 'ionicons/icons';
import type { LightSegment } from '../../../model/lights';
import { COLOR_CODES_FOR_SCENE, HDMI_FIXED_INTENSITY, HDMI_MODES } from '../../../model/tables/lights';
import { BrightnessSliderComponent } from '../shared/brightness-slider.component';
import { STRIP_LENGTH, TvStrip } from './tv-strip';

const MODES = [
  { name: 'video', icon: 'videocam-outline' },
  { name: 'music', icon: 'musical-notes-outline' },
  { name: 'widefilm', icon: 'film-outline' },
] as const;

/** How strong the light follows the picture, or which way it slides. */
const STRENGTHS = [
  { name: 'low', slide: 'slideAcross', slideIcon: 'arrow-forward' },
  { name: 'medium', slide: 'slideDown', slideIcon: 'chevron-down' },
  { name: 'high', slide: 'slideAround', slideIcon: 'refresh-outline' },
] as const;

/** In the order of their numbers. */
const SCENES = [
  { text: 'read', icon: 'book-outline' },
  { text: 'get up', icon: 'sunny-outline' },
  { text: 'good night', icon: 'moon-outline' },
  { text: 'sky', icon: 'cloud-outline' },
  { text: 'romantic', icon: 'rose-outline' },
  { text: 'colorfull', icon: 'color-filter-outline' },
  { text: 'dreamy', icon: 'musical-note-outline' },
  { text: 'dynamic', icon: 'pulse-outline' },
  { text: 'loop', icon: 'star-half-outline' },
  { text: 'gorgeous', icon: 'diamond-outline' },
  { text: 'sunflower', icon: 'flower-outline' },
  { text: 'rainbow', icon: 'snow-outline' },
] as const;

/** The controls of a strip around a screen, for the segment that is open. */
@Component({
  selector: 'tv-strip',
  templateUrl: './tv-strip.component.html',
  styleUrl: './tv-strip.component.css',
  imports: [
    BrightnessSliderComponent,
    IonButton,
    IonIcon,
    IonInput,
    IonSelect,
    IonSelectOption,
    TranslatePipe,
  ],
})
export class TvStripComponent {
  protected readonly strip = inject(TvStrip);

  @Input({ required: true }) segment!: LightSegment;
  protected readonly modes = MODES;
  protected readonly strengths = STRENGTHS;
  protected readonly scenes = SCENES;
  protected readonly colors = Object.keys(COLOR_CODES_FOR_SCENE) as (keyof typeof COLOR_CODES_FOR_SCENE)[];
  protected readonly orders = ['RGB', 'RBG', 'GRB', 'GBR', 'BRG', 'BGR'];
  protected readonly values = { ...HDMI_MODES, ...HDMI_FIXED_INTENSITY };
  protected readonly length = STRIP_LENGTH;

  constructor() {
    addIcons({
      'arrow-forward': arrowForward,
      'book-outline': bookOutline,
      'chevron-down': chevronDown,
      'cloud-outline': cloudOutline,
      'color-filter-outline': colorFilterOutline,
      'diamond-outline': diamondOutline,
      'film-outline': filmOutline,
      'flower-outline': flowerOutline,
      'moon-outline': moonOutline,
      'musical-note-outline': musicalNoteOutline,
      'musical-notes-outline': musicalNotesOutline,
      'pulse-outline': pulseOutline,
      'refresh-outline': refreshOutline,
      'rose-outline': roseOutline,
      'snow-outline': snowOutline,
      'star-half-outline': starHalfOutline,
      'sunny-outline': sunnyOutline,
      'tv-outline': tvOutline,
      'videocam-outline': videocamOutline,
    });
  }

  /** The strip follows the picture, rather than playing by itself. */
  protected get followsPicture() {
    const { hdmi_mode } = this.strip;
    return hdmi_mode === HDMI_MODES.video || hdmi_mode === HDMI_MODES.widefilm;
  }
}
