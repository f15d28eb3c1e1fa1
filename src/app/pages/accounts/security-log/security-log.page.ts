import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { LogPeriod, startOfPeriod } from '../../../model/accounts';
import type { SecurityEvent } from '../../../model/accounts';
import { reading } from '../../../services/data/reading';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { DataService } from '../../../services/data/data.service';

const TYPES: Record<number, { heading: string; text: string } | undefined> = {
  1: { heading: 'Login', text: 'SecurityLogPage.login' },
  2: { heading: 'Logout', text: 'SecurityLogPage.logout' },
  3: { heading: 'Reset Password', text: 'SecurityLogPage.reset' },
  4: { heading: 'Updated Password', text: 'SecurityLogPage.update' },
};

/** When, and from where, the account was entered, left or given another password. */
@Component({
  selector: 'page-security-log',
  templateUrl: './security-log.page.html',
  styleUrl: './security-log.page.css',
  imports: [
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonSelect,
    IonSelectOption,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class SecurityLogPage {
  private readonly data = inject(DataService);

  protected readonly types = TYPES;
  protected readonly periods = [
    { value: LogPeriod.WEEK, text: 'last7Days' },
    { value: LogPeriod.MONTH, text: 'lastMonth' },
    { value: LogPeriod.TWO_MONTHS, text: 'lastTwoMonths' },
  ];
  private readonly endDate = Date.now();
  protected logs: LogPeriod = LogPeriod.WEEK;
  protected readonly log = reading<{ response: SecurityEvent[] }>((ok, err) =>
    this.data.getAuthLogs({ timeFrom: startOfPeriod(this.logs).getTime(), timeTo: this.endDate }, ok, err),
  );

  protected show(period: LogPeriod) {
    this.logs = period;
    this.log.restart();
  }
}
