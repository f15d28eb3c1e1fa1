import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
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
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { UserDevice } from '../../../model/device';
import { ISSUES, ISSUE_TYPES, MAX_COMMENT, newTicket } from '../../../model/tickets';
import type { TicketRecord, TicketType } from '../../../model/tickets';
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
    TranslatePipe,
  ],
})
export class CreateTicketPage {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly sheets = inject(ActionSheetController);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

  private readonly opened = this.navigation.state<{
    all_tickets: TicketRecord[];
    issueType: TicketType;
    issueTitle: string;
  }>();
  protected readonly limit = MAX_COMMENT;
  protected type?: TicketType = this.opened.issueType || undefined;
  protected issue = this.opened.issueTitle ?? '';
  protected title = this.issue;
  protected description = '';
  protected chosen?: DeviceChoice;
  private devices: DeviceChoice[] = [];
  protected isLoadingDevices = true;

  constructor() {
    this.data.getSboards(
      this.local.getCurrentHome(),
      '',
      ({ rooms, other_devices }) => {
        this.isLoadingDevices = false;
        this.devices = [...rooms, { room_name: '', devices: other_devices }].flatMap(
          ({ room_name, devices }) =>
            devices.map((device) => ({
              device,
              label: room_name ? `${device.device_name} in ${room_name}` : device.device_name,
            })),
        );
      },
      () => (this.isLoadingDevices = false),
      { loader: false },
    );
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
    this.chosen = (await this.choose('Devices', this.devices, ({ label }) => label)) ?? this.chosen;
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
    this.data.postCreateTicket(ticket, ({ _id }) => {
      this.opened.all_tickets?.push({ ...ticket, _id });
      void this.navigation.pop();
      void this.toasts.bottomToast_Short(this.translate.instant('CreateTicketPage.success'));
    });
  }

  private refuse(text: string) {
    void this.toasts.bottomToast_Short(this.translate.instant('CreateTicketPage.' + text));
  }

  private async choose<Choice>(
    header: string,
    choices: readonly Choice[],
    textOf: (choice: Choice) => string,
  ): Promise<Choice | undefined> {
    const buttons = choices.map((choice) => ({ text: textOf(choice), data: choice }));
    const sheet = await this.sheets.create({ header, buttons });
    await sheet.present();
    return (await sheet.onWillDismiss<Choice>()).data;
  }
}
