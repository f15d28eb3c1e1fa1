import { DatePipe } from '@angular/common';
import { Component, Input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { timeOutline } from 'ionicons/icons';
import { TICKET_STATUS } from '../../model/tickets';
import type { TicketRecord } from '../../model/tickets';
import { instantOf } from '../../model/time';

/** A ticket's number, how far it is and since when it is open. */
@Component({
  selector: 'app-ticket-line',
  template: `
    #{{ ticket.ticket_number }} • <strong>{{ status[ticket.status ?? ''] }}</strong> •
    <ion-icon name="time-outline" aria-hidden="true" />
    {{ instantOf(ticket.createdAt) | date: 'mediumDate' }}
  `,
  styles: `
    :host {
      display: block;
      color: var(--text-soft);
      font-size: var(--size-small);
    }

    strong {
      color: var(--text);
    }

    ion-icon {
      vertical-align: -0.15em;
    }
  `,
  imports: [DatePipe, IonIcon],
})
export class TicketLineComponent {
  @Input({ required: true }) ticket!: Partial<TicketRecord>;

  protected readonly status = TICKET_STATUS;
  protected readonly instantOf = instantOf;

  constructor() {
    addIcons({ 'time-outline': timeOutline });
  }
}
