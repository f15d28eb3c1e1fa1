import { DatePipe } from '@angular/common';
import { Component, Input, inject } from '@angular/core';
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
import { thisScreen } from '../../../core/this-screen';
import { historyRows, isHeading } from '../../../model/run-history';
import type { HistoryRow, ScheduleRun } from '../../../model/run-history';
import { DataService } from '../../../services/data/data.service';
import { readingOf } from '../../../services/data/reading';
import { AlertService } from '../../../services/ui/alert.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';

const LIMIT = 20;
const REPORTABLE = 'Internal Server Error';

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
    ReadStateComponent,
  ],
})
export default class ScheduleHistoryPage implements ViewDidEnter {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly navigation = inject(NavigationService);
  readonly screen = thisScreen();

  @Input() is_routine = false;
  @Input() id?: string;

  /** The latest runs; further ones join them as the user scrolls. */
  protected readonly rows = readingOf(() => this.getHistory([]));
  protected hasMore = true;
  private offset = 0;
  protected readonly isHeading = isHeading;

  constructor() {
    addIcons({ 'chevron-forward': chevronForward });
  }

  async ionViewDidEnter() {
    if (this.id) return;
    await this.alerts.tell({ text: 'Error' }, { text: "The Schedule/Routine doesn't exist" });
    await this.screen.close();
  }

  protected get what() {
    return this.is_routine ? 'Routine' : 'Schedule';
  }

  private async getHistory(rows: HistoryRow[], calls = this.data.ask) {
    const { id, offset } = this;
    if (!id) return [];
    const call = this.is_routine ? calls.getRoutineHistory : calls.getScheduleHistory;
    const runs = await call(id, LIMIT, offset);
    if (!runs) return undefined;
    this.hasMore = runs.length > 0;
    this.offset += LIMIT;
    rows.push(...historyRows(runs, rows));
    return rows;
  }

  protected async showMore(rows: HistoryRow[], scroll: IonInfiniteScroll) {
    await this.getHistory(rows, this.data.quietly);
    await scroll.complete();
  }

  protected async tellOutcome({ success, fail_reason = '' }: ScheduleRun) {
    if (success)
      return this.alerts.tell({ text: 'Success' }, { text: 'The action was successfully executed' });
    const title = { text: 'Fail Reason' };
    const message = { text: fail_reason };
    if (fail_reason !== REPORTABLE) return this.alerts.tell(title, message);
    const question = { title, message, ok: { text: 'Report' }, cancel: { text: 'Okay' }, isOkFirst: true };
    if (await this.alerts.confirm(question)) await this.report();
  }

  private async report() {
    // The form is a page: it would open unseen below this screen and those that lead here.
    await this.navigation.closeAll();
    await this.navigation.push('CreateTicketPage', {
      all_tickets: [],
      issueType: 'software',
      issueTitle: 'Schedule/Routine was not executed',
    });
  }
}
