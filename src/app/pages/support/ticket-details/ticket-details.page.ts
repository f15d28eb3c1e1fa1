import { Component, Input, ViewChild, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { person } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import type { TicketMessage, TicketRecord } from '../../../model/tickets';
import { chatTimeStr } from '../../../model/time';
import { DataService } from '../../../services/data/data.service';
import { NO_ANSWER } from '../../../services/data/http.service';
import { reading } from '../../../services/data/reading';
import type { Reading } from '../../../services/data/reading';
import { QUIETLY } from '../../../services/data/requests';
import { EventsService } from '../../../services/events.service';
import { EVENT_CONSTANTS, MqttService } from '../../../services/links/mqtt.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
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
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    TicketLineComponent,
    TranslatePipe,
  ],
})
export default class TicketDetailsPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  readonly screen = thisScreen();

  @Input() ticket: Partial<TicketRecord> = {};
  @Input() ticket_id?: string;
  @ViewChild(IonContent) private content?: IonContent;

  /** The ticket that was given, or the one that a notification names. */
  protected readonly details = reading<true>(async (ok, err) => {
    const ticket = this.ticket._id ? this.ticket : await this.data.ask.getOneTicket(this.ticket_id!);
    if (ticket === undefined) return err(NO_ANSWER);
    if (!ticket?._id) return this.tellMissing();
    this.ticket = ticket;
    ok(true);
    this.conversation.load();
  });
  protected readonly conversation: Reading<true> = reading<true>((ok, err, options) => {
    if (!this.ticket._id) return;
    this.data.getTicketConversation(
      this.ticket._id,
      (records) => {
        ok(true);
        if (!Array.isArray(records) || !records.length) return;
        const { length } = this.thread;
        this.thread = records.flatMap(({ conversation_log: message }) =>
          message ? [{ ...message, time_str: chatTimeStr(message.timestamp ?? '') }] : [],
        );
        // Whoever is reading further up stays there unless something is new.
        if (this.thread.length > length) this.scrollToEnd();
      },
      err,
      options,
    );
  });
  protected thread: ShownMessage[] = [];

  constructor() {
    addIcons({ person });
    this.screen.endsWith(inject(EventsService).subscribe('_mqt', this.hear));
    // Nobody heard what came while the phone slept or had no network.
    inject(MqttService)
      .connected.pipe(takeUntilDestroyed())
      .subscribe(() => this.conversation.load(QUIETLY));
  }

  protected async write() {
    const values = await this.alerts.ask({
      title: { text: 'Type Your Message' },
      fields: [{ name: 'msg', placeholder: 'Enter your message' }],
      ok: { text: 'Send' },
      cancel: { text: 'Cancel' },
    });
    if (values?.['msg']) this.send(values['msg']);
  }

  private readonly hear = (message: object) => {
    const { ev, ticket_id } = message as { ev?: string; ticket_id?: string };
    if (ev === EVENT_CONSTANTS.NEW_COMMENT_ON_TICKET && ticket_id === this.ticket._id)
      this.conversation.load();
  };

  private async tellMissing() {
    if (!this.screen.isOpen) return;
    await this.screen.close();
    void this.alerts.tell({ text: 'Error' }, { text: "The ticket doesn't exist" });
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
      () => {
        pending.waiting = false;
        // What was read meanwhile may not know of it yet.
        if (!this.thread.includes(pending)) this.conversation.load(QUIETLY);
      },
      () => (this.thread = this.thread.filter((each) => each !== pending)),
    );
  }

  private scrollToEnd() {
    setTimeout(() => void this.content?.scrollToBottom(300), 150);
  }
}
