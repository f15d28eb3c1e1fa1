import { Component, Input, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { addCircleOutline, colorFilterOutline, remove } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { serverId } from '../../../model/ids';
import type { LightPattern } from '../../../model/light-patterns';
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
  protected edit_patterns = false;

  constructor() {
    addIcons({ 'add-circle-outline': addCircleOutline, 'color-filter-outline': colorFilterOutline, remove });
  }

  protected editPatterns() {
    this.edit_patterns = !this.edit_patterns;
  }

  protected selectPattern(entry: LightPattern) {
    if (!this.edit_patterns) this.light.selectPattern(entry);
    else if (!entry.preset) this.light.removePattern(entry);
  }

  protected async addPattern() {
    const { all_patterns, device } = this.light;
    await this.navigation.open('CreateLightPatternPage', { all_patterns, switch_id: serverId(device) });
    this.light.keepPatterns();
  }
}
