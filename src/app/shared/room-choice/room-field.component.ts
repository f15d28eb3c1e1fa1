import { Component, Input, booleanAttribute, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chevronDown } from 'ionicons/icons';
import type { TextKey } from '../../services/texts';
import { RoomChoice } from './room-choice.service';
import type { Placeable } from './room-choice.service';

/** The room of a new device, to be chosen with the screen's `RoomChoice`. */
@Component({
  selector: 'room-field',
  template: `
    <button type="button" (click)="rooms.open(device, noRooms)">
      <span>
        {{ 'RoomChoice.assign' | translate }}
        @if (isOptional) {
          <small>{{ 'RoomChoice.optional' | translate }}</small>
        }
      </span>
      <strong>{{ device.room_name }}</strong>
      <ion-icon name="chevron-down" aria-hidden="true" />
    </button>
  `,
  styleUrl: './room-field.component.css',
  imports: [IonIcon, TranslatePipe],
})
export class RoomFieldComponent {
  protected readonly rooms = inject(RoomChoice);

  @Input({ required: true }) device!: Placeable;
  @Input({ transform: booleanAttribute }) isOptional = false;
  /** The key of what heads the question in a home without rooms. */
  @Input({ required: true }) noRooms!: TextKey;

  constructor() {
    addIcons({ chevronDown });
  }
}
