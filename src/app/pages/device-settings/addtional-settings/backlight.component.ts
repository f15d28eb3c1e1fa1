import { Component, EventEmitter, Input, Output, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonRange } from '@ionic/angular/ion-range';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { backlightColour } from '../../../model/additional-settings';
import type { Backlight } from '../../../model/additional-settings';
import { hexToRGB1, isHex } from '../../../model/colours';
import type { BacklightPart } from '../../../model/tables/additional-settings';

/** The light behind the keys of a touch panel. It is set as a whole, so each change leaves it to the host to send. */
@Component({
  selector: 'backlight-settings',
  templateUrl: './backlight.component.html',
  styleUrl: './settings.css',
  imports: [IonBadge, IonButton, IonRange, TranslatePipe],
})
export class BacklightComponent implements OnInit {
  private readonly navigation = inject(NavigationService);

  @Input({ required: true }) backlight!: Backlight;
  /** Carries what puts the light back to how it was before the change. */
  @Output() readonly changed = new EventEmitter<() => void>();

  private sent: number[] = [];

  ngOnInit() {
    this.sent = [...this.backlight.config.v];
  }

  protected colourOf = (part: BacklightPart) => backlightColour(this.backlight.config, part);

  protected set({ verniIndex: [place] }: BacklightPart, level: unknown) {
    this.backlight.config.v[place] = Number(level);
  }

  protected async openColorPicker(part: BacklightPart) {
    const colour = await this.navigation.open('RGBPickerPage', {
      mode: 'color',
      presentColor: this.colourOf(part),
      submitOnClose: true,
    });
    if (typeof colour !== 'string' || !isHex(colour)) return;
    const { r, g, b } = hexToRGB1(colour);
    const [blue, green, red] = part.verniIndex;
    Object.assign(this.backlight.config.v, { [blue]: b, [green]: g, [red]: r });
    this.send();
  }

  protected send() {
    const { config } = this.backlight;
    const before = this.sent;
    this.sent = [...config.v];
    this.changed.emit(() => {
      config.v = [...before];
      this.sent = before;
    });
  }
}
