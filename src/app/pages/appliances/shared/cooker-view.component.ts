import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { alarmOutline, flash, podiumOutline, power, timeOutline } from 'ionicons/icons';
import type { CountdownConfig } from '../../../model/cooking';
import type { ApplianceLink } from './appliance-links.service';
import { CountdownComponent } from './countdown.component';
import { LivePictureComponent } from './live-picture.component';

/** A cooker and what it does now. What else it can be set to stands inside. */
@Component({
  selector: 'cooker-view',
  templateUrl: './cooker-view.component.html',
  styleUrl: './cooker-view.component.css',
  imports: [IonIcon, CountdownComponent, LivePictureComponent, TranslatePipe],
})
export class CookerViewComponent {
  @Input() name?: string;
  @Input() isOn = false;
  /** What it does, in a word. */
  @Input() badge = '';
  @Input() isCountdownShown = false;
  @Input() countdown?: CountdownConfig;
  /** In watts. */
  @Input() watts = 0;
  @Input() links: ApplianceLink[] = [];
  @Output() readonly toggled = new EventEmitter<void>();

  constructor() {
    addIcons({
      'alarm-outline': alarmOutline,
      flash,
      'podium-outline': podiumOutline,
      power,
      'time-outline': timeOutline,
    });
  }
}
