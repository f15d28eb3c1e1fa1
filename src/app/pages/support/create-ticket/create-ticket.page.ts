import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { UserDevice } from '../../../model/device';
import { ISSUES, ISSUE_TYPES, MAX_COMMENT, newTicket } from '../../../model/tickets';
import type { TicketRecord, TicketType } from '../../../model/tickets';
import { thisScreen } from '../../../core/this-screen';
import { textsOf } from '../../../services/texts';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { reading } from '../../../services/data/reading';
import { AlertService } from '../../../services/ui/alert.service';
import type { DoCheck } from '@angular/core';
import type { HomeDevices } from '../../../model/device';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { ToastService } from '../../../services/ui/toast.service';

interface DeviceChoice {
  label: string;
  device: UserDevice;
}

/** The form of a complaint: what it is about, which device, and what happened. */
@Component({
  selector: 'page-create-ticket',
  templateUrl: './create-ticket.page.html',
  styleUrl: './create-ticket.page.css',
  imports: [
    FormsModule,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonInput,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonSpinner,
    IonTextarea,
    IonTitle,
    IonToolbar,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class CreateTicketPage implements DoCheck {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly alerts = inject(AlertService);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('CreateTicketPage');
  private readonly screen = thisScreen();
  protected readonly sending = new Sending();

  readonly given = this.navigation.state<{
    all_tickets: TicketRecord[];
    issueType: TicketType;
    issueTitle: string;
  }>();
  protected readonly limit = MAX_COMMENT;
  protected type?: TicketType = this.given.issueType || undefined;
  protected issue = this.given.issueTitle ?? '';
  protected title = this.issue;
  protected description = '';
  protected chosen?: DeviceChoice;
  protected readonly devices = reading<HomeDevices>((ok, err) =>
    this.data.getSboards(this.local.getCurrentHome(), '', ok, err, { loader: false }),
  );
  private isDeviceWanted = false;

  /** Whoever asked for the devices before they were there is shown them as soon as they are. */
  ngDoCheck() {
    if (this.isDeviceWanted && this.devices.state !== 'waiting') void this.chooseDevice();
  }

  protected get typeText() {
    return ISSUE_TYPES.find(({ key }) => key === this.type)?.text;
  }

  /** The user names the issue where the list has none that fits. */
  protected get hasOwnTitle() {
    return this.type === 'other' || this.issue === 'other';
  }

  protected async chooseType() {
    const type = await this.choose('Issue Type', ISSUE_TYPES, ({ text }) => text);
    if (!type) return;
    this.type = type.key;
    this.issue = this.title = type.key === 'other' ? 'Other' : '';
  }

  protected async chooseDevice() {
    const { state, value } = this.devices;
    // A tap after a failure asks the backend again; it has told of the failure itself.
    if (state === 'failed' && !this.isDeviceWanted) this.devices.load();
    this.isDeviceWanted = this.devices.state === 'waiting';
    if (!value || !this.screen.isShown) return;
    const choices = [...value.rooms, { room_name: '', devices: value.other_devices }].flatMap(
      ({ room_name, devices }) =>
        devices.map((device) => ({
          device,
          label: room_name ? `${device.device_name} in ${room_name}` : device.device_name,
        })),
    );
    this.chosen = (await this.choose('Devices', choices, ({ label }) => label)) ?? this.chosen;
  }

  protected async chooseIssue() {
    const issue = await this.choose('Issue Title', ISSUES[this.type!], ({ title }) => title);
    if (issue) this.issue = this.title = issue.title;
  }

  protected submit() {
    const { type, issue, title, description, chosen } = this;
    if (type === 'other' && !title) return this.refuse('titleError');
    if (type === 'hardware' && !chosen) return this.refuse('deviceError');
    const ticket = newTicket({ type: type!, issue, title, device: chosen?.device, description });
    void this.sending.run(async () => {
      const made = await this.data.ask.postCreateTicket(ticket);
      if (!made) return;
      this.given.all_tickets?.push({ ...ticket, _id: made._id });
      void this.toasts.bottomToast_Short(this.text('success'));
      await this.screen.close();
    });
  }

  private refuse(text: 'titleError' | 'deviceError') {
    void this.toasts.bottomToast_Short(this.text(text));
  }

  private choose<Choice>(header: string, choices: readonly Choice[], textOf: (choice: Choice) => string) {
    // The devices would open over what the user has gone on to.
    this.isDeviceWanted = false;
    return this.alerts.choose(
      choices.map((choice) => ({ text: { text: textOf(choice) }, value: choice })),
      { text: header },
    );
  }
}
