import { Component, Input, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { getTransition } from '../../../core/transitions';
import type { ChannelAttributes } from '../../../model/device';
import { applyLight, lightModes } from '../../../model/scenes';
import type { LightChoice, LightMode } from '../../../model/scenes';
import { transition_pages } from '../../../model/tables/common';
import { whiteOf } from '../../../model/warm-white';
import { BrightnessPercentagePipe } from '../../../shared/reading.pipes';

const TEXTS = { color: 'color', brightness: 'brightness', www: 'warmWhite' } as const;

/** What a colour light does once it is on. */
@Component({
  selector: 'app-light-choice',
  templateUrl: './light-choice.component.html',
  styleUrl: './light-choice.component.css',
  imports: [BrightnessPercentagePipe, IonButton, IonSelect, IonSelectOption, TranslatePipe],
})
export class LightChoiceComponent {
  private readonly navigation = inject(NavigationService);

  @Input({ required: true }) light!: LightChoice;
  @Input() channels?: ChannelAttributes;
  /** How "None" is stored. */
  @Input({ required: true }) none!: 'none' | 'switch';
  protected readonly texts = TEXTS;
  /** The brightness of each mode: a white's goes up to 255, a temperature's to 100. */
  private readonly levels = new Map<LightChoice['act_type'], number | undefined>();
  protected readonly whiteOf = whiteOf;

  protected get modes() {
    return lightModes(this.channels);
  }

  protected get mode(): LightMode | undefined {
    const { act_type } = this.light;
    return act_type === 'none' || act_type === 'switch' ? undefined : act_type;
  }

  protected choose(mode: LightChoice['act_type']) {
    const { light, levels } = this;
    levels.set(light.act_type, light.state_brightness_value);
    light.act_type = mode;
    light.state_brightness_value = levels.get(mode);
  }

  protected async openColorPicker(mode: LightMode) {
    const { light } = this;
    const picked = await this.navigation.open(
      'RGBPickerPage',
      {
        mode,
        presentColor: light.state_color_value,
        presentBrightness: light.state_brightness_value,
        presentTemp: light.state_kelvin_value,
      },
      getTransition(transition_pages.COLOR_PICKER_PAGE),
    );
    applyLight(light, mode, picked);
  }
}
