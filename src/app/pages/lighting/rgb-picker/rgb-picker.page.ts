import { Component, Input } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import type { PickedLight } from '../../../model/scenes';
import { kelvinOf } from '../../../model/lights';
import { BrightnessSliderComponent } from '../shared/brightness-slider.component';
import { ColorWheelComponent } from '../shared/color-wheel.component';
import { GlowingBulbComponent } from '../shared/glowing-bulb.component';
import { WarmWhiteKnobComponent } from '../shared/warm-white-knob.component';
import type { PickedWhite } from '../shared/warm-white-knob.component';

const TITLES = { color: 'colortitle', brightness: 'brightnesstitle', www: 'warmWhitetitle' } as const;

/** Picks what a light is to do later. It sends nothing: the opener gets the choice. */
@Component({
  selector: 'page-rgb-picker',
  templateUrl: './rgb-picker.page.html',
  styleUrl: './rgb-picker.page.css',
  imports: [
    BrightnessSliderComponent,
    ColorWheelComponent,
    GlowingBulbComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonTitle,
    IonToolbar,
    TranslatePipe,
    WarmWhiteKnobComponent,
  ],
})
export default class RGBPickerPage implements OnInit {
  readonly screen = thisScreen<PickedLight>();

  @Input() mode?: keyof typeof TITLES;
  @Input() presentColor?: string;
  /** "K" and the kelvin. */
  @Input() presentTemp?: string;
  /** Up to 255, with a temperature in percent. */
  @Input() presentBrightness?: number | string;
  /** Whether a temperature has a brightness to it. */
  @Input() hasBrightness = true;
  /** "Close" hands back the choice too. */
  @Input() submitOnClose = false;

  protected readonly titles = TITLES;
  protected myColor = '';
  protected tempColor = '';
  /** What the picked white looks like; empty until one was picked. */
  private mytempColor = '';
  protected brightness = 0;
  /** The brightness under the finger. */
  protected dragged?: number;

  ngOnInit() {
    this.myColor = this.presentColor || '#FFFFFF';
    this.tempColor = this.presentTemp || 'K4285';
    this.brightness = Number(this.presentBrightness) || 60;
  }

  protected get kelvin() {
    return kelvinOf(this.tempColor);
  }

  protected setBrightness(brightness: number) {
    this.dragged = undefined;
    this.brightness = brightness;
  }

  protected setWhite({ color, kelvin }: PickedWhite) {
    this.mytempColor = color;
    this.tempColor = `K${Math.ceil(kelvin)}`;
  }

  protected submit() {
    const { mode, myColor, mytempColor: color, tempColor: temp, brightness } = this;
    if (mode === 'color') return this.screen.close(myColor);
    return this.screen.close(mode === 'brightness' ? brightness : { color, temp, brightness });
  }

  protected closeModal() {
    return this.submitOnClose ? this.submit() : this.screen.close();
  }
}
