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
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import type { WorkflowGroupRecord } from '../../../model/automations';
import { withChanges } from '../../../model/changes';
import { hhmmOf, hhmmToTimeString } from '../../../model/time';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { ToastService } from '../../../services/ui/toast.service';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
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
    SendsDirective,
    TimeFieldComponent,
    TranslatePipe,
  ],
})
export default class EditWorkflowPage {
  private readonly data = inject(DataService);
  private readonly home_id = inject(LocalService).getCurrentHome()!;
  private readonly screen = thisScreen();
  private readonly text = textsOf('EditWorkflowPage');
  private readonly toasts = inject(ToastService);

  readonly given = inject(NavigationService).given<{ group: WorkflowGroupRecord }>();
  private readonly group = this.given.group;
  /** As the form was filled from it. */
  private readonly read = { ...this.group };
  protected name = this.group.name;
  protected start_time = hhmmToTimeString(this.group.starts_at, true);
  protected end_time = hhmmToTimeString(this.group.ends_at, true);
  protected readonly saving = new Sending();

  protected get isReady() {
    const { name, start_time, end_time } = this;
    return !!name && !!start_time && !!end_time && start_time !== end_time;
  }

  protected saveGroup() {
    return this.saving.run(async () => {
      const groups = await this.data.ask.getAllWorkflowGroups(this.home_id);
      if (!groups) return;
      // One that is gone is refused by the backend, which says so.
      const now = groups.find(({ _id }) => _id === this.group._id) ?? {};
      const edited = {
        name: this.name,
        starts_at: hhmmOf(this.start_time),
        ends_at: hhmmOf(this.end_time),
      };
      const change = withChanges(now, this.read, edited);
      const sent = { group: this.group._id, ...change };
      if ((await this.data.ask.postEditWorkflowGroup(sent)) === undefined) return;
      Object.assign(this.group, change);
      void this.toasts.bottomToast_Short(this.text('saved'));
      await this.screen.close();
    });
  }
}
