import { Component, Input, ViewChild, inject } from '@angular/core';
import type { OnDestroy, OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { person } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import type { TicketMessage, TicketRecord } from '../../../model/tickets';
import { chatTimeStr } from '../../../model/time';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { EVENT_CONSTANTS } from '../../../services/links/mqtt.service';
import { AlertService } from '../../../services/ui/alert.service';
import { TicketLineComponent } from '../ticket-line.component';

interface ShownMessage extends TicketMessage {
  time_str: string;
  /** On its way to the support staff. */
  waiting?: boolean;
}

/** A ticket and what the user and the support staff wrote to each other. */
@Component({
  selector: 'page-ticket-details',
  templateUrl: './ticket-details.page.html',
  styleUrl: './ticket-details.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonSpinner,
    IonTitle,
    IonToolbar,
    TicketLineComponent,
    TranslatePipe,
  ],
})
export class TicketDetailsPage implements OnInit, OnDestroy {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly events = inject(EventsService);
  readonly screen = thisScreen();

  @Input() ticket: Partial<TicketRecord> = {};
  @Input() ticket_id?: string;
  @ViewChild(IonContent) private content?: IonContent;

  protected thread: ShownMessage[] = [];
  protected isLoading = false;
  /** The ticket itself could not be read. */
  protected hasFailed = false;

  constructor() {
    addIcons({ person });
  }

  ngOnInit() {
    if (this.ticket._id) {
      this.readConversation();
      this.events.subscribe('_mqt', this.hear);
    } else if (this.ticket_id) void this.readTicket(this.ticket_id);
  }

  ngOnDestroy() {
    this.events.unsubscribe('_mqt', this.hear);
  }

  protected write() {
    void this.alerts.showPrompt(
      'Type Your Message',
      '',
      [{ name: 'msg', placeholder: 'Enter your message' }],
      'Cancel',
      () => undefined,
      'Send',
      ({ msg }) => msg && this.send(msg),
    );
  }

  private readonly hear = (message: object) => {
    const { ev, ticket_id } = message as { ev?: string; ticket_id?: string };
    if (ev === EVENT_CONSTANTS.NEW_COMMENT_ON_TICKET && ticket_id === this.ticket._id)
      this.readConversation();
  };

  protected async readTicket(id: string) {
    this.hasFailed = false;
    const ticket = await this.data.ask.getOneTicket(id);
    this.hasFailed = ticket === undefined;
    if (ticket?._id) {
      this.ticket = ticket;
      this.readConversation();
    } else if (!this.hasFailed && this.screen.isOpen) {
      await this.screen.close();
      void this.alerts.showAlert('Error', "The ticket doesn't exist");
    }
  }

  private readConversation() {
    this.isLoading = true;
    this.data.getTicketConversation(
      this.ticket._id!,
      (records) => {
        this.isLoading = false;
        if (!Array.isArray(records) || !records.length) return;
        this.thread = records.flatMap(({ conversation_log: message }) =>
          message ? [{ ...message, time_str: chatTimeStr(message.timestamp ?? '') }] : [],
        );
        this.scrollToEnd();
      },
      () => (this.isLoading = false),
    );
  }

  private send(message: string) {
    const pending: ShownMessage = {
      message,
      from: 'customer',
      time_str: chatTimeStr(new Date()),
      waiting: true,
    };
    this.thread.push(pending);
    this.scrollToEnd();
    this.data.postCommentInTicketConversation(
      { ticket_id: this.ticket._id, message },
      () => (pending.waiting = false),
      () => (this.thread = this.thread.filter((each) => each !== pending)),
    );
  }

  private scrollToEnd() {
    setTimeout(() => void this.content?.scrollToBottom(300), 150);
  }
}
