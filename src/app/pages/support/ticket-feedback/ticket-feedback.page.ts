import { Component, Input, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { star, starOutline } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import { MAX_COMMENT } from '../../../model/tickets';
import { textsOf } from '../../../services/texts';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { DataService } from '../../../services/data/data.service';
import { ToastService } from '../../../services/ui/toast.service';

/** How well a complaint was dealt with, in stars and words. */
@Component({
  selector: 'page-ticket-feedback',
  templateUrl: './ticket-feedback.page.html',
  styleUrl: './ticket-feedback.page.css',
  imports: [
    FormsModule,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonTextarea,
    IonTitle,
    IonToolbar,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class TicketFeedbackPage {
  private readonly data = inject(DataService);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('TicketFeedbackPage');
  readonly screen = thisScreen();
  protected readonly sending = new Sending();

  @Input() ticket_id = '';

  protected readonly stars = [1, 2, 3, 4, 5];
  protected readonly limit = MAX_COMMENT;
  protected rating = 0;
  protected message = '';

  constructor() {
    addIcons({ star, 'star-outline': starOutline });
  }

  protected submit() {
    const { ticket_id: ticket_no, rating, message } = this;
    return this.sending.run(async () => {
      const reply = await this.data.ask.postSendTicketFeedback({ ticket_no, rating, message });
      if (reply === undefined) return;
      void this.toasts.bottomToast_Short(this.text('thanks'));
      await this.screen.close();
    });
  }
}
