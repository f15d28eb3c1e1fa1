import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { alarmOutline, ellipsisHorizontal, notificationsOffOutline, play } from 'ionicons/icons';
import { posterAfter, posterOf, titleOf } from '../../../../model/programmes';
import type { ProgrammeSlot } from '../../../../model/programmes';

/** What can be done with a programme besides looking at its details. */
export const CARD_ACTIONS = {
  watch: { icon: 'play', label: 'EpgMainPage.watch' },
  remind: { icon: 'alarm-outline', label: 'EpgMainPage.setReminder' },
  forget: { icon: 'notifications-off-outline', label: 'EpgMainPage.removeReminder' },
} as const;
export type CardAction = (typeof CARD_ACTIONS)[keyof typeof CARD_ACTIONS];

/** A programme's picture and name. While it is active, what can be done with it covers the picture. */
@Component({
  selector: 'programme-card',
  templateUrl: './programme-card.component.html',
  styleUrl: './programme-card.component.css',
  imports: [IonIcon, IonSpinner, TranslatePipe],
})
export class ProgrammeCardComponent {
  @Input({ required: true }) slot!: ProgrammeSlot;
  @Input() isTall = false;
  @Input() isActive = false;
  @Input() action?: CardAction;
  @Output() readonly tapped = new EventEmitter<void>();
  @Output() readonly acted = new EventEmitter<void>();
  @Output() readonly detailed = new EventEmitter<void>();

  private replacement?: string;

  constructor() {
    addIcons({ alarmOutline, ellipsisHorizontal, notificationsOffOutline, play });
  }

  protected get poster() {
    return this.replacement ?? (posterOf(this.slot.program) || posterAfter('', undefined));
  }

  protected get title() {
    return titleOf(this.slot.program);
  }

  protected replacePoster() {
    this.replacement = posterAfter(this.poster, this.slot.program);
  }
}
