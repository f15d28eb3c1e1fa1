import { NgTemplateOutlet } from '@angular/common';
import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { bulb, caretDown, moon, notifications, partlySunny, sunny } from 'ionicons/icons';
import type { SwitchStatus } from '../../../model/home-devices';

/** From which hour on each greeting holds. */
const GREETINGS = [
  { from: 20, text: 'goodEvening', emoji: '\u2728', icon: 'moon' },
  { from: 17, text: 'goodEvening', emoji: '\u2615', icon: 'partly-sunny' },
  { from: 12, text: 'goodAfternoon', emoji: '\u{1f31e}', icon: 'sunny' },
  { from: 4, text: 'goodMorning', emoji: '\u2600\ufe0f', icon: 'partly-sunny' },
  { from: 0, text: 'goodEvening', emoji: '\u2728', icon: 'moon' },
];

/** Greets the user, names the home and counts what is on, off and out of reach: how much of it is the look's choice. */
@Component({
  selector: 'home-counts',
  templateUrl: './counts.component.html',
  styleUrl: './counts.component.css',
  imports: [IonIcon, NgTemplateOutlet, TranslatePipe],
  host: { '[class]': "'look-' + theme" },
})
export class CountsComponent {
  @Input({ required: true }) theme!: number;
  @Input({ required: true }) totalSwitches!: number;
  @Input({ required: true }) activeSwitches!: number;
  @Input({ required: true }) inactiveSwitches!: number;
  /** False until anything was heard of the devices. */
  @Input() isKnown = true;
  @Input() homeName = '';
  @Input() noOfHomes = 1;
  @Input() num_of_notifications = 0;
  @Output() readonly navigateTo = new EventEmitter<SwitchStatus>();
  @Output() readonly enterHomeF = new EventEmitter<void>();
  @Output() readonly goToNotificationsF = new EventEmitter<void>();

  protected readonly greeting = GREETINGS.find(({ from }) => new Date().getHours() >= from)!;

  constructor() {
    addIcons({
      bulb,
      'caret-down': caretDown,
      moon,
      notifications,
      'partly-sunny': partlySunny,
      sunny,
    });
  }

  protected get counts(): { status: SwitchStatus; label: string; count: number | '–' }[] {
    const { totalSwitches: total, activeSwitches: on, inactiveSwitches: off } = this;
    const shown = (count: number) => (this.isKnown ? count : '–');
    return [
      {
        status: 'unReachable',
        label: 'CountsComponent.unReachable',
        count: shown(Math.max(0, total - on - off)),
      },
      { status: 'Online', label: 'CountsComponent.turnedOn', count: shown(on) },
      { status: 'Offline', label: 'CountsComponent.turnedOff', count: shown(off) },
    ];
  }
}
