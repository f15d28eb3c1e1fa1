import { Component, Input, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { addCircleOutline, colorFilterOutline, remove } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { serverId } from '../../../model/ids';
import type { LightPattern } from '../../../model/light-patterns';
import { Sending } from '../../../shared/sending/sending';
import type { SingleLight } from './single-light';

/** Colours that a light plays in turn. */
@Component({
  selector: 'light-patterns',
  templateUrl: './patterns.component.html',
  styleUrl: './tiles.css',
  imports: [IonIcon, IonSpinner, TranslatePipe],
})
export class PatternsComponent {
  private readonly navigation = inject(NavigationService);

  @Input({ required: true }) light!: SingleLight;
  private readonly opening = new Sending();
  protected edit_patterns = false;

  constructor() {
    addIcons({ 'add-circle-outline': addCircleOutline, 'color-filter-outline': colorFilterOutline, remove });
  }

  protected editPatterns = () =>
    this.opening.run(async () => {
      if (!this.edit_patterns && !(await this.light.readStored())) return;
      this.edit_patterns = !this.edit_patterns;
    });

  protected selectPattern(entry: LightPattern) {
    if (!this.edit_patterns) this.light.selectPattern(entry);
    else if (!entry.preset) void this.light.removePattern(entry);
  }

  protected async addPattern() {
    const { all_patterns, device } = this.light;
    const readStored = () => this.light.readStored();
    await this.navigation.open('CreateLightPatternPage', {
      all_patterns,
      switch_id: serverId(device),
      readStored,
    });
    this.light.keepPatterns();
  }
}
