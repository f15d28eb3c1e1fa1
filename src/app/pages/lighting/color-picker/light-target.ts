import { inject } from '@angular/core';
import { thisScreen } from '../../../core/this-screen';
import type { ChannelAttributes } from '../../../model/device';
import type { StoredPattern } from '../../../model/light-patterns';
import { kelvinOf, lightLevel } from '../../../model/lights';
import type { LightSegment, MoodRecord } from '../../../model/lights';
import type { Answer } from '../../../services/data/call-table';
import { DataService } from '../../../services/data/data.service';
import type { RequestOptions } from '../../../services/data/requests';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';

export interface LightSetting {
  type: string;
  value: string | number;
  white_channel?: 0 | 1;
}

/** What the backend keeps of a light or a group. Each save replaces a whole list. */
export interface StoredLight {
  moods?: MoodRecord[];
  patterns?: StoredPattern[];
}

export const isSameList = (one: unknown[] = [], other: unknown[] = []) =>
  JSON.stringify(one) === JSON.stringify(other);

/** A finger on the wheel picks many colours; this often, in ms, the last one is sent. */
const PACE = 700;

export const WHITE = '#FFFFFF';

/** A node of the mesh tells a level, which lies between two whole kelvins. */
export const wholeKelvin = (text: string) => text.replace(/\.\d+/, '');

/**
 * What the colour picker works: one light or a group. It holds what the screen shows, and goes back to what the light
 * does when a command has failed. Commands resolve to whether they were taken; the user has been told by then.
 */
export abstract class LightTarget {
  private readonly alerts = inject(AlertService);
  protected readonly backend = inject(DataService);
  protected readonly local = inject(LocalService);
  protected readonly screen = thisScreen();

  color_conf: ChannelAttributes = {};
  lightType: LightSegment = 'colors';
  /** On the wheel. */
  myColor = WHITE;
  /** "K" and the kelvin; empty while nothing is known. */
  tempColor = '';
  /** Where the knob stands. */
  knob?: number;
  /** The words for the temperature. */
  kelvin?: string;
  /** In percent. */
  brightness = 0;
  moods: MoodRecord[] = [];
  /** What the light is known to shine in, and how bright. */
  protected knownColor = WHITE;
  protected knownBrightness = 0;
  /** Colours were chosen, and the light hasn't told of them yet. */
  protected awaitsColors = false;
  private readings = 0;
  /** Picked on the wheel and not sent yet. */
  private waiting?: { color: string; timer: ReturnType<typeof setTimeout> };

  constructor() {
    this.screen.endsWith(() => this.dropColor());
  }

  protected abstract sendColor(color: string): Promise<boolean>;
  protected abstract sendTemperature(kelvin: number, isTyped: boolean): Promise<boolean>;
  protected abstract sendBrightness(level: number): Promise<boolean>;
  protected abstract post(setting: LightSetting, options?: RequestOptions): Promise<boolean>;
  /** Nothing when it couldn't be read, `null` when it isn't there any more. */
  protected abstract read(home: string, options?: RequestOptions): Promise<Answer<StoredLight>>;
  /** What is shown stays unless another phone has changed it: something may be under the finger, or not stored yet. */
  protected abstract takeStored(stored: StoredLight): void;
  /** Stores what is in `moods`. */
  abstract saveMoods(): void;

  /**
   * Takes over what other phones have stored: to be asked before a list is changed. False when that isn't known; the
   * user has been told unless `silent` is set.
   */
  async readStored(options?: RequestOptions): Promise<boolean> {
    const reading = ++this.readings;
    const stored = await this.read(this.local.getCurrentHome()!, options);
    if (stored && reading === this.readings) this.takeStored(stored);
    if (stored === null && !options?.silent) void this.alerts.tell('common.sorry', 'common.deletedElsewhere');
    return !!stored;
  }

  /** Shows the colour at once, and sends the one that was picked last. */
  pickColor(color: string) {
    this.myColor = color;
    if (this.waiting) this.waiting.color = color;
    else this.waiting = { color, timer: setTimeout(() => void this.settleColor(), PACE) };
  }

  /** Sends a colour that still waits: whatever is told the light next must come after it. */
  async settleColor(): Promise<void> {
    const color = this.dropColor();
    if (color) await this.setColor(color);
  }

  /** A colour that still waits isn't sent any more: something else takes its place. */
  dropColor(): string | undefined {
    const { waiting } = this;
    clearTimeout(waiting?.timer);
    this.waiting = undefined;
    return waiting?.color;
  }

  private async setColor(color: string) {
    if (await this.sendColor(color)) return this.takeColor(color);
    this.awaitsColors = false;
    if (this.myColor === color) this.myColor = this.knownColor;
  }

  /** Of what the wheel picked meanwhile nothing was sent. */
  showKnownColor() {
    this.myColor = this.knownColor;
  }

  async setTemperature(kelvin: number, isTyped = false) {
    this.dropColor();
    const { knob } = this;
    const shown = (this.kelvin = `${isTyped ? kelvin : Math.ceil(kelvin)}K`);
    if (!isTyped) this.knob = kelvin;
    if (await this.sendTemperature(Math.ceil(kelvin), isTyped)) this.tempColor = `K${Math.ceil(kelvin)}`;
    else if (this.kelvin === shown) {
      this.kelvin = wholeKelvin(this.tempColor) || undefined;
      this.knob = kelvinOf(this.tempColor) ?? knob;
    }
  }

  async setBrightness(percent: number) {
    this.brightness = percent;
    await this.settleColor();
    if (await this.sendBrightness(lightLevel(percent))) this.knownBrightness = percent;
    else if (this.brightness === percent) this.brightness = this.knownBrightness;
  }

  useWhite() {
    this.dropColor();
    return this.post({ type: 'USE_WHITE_ONLY', value: 1 });
  }

  useWarmth() {
    this.dropColor();
    return this.post({ type: 'USE_CCT_ONLY', value: 1 });
  }

  /** A colour follows, which tells of a failure. */
  useColors() {
    this.awaitsColors = true;
    return this.post({ type: 'USE_CCT_ONLY', value: 0 }, { silent: true });
  }

  /** What was chosen and is on its way counts more than what the light tells; so does a colour. */
  protected takeBrightness(percent = this.knownBrightness) {
    if (this.brightness === this.knownBrightness) this.brightness = percent;
    this.knownBrightness = percent;
  }

  protected takeColor(color: string) {
    if (this.myColor === this.knownColor) this.myColor = color;
    this.knownColor = color;
  }

  /** The text as it was told; the knob follows. */
  protected takeTemperature(text: string) {
    this.tempColor = text;
    this.knob = kelvinOf(text) ?? this.knob;
  }

  protected tellUnreachable(button = 'Ok'): false {
    void this.alerts.tell('common.unableToCommunicate', 'common.unableToCommunicate2', undefined, button);
    return false;
  }
}
