import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import type { TicketRecord } from '../../../model/tickets';
import { reading } from '../../../services/data/reading';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import type { Reading } from '../../../services/data/reading';
import { DataService } from '../../../services/data/data.service';
import { TicketLineComponent } from '../ticket-line.component';

/** What the user has complained about, and how far each complaint is. */
@Component({
  selector: 'page-tickets-list',
  templateUrl: './tickets-list.page.html',
  styleUrl: './tickets-list.page.css',
  imports: [
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonFab,
    IonFabButton,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonTitle,
    IonToolbar,
    TicketLineComponent,
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class TicketsListPage {
  private readonly data = inject(DataService);
  private readonly navigation = inject(NavigationService);

  protected readonly tickets: Reading<TicketRecord[]> = reading<TicketRecord[]>((ok, err) =>
    this.data.getAllTickets(
      (tickets) => {
        // The form of a new ticket may hold the list already, and adds to it.
        const { value: all = [] } = this.tickets;
        all.splice(0, all.length, ...(Array.isArray(tickets) ? tickets : []));
        ok(all);
      },
      err,
      { loader: !this.tickets?.value },
    ),
  );

  constructor() {
    addIcons({ add });
  }

  /** The new ticket is added to the list itself. */
  protected create() {
    void this.navigation.push('CreateTicketPage', { all_tickets: this.tickets.value });
  }

  protected async open(ticket: TicketRecord) {
    await this.navigation.open('TicketDetailsPage', { ticket });
    this.tickets.load();
  }

  protected rate({ _id }: TicketRecord) {
    void this.navigation.open('TicketFeedbackPage', { ticket_id: _id });
  }
}
