import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewDidEnter } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { WorkflowGroupRecord } from '../../../model/automations';
import { hhmmOf, hhmmToTimeString } from '../../../model/time';
import { DataService } from '../../../services/data/data.service';
import { ToastService } from '../../../services/ui/toast.service';
import { TimeFieldComponent } from '../../../shared/time-field.component';

/** Changes a workflow group's name and hours. */
@Component({
  selector: 'page-edit-workflow',
  templateUrl: './edit-workflow.page.html',
  imports: [
    FormsModule,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonInput,
    IonTitle,
    IonToolbar,
    TimeFieldComponent,
    TranslatePipe,
  ],
})
export class EditWorkflowPage implements ViewDidEnter {
  private readonly data = inject(DataService);
  private readonly navigation = inject(NavigationService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

  private readonly state = this.navigation.state<{ all_workflows: WorkflowGroupRecord[]; w_ind: number }>();
  private readonly group = this.state.all_workflows?.[this.state.w_ind ?? 0];
  protected name = this.group?.name ?? '';
  protected start_time = this.group && hhmmToTimeString(this.group.starts_at, true);
  protected end_time = this.group && hhmmToTimeString(this.group.ends_at, true);

  ionViewDidEnter() {
    if (!this.group) void this.navigation.navigateRoot('ScenesPage');
  }

  protected get isReady() {
    const { name, start_time, end_time } = this;
    return !!name && !!start_time && !!end_time && start_time !== end_time;
  }

  protected saveGroup() {
    const group = this.group!;
    const change = {
      name: this.name,
      starts_at: hhmmOf(this.start_time!),
      ends_at: hhmmOf(this.end_time!),
    };
    this.data.postEditWorkflowGroup({ group: group._id, ...change }, () => {
      Object.assign(group, change);
      void this.navigation.pop();
      void this.toasts.bottomToast_Short(this.translate.instant('EditWorkflowPage.saved'));
    });
  }
}
