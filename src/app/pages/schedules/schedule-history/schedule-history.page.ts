import { DatePipe } from '@angular/common';
import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewDidEnter } from '@ionic/angular';
import { addIcons } from 'ionicons';
import { chevronForward } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { historyRows, isHeading } from '../../../model/run-history';
import type { HistoryRow, ScheduleRun } from '../../../model/run-history';
import { DataService } from '../../../services/data/data.service';
import { AlertService } from '../../../services/ui/alert.service';

const LIMIT = 20;
const REPORTABLE = 'Internal Server Error';
/** Where the page fills the screen, there is nothing beside it to tap. */
const PHONE_WIDTH = 650;

/** When a schedule or routine ran, and what came of it. */
@Component({
  selector: 'page-schedule-history',
  templateUrl: './schedule-history.page.html',
  styleUrls: ['../../../shared/run-list.css', './schedule-history.page.css'],
  imports: [
    DatePipe,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonInfiniteScroll,
    IonInfiniteScrollContent,
    IonTitle,
    IonToolbar,
  ],
})
export class ScheduleHistoryPage implements OnInit, ViewDidEnter {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  protected readonly navigation = inject(NavigationService);

  @Input() is_routine = false;
  @Input() id?: string;

  protected rows: HistoryRow[] = [];
  protected hasMore = true;
  private offset = 0;
  protected readonly isHeading = isHeading;
  protected readonly hasClose = screen.width <= PHONE_WIDTH;

  constructor() {
    addIcons({ 'chevron-forward': chevronForward });
  }

  ngOnInit() {
    if (this.id) return this.getHistory(this.id);
    void this.alerts.showAlert('Error', "The Schedule/Routine doesn't exist");
  }

  ionViewDidEnter() {
    if (!this.id) void this.navigation.close(0);
  }

  protected get what() {
    return this.is_routine ? 'Routine' : 'Schedule';
  }

  protected getHistory(id: string, scroll?: IonInfiniteScroll) {
    const end = () => void scroll?.complete();
    const show = (runs: ScheduleRun[] | null) => {
      end();
      this.hasMore = !!runs?.length;
      this.rows.push(...historyRows(runs ?? [], this.rows));
      this.offset += LIMIT;
    };
    const call = this.is_routine ? this.data.getRoutineHistory : this.data.getScheduleHistory;
    call(id, LIMIT, this.offset, show, end, { loader: !scroll });
  }

  protected tellOutcome({ success, fail_reason = '' }: ScheduleRun) {
    if (success) void this.alerts.showAlert('Success', 'The action was successfully executed');
    else if (fail_reason === REPORTABLE)
      void this.alerts.showConfirmWithCustomButtons('Fail Reason', fail_reason, [
        { text: 'Report', handler: () => this.report() },
        { text: 'Okay', role: 'cancel' },
      ]);
    else void this.alerts.showAlert('Fail Reason', fail_reason);
  }

  private report() {
    void this.navigation.push('CreateTicketPage', {
      all_tickets: [],
      issueType: 'software',
      issueTitle: 'Schedule/Routine was not executed',
    });
  }
}
