import { DatePipe } from '@angular/common';
import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmarkCircle, closeCircle } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import { resultSentence, runCondition } from '../../../model/workflow-runs';
import type { ActionResult, WorkflowMessages, WorkflowRunRecord } from '../../../model/workflow-runs';
import { AlertService } from '../../../services/ui/alert.service';

/** One run of a workflow: what set it off, and what became of each action. */
@Component({
  selector: 'page-wflow-history-details',
  templateUrl: './wflow-history-details.page.html',
  styleUrl: './wflow-history-details.page.css',
  imports: [
    DatePipe,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export default class WflowHistoryDetailsPage implements OnInit {
  private readonly alerts = inject(AlertService);
  readonly screen = thisScreen();

  @Input({ required: true }) w!: WorkflowRunRecord;
  @Input() messages?: WorkflowMessages;

  protected results: { result: ActionResult; sentence: string }[] = [];
  protected readonly condition = runCondition;

  constructor() {
    addIcons({ 'checkmark-circle': checkmarkCircle, 'close-circle': closeCircle });
  }

  ngOnInit() {
    this.results = (this.w.action_result ?? []).map((result) => ({
      result,
      sentence: resultSentence(result),
    }));
  }

  protected tellOutcome({ _id, is_success }: ActionResult) {
    if (is_success) return this.alerts.tell('common.success', 'WflowHistoryDetailsPage.successActionDesc');
    const { error = '' } = this.messages?.messages?.findLast(({ actionId }) => actionId === _id) ?? {};
    return this.alerts.tell('WflowHistoryDetailsPage.failedAction', { text: error });
  }
}
