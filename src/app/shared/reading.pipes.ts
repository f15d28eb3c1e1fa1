import { Pipe, inject } from '@angular/core';
import type { PipeTransform } from '@angular/core';
import { brightnessText, temperatureText, toggleText } from '../model/readings';
import { LocalService } from '../services/local.service';

/** A temperature in the unit that the user chose: `{{ value | temperaturePipe }}`, with `true` where it may be a text. */
@Pipe({ name: 'temperaturePipe' })
export class TemperaturePipe implements PipeTransform {
  private readonly local = inject(LocalService);

  transform = (value: unknown, isText = false) =>
    temperatureText(value, this.local.getUserPrefs().temp, isText);
}

@Pipe({ name: 'brightnessPercentage' })
export class BrightnessPercentagePipe implements PipeTransform {
  transform = brightnessText;
}

/** "ON" or "OFF", which also serve as style classes. */
@Pipe({ name: 'toggleValue' })
export class ToggleValuePipe implements PipeTransform {
  transform = toggleText;
}

/** Hours or minutes with two digits; nothing for none. */
@Pipe({ name: 'timeFormatter' })
export class TimeFormatterPipe implements PipeTransform {
  transform = (value: number | string | null | undefined) =>
    value === 0 || value ? String(value).padStart(2, '0') : '';
}
