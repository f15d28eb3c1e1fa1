import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { notifications, notificationsOutline } from 'ionicons/icons';

/** The bell in a tab's header, with the number of notifications that wait. */
@Component({
  selector: 'notification-bell',
  template: `
    <ion-button
      [color]="count ? 'primary' : undefined"
      [attr.aria-label]="count ? label + ': ' + count : label"
      (click)="tapped.emit()"
    >
      <ion-icon
        [slot]="count ? 'start' : 'icon-only'"
        [name]="count ? 'notifications' : 'notifications-outline'"
        aria-hidden="true"
      />
      {{ count || '' }}
    </ion-button>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
  imports: [IonButton, IonIcon],
})
export class NotificationBellComponent {
  @Input({ required: true }) label!: string;
  @Input() count = 0;
  @Output() readonly tapped = new EventEmitter<void>();

  constructor() {
    addIcons({ notifications, 'notifications-outline': notificationsOutline });
  }
}
