import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewDidEnter } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add, arrowBack, chevronBack, timerOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import type { WorkflowGroupRecord } from '../../../model/automations';
import type { DeviceGroup, IrAppliance } from '../../../model/ir-appliances';
import {
  SWITCH_ACTION_TYPES,
  UNCHOSEN,
  readTriggerType,
  sensorOf,
  watchedDevice,
} from '../../../model/triggers';
import type { TriggerEntry, WorkflowRecord } from '../../../model/triggers';
import { airConditionersByRoom, draftOf, newAction } from '../../../model/workflow-actions';
import type { ActionScene } from '../../../model/workflow-actions';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { TriggerDisplayPipe } from '../trigger-display.pipe';

/** The triggers of one workflow group. */
@Component({
  selector: 'page-config-workflow',
  templateUrl: './config-workflow.page.html',
  styleUrl: './config-workflow.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonSpinner,
    IonTitle,
    IonToolbar,
    TranslatePipe,
    TriggerDisplayPipe,
  ],
})
export class ConfigWorkflowPage implements ViewDidEnter {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

  private readonly state = this.navigation.state<{
    is_edit: boolean;
    w_group: string;
    w_room: string;
    all_workflows: WorkflowGroupRecord[];
    my_sboards: DeviceGroup[];
    starts_at: number;
    ends_at: number;
    scenes: ActionScene[];
  }>();
  protected readonly is_edit = !!this.state.is_edit;
  private readonly w_group = this.state.w_group!;
  private readonly rooms = this.state.my_sboards ?? [];
  private readonly scenes = this.state.scenes ?? [];
  private all_remotes?: Record<string, IrAppliance[]>;
  protected all_triggers: TriggerEntry[] = [];
  protected isLoading = true;

  constructor() {
    addIcons({ add, 'arrow-back': arrowBack, 'chevron-back': chevronBack, 'timer-outline': timerOutline });
    if (this.is_edit) this.loadRemotes(() => this.loadTriggers());
  }

  ionViewDidEnter() {
    if (!this.w_group) this.goBack();
    else if (!this.is_edit && this.isLoading) this.loadRemotes(() => this.openTrigger());
  }

  /** Without them an action on one of them could neither be shown nor kept. */
  private loadRemotes(then: () => unknown) {
    const done = () => (this.isLoading = false);
    this.data.getIrAppliances(
      this.local.getCurrentHome(),
      ({ appliances }) => {
        this.all_remotes = airConditionersByRoom(appliances);
        if (!this.is_edit) done();
        then();
      },
      done,
    );
  }

  private loadTriggers() {
    const done = () => (this.isLoading = false);
    this.data.getAllWorkflows(
      this.w_group,
      (workflows) => {
        done();
        this.all_triggers = workflows.map((workflow) => this.entryOf(workflow));
      },
      done,
    );
  }

  private entryOf(workflow: WorkflowRecord): TriggerEntry {
    const { trigger_meta, w_type, w_actions = [], ...record } = workflow;
    const choices = { rooms: this.rooms, remotes: this.all_remotes ?? {}, scenes: this.scenes };
    return {
      ...record,
      ...readTriggerType(w_type),
      trigger_meta: SWITCH_ACTION_TYPES[Number(trigger_meta) - 1] ?? '',
      trigger_device: watchedDevice(workflow, this.rooms),
      actions: w_actions.map((action) => draftOf(action, choices)),
    };
  }

  /** The list may have been loaded anew since. */
  private get w_ind() {
    return this.state.all_workflows?.findIndex(({ _id }) => _id === this.w_group) ?? -1;
  }

  protected hasValue = ({ sensor_type }: TriggerEntry) =>
    sensor_type !== UNCHOSEN && !!sensorOf(sensor_type).range;

  /** Opens the editor on a trigger or, without one, for a new one. */
  protected async openTrigger(trigger?: TriggerEntry): Promise<void> {
    if (!this.all_remotes) return this.loadRemotes(() => this.openTrigger(trigger));
    const { w_room, all_workflows, starts_at, ends_at } = this.state;
    const { all_triggers, w_ind } = this;
    const room = this.rooms.findLast(({ room_id }) => room_id && room_id === w_room);
    await this.navigation.open('NewTriggerPage', {
      ...{ w_group: this.w_group, w_room, all_workflows, w_ind, starts_at, ends_at },
      ...{ scenes: this.scenes, all_rooms: this.rooms, all_remotes: this.all_remotes, all_triggers },
      ...(trigger
        ? {
            trigger_index: all_triggers.indexOf(trigger),
            workflow: trigger._id,
            sensor_type: trigger.sensor_type,
            trigger_type: trigger.trigger_type,
            trigger_value: trigger.trigger_value,
            trigger_device: trigger.trigger_device,
            actions: trigger.actions,
          }
        : { trigger_index: all_triggers.length, actions: [newAction(room)] }),
    });
    this.loadTriggers();
  }

  protected toggle(trigger: TriggerEntry) {
    const enabled = !trigger.enabled;
    this.data.postEditWorkflow({ ...this.idsOf(trigger), workflow: { enabled } }, () => {
      trigger.enabled = enabled;
      void this.toasts.bottomToast_Short(this.translate.instant('common.done'));
    });
  }

  private idsOf = ({ _id, trigger_device, device_id }: TriggerEntry) => ({
    workflow_id: _id,
    device_id: trigger_device?.id ?? device_id,
  });

  protected openHistory({ _id, action_result }: TriggerEntry) {
    void this.navigation.open<unknown>('WorkflowHistoryPage', { wflow: _id, action_result });
  }

  protected deleteTrigger(trigger: TriggerEntry) {
    const text = (key: string) => this.translate.instant(`ConfigWorkflowPage.${key}`);
    this.confirmDelete(text('deleteTrigger'), text('deleteTriggerText'), () =>
      this.data.postDeleteWorkflow(
        this.idsOf(trigger),
        () => (this.all_triggers = this.all_triggers.filter((entry) => entry !== trigger)),
      ),
    );
  }

  protected deleteGroup() {
    const text = (key: string) => this.translate.instant(`ConfigWorkflowPage.${key}`);
    this.confirmDelete(`${text('deleteWorkflow')}?`, text('deleteWorkflowText'), () =>
      this.data.postDeleteWorkflowGroup({ group: this.w_group }, () => {
        if (this.w_ind >= 0) this.state.all_workflows!.splice(this.w_ind, 1);
        this.goBack();
        void this.toasts.bottomToast_Short(text('deleted'));
      }),
    );
  }

  private confirmDelete(header: string, message: string, remove: () => unknown) {
    const text = (key: string) => this.translate.instant(`common.${key}`);
    void this.alerts.showConfirm(header, message, text('cancel'), text('delete'), () => undefined, remove);
  }

  protected editGroup() {
    const { all_workflows } = this.state;
    void this.navigation.push('EditWorkflowPage', { all_workflows, w_ind: this.w_ind });
  }

  protected goBack() {
    void this.navigation.navigateRoot('ScenesPage', { select: 'workflows' });
  }
}
