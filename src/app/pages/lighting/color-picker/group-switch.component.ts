import { Component, Input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRange } from '@ionic/angular/ion-range';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { power } from 'ionicons/icons';
import { RoundProgressComponent } from '../../../shared/round-progress/round-progress.component';
import type { LightGroup } from './light-group';

/** Turns a whole group on or off and, for dimmers, sets its level. */
@Component({
  selector: 'group-switch',
  templateUrl: './group-switch.component.html',
  styleUrl: './group-switch.component.css',
  imports: [IonIcon, IonRange, RoundProgressComponent, TranslatePipe],
})
export class GroupSwitchComponent {
  @Input({ required: true }) group!: LightGroup;
  /** The level under the finger. */
  protected held?: number;
  protected readonly buttons = [
    { text: 'ON', isOn: true },
    { text: 'OFF', isOn: false },
  ];

  constructor() {
    addIcons({ power });
  }

  protected get level() {
    return this.held ?? this.group.dimm_value;
  }

  protected setLevel(level: unknown) {
    this.held = undefined;
    void this.group.submit(null, Number(level));
  }
}
