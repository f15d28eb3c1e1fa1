import { Component, EventEmitter, Input, Output, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { alarmOutline, flash, podiumOutline, power, timeOutline } from 'ionicons/icons';
import type { Appliance } from '../../../model/appliances';
import { SendsDirective } from '../../../shared/sending/sending';
import { AppliancePages } from './appliance-pages.service';
import { CookingRun } from './cooking-run';
import { CountdownComponent } from './countdown.component';
import { LivePictureComponent } from './live-picture.component';
import type { WarmCountdown } from './warm-countdown';

/** A cooker and what it does now. What else it can be set to stands inside. */
@Component({
  selector: 'cooker-view',
  templateUrl: './cooker-view.component.html',
  styleUrl: './cooker-view.component.css',
  imports: [IonIcon, CountdownComponent, LivePictureComponent, SendsDirective, TranslatePipe],
})
export class CookerViewComponent {
  protected readonly pages = inject(AppliancePages);
  protected readonly run = inject(CookingRun);

  @Input({ required: true }) appliance!: Appliance;
  /** What it does, in a word. */
  @Input() badge = '';
  @Input({ required: true }) countdown!: WarmCountdown;
  @Output() readonly toggled = new EventEmitter<void>();
  @Output() readonly schedulesAsked = new EventEmitter<void>();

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
