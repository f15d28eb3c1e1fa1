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
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmarkCircle, chevronForward } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { isHeading, rowsByDay } from '../../../model/run-history';
import type { DayHeading } from '../../../model/run-history';
import { failCount } from '../../../model/workflow-runs';
import type { WorkflowMessages, WorkflowRunRecord } from '../../../model/workflow-runs';
import { DataService } from '../../../services/data/data.service';

const LIMIT = 20;
/** Where the page fills the screen, there is nothing beside it to tap. */
const PHONE_WIDTH = 650;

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
    TranslatePipe,
  ],
})
export class WorkflowHistoryPage implements OnInit {
  private readonly data = inject(DataService);
  protected readonly navigation = inject(NavigationService);

  /** The workflow's id. */
  @Input({ required: true }) wflow!: string;
  @Input() action_result?: WorkflowMessages;

  protected history_data: (WorkflowRunRecord | DayHeading)[] = [];
  protected hasMore = true;
  private offset = 0;
  protected readonly failCount = failCount;
  protected readonly isHeading = isHeading;
  protected readonly hasClose = screen.width <= PHONE_WIDTH;

  constructor() {
    addIcons({ 'checkmark-circle': checkmarkCircle, 'chevron-forward': chevronForward });
  }

  ngOnInit() {
    this.getHistory();
  }

  protected getHistory(scroll?: IonInfiniteScroll) {
    const end = () => void scroll?.complete();
    const show = (runs: WorkflowRunRecord[] | null) => {
      end();
      this.hasMore = !!runs?.length;
      if (!runs?.length) return;
      this.offset += LIMIT;
      const listed = runs.filter(({ action_result }) => action_result?.length);
      this.history_data.push(...rowsByDay(listed, this.history_data, ({ createdAt }) => createdAt));
    };
    this.data.getWorkflowHistory(this.wflow, LIMIT, this.offset, show, end, { loader: !scroll });
  }

  protected openDetails(run: WorkflowRunRecord) {
    if (run._id)
      void this.navigation.open('WflowHistoryDetailsPage', { w: run, messages: this.action_result });
  }
}
