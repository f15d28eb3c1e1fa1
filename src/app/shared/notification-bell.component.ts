import { Component, EventEmitter, Input, Output, inject } from '@angular/core';
import type { OnDestroy } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { notifications, notificationsOutline } from 'ionicons/icons';
import { EventsService } from '../services/events.service';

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
export class NotificationBellComponent implements OnDestroy {
  private readonly events = inject(EventsService);

  @Input({ required: true }) label!: string;
  @Input() count = 0;
  @Output() readonly countChange = new EventEmitter<number>();
  @Output() readonly tapped = new EventEmitter<void>();

  constructor() {
    addIcons({ notifications, 'notifications-outline': notificationsOutline });
    this.events.subscribe('notifications', this.take);
  }

  ngOnDestroy() {
    this.events.unsubscribe('notifications', this.take);
  }

  /** Whoever opened the list: a push leads there as well. */
  private readonly take = (unseen: number) => this.countChange.emit(unseen);
}
