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
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmarkCircle, chevronForward } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { isHeading, rowsByDay } from '../../../model/run-history';
import type { DayHeading } from '../../../model/run-history';
import { failCount } from '../../../model/workflow-runs';
import type { WorkflowMessages, WorkflowRunRecord } from '../../../model/workflow-runs';
import { DataService } from '../../../services/data/data.service';
import { readingOf } from '../../../services/data/reading';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';

const LIMIT = 20;

/** When a workflow ran, and how many of its actions worked. */
@Component({
  selector: 'page-workflow-history',
  templateUrl: './workflow-history.page.html',
  styleUrls: ['../../../shared/run-list.css', './workflow-history.page.css'],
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
    TranslatePipe,
  ],
})
export default class WorkflowHistoryPage {
  private readonly data = inject(DataService);
  private readonly navigation = inject(NavigationService);
  readonly screen = thisScreen();

  /** The workflow's id. */
  @Input({ required: true }) wflow!: string;
  @Input() action_result?: WorkflowMessages;

  /** The latest runs; further ones join them as the user scrolls. */
  protected readonly history_data = readingOf(() => {
    this.offset = 0;
    return this.getHistory([]);
  });
  protected hasMore = true;
  private offset = 0;
  protected readonly failCount = failCount;
  protected readonly isHeading = isHeading;

  constructor() {
    addIcons({ 'checkmark-circle': checkmarkCircle, 'chevron-forward': chevronForward });
  }

  /** Reads on until there is something to scroll: many runs may have done nothing, and those aren't listed. */
  private async getHistory(rows: (WorkflowRunRecord | DayHeading)[], data = this.data.ask) {
    const enough = rows.length + LIMIT;
    do {
      const runs = await data.getWorkflowHistory(this.wflow, LIMIT, this.offset);
      if (!runs) return undefined;
      this.hasMore = runs.length > 0;
      this.offset += LIMIT;
      data = this.data.quietly;
      const listed = runs.filter(({ action_result }) => action_result?.length);
      rows.push(...rowsByDay(listed, rows, ({ createdAt }) => createdAt));
    } while (this.hasMore && rows.length < enough && this.screen.isOpen);
    return rows;
  }

  protected async showMore(rows: (WorkflowRunRecord | DayHeading)[], scroll: IonInfiniteScroll) {
    await this.getHistory(rows, this.data.quietly);
    await scroll.complete();
  }

  protected openDetails(run: WorkflowRunRecord) {
    if (run._id)
      void this.navigation.open('WflowHistoryDetailsPage', { w: run, messages: this.action_result });
  }
}
