import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewDidEnter, ViewWillEnter } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add, arrowBack, chevronBack, timerOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import type { WorkflowGroupRecord } from '../../../model/automations';
import {
  SWITCH_ACTION_TYPES,
  UNCHOSEN,
  readTriggerType,
  sensorOf,
  watchedDevice,
} from '../../../model/triggers';
import type { TriggerEntry, WorkflowRecord } from '../../../model/triggers';
import { draftOf, newAction } from '../../../model/workflow-actions';
import type { ActionChoices } from '../../../model/workflow-actions';
import { DataService } from '../../../services/data/data.service';
import { readingOf } from '../../../services/data/reading';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { HomeAutomations } from '../../../shared/home-automations.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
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
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    SendsDirective,
    TranslatePipe,
    TriggerDisplayPipe,
  ],
})
export default class ConfigWorkflowPage implements ViewWillEnter, ViewDidEnter {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly lists = inject(HomeAutomations);
  private readonly navigation = inject(NavigationService);
  private readonly screen = thisScreen();
  private readonly text = textsOf('ConfigWorkflowPage');
  private readonly common = textsOf('common');
  private readonly toasts = inject(ToastService);
  private readonly home_id = inject(LocalService).getCurrentHome()!;

  readonly given = this.navigation.given<{ group: WorkflowGroupRecord; is_edit?: boolean }>();
  protected readonly is_edit = !!this.given.is_edit;
  protected readonly triggers = readingOf(() => this.read());
  private choices!: ActionChoices;
  /** A new workflow begins with its first trigger, once the page stands still and knows what there is. */
  private hasBegun = this.is_edit;
  private hasEntered = false;
  protected readonly deleting = new Sending();
  protected readonly opening = new Sending();

  constructor() {
    addIcons({ add, 'arrow-back': arrowBack, 'chevron-back': chevronBack, 'timer-outline': timerOutline });
  }

  ionViewWillEnter() {
    this.lists.renew(this.triggers);
  }

  ionViewDidEnter() {
    this.hasEntered = true;
    this.begin();
  }

  private begin() {
    const { value } = this.triggers;
    if (this.hasBegun || !this.hasEntered || !value || !this.screen.isShown) return;
    this.hasBegun = true;
    void this.edit(this.group, value);
  }

  /** The Scenes tab's own record, though its list may have been loaded anew since. */
  private get group() {
    const { group } = this.given;
    return this.lists.all_workflows.find(({ _id }) => _id === group._id) ?? group;
  }

  private async read(): Promise<TriggerEntry[] | undefined> {
    const [choices, workflows] = await Promise.all([
      this.lists.choices({ allRooms: true }),
      this.data.quietly.getAllWorkflows(this.group._id),
    ]);
    if (!choices || !workflows) return undefined;
    this.choices = choices;
    setTimeout(() => this.begin());
    return workflows.map((workflow) => this.entryOf(workflow));
  }

  private entryOf(workflow: WorkflowRecord): TriggerEntry {
    const { trigger_meta, w_type, w_actions = [], ...record } = workflow;
    return {
      ...record,
      ...readTriggerType(w_type),
      trigger_meta: SWITCH_ACTION_TYPES[Number(trigger_meta) - 1] ?? '',
      trigger_device: watchedDevice(workflow, this.choices.rooms),
      actions: w_actions.map((action) => draftOf(action, this.choices)),
    };
  }

  protected hasValue = ({ sensor_type }: TriggerEntry) =>
    sensor_type !== UNCHOSEN && !!sensorOf(sensor_type).range;

  /** Takes over what another phone has changed of the workflow, so that no save undoes it. */
  private async readGroup(): Promise<WorkflowGroupRecord | undefined> {
    const groups = await this.data.ask.getAllWorkflowGroups(this.home_id);
    if (!groups) return undefined;
    const now = groups.find(({ _id }) => _id === this.group._id);
    if (now) return Object.assign(this.group, now);
    await this.leaveDeleted();
    return undefined;
  }

  /** Opens the editor on a trigger or, without one, for a new one. */
  protected openTrigger(all_triggers: TriggerEntry[], trigger?: TriggerEntry) {
    return this.opening.run(async () => {
      const [group, stored] = await Promise.all([this.readGroup(), this.read()]);
      if (!group || !stored || !this.screen.isShown) return;
      all_triggers.splice(0, all_triggers.length, ...stored);
      const now = stored.find(({ _id }) => _id === trigger?._id);
      if (trigger && !now) return;
      await this.edit(group, all_triggers, now);
    });
  }

  private async edit(group: WorkflowGroupRecord, all_triggers: TriggerEntry[], trigger?: TriggerEntry) {
    const { _id: w_group, room_id: place } = group;
    const { rooms: all_rooms, remotes: all_remotes, scenes } = this.choices;
    const w_room = place?._id ?? '';
    const room = all_rooms.find(({ room_id }) => room_id === w_room);
    await this.navigation.open('NewTriggerPage', {
      ...{ w_group, w_room, scenes, all_rooms, all_remotes, all_triggers },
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
    this.triggers.load();
  }

  protected async toggle(trigger: TriggerEntry) {
    const enabled = !trigger.enabled;
    const change = { ...this.idsOf(trigger), workflow: { enabled } };
    if ((await this.data.ask.postEditWorkflow(change)) === undefined) return;
    trigger.enabled = enabled;
    // An older list may still be on its way.
    this.triggers.load();
    void this.toasts.bottomToast_Short(this.common('done'));
  }

  private idsOf = ({ _id, trigger_device, device_id }: TriggerEntry) => ({
    workflow_id: _id,
    device_id: trigger_device?.id ?? device_id,
  });

  protected openHistory({ _id, action_result }: TriggerEntry) {
    void this.navigation.open('WorkflowHistoryPage', { wflow: _id, action_result });
  }

  protected deleteTrigger(all: TriggerEntry[], trigger: TriggerEntry) {
    return this.deleting.run(async () => {
      const question = {
        title: 'ConfigWorkflowPage.deleteTrigger',
        message: 'ConfigWorkflowPage.deleteTriggerText',
        ok: 'common.delete',
      } as const;
      if (!(await this.alerts.confirm(question))) return;
      if ((await this.data.ask.postDeleteWorkflow(this.idsOf(trigger))) === undefined) return;
      all.splice(all.indexOf(trigger), 1);
      this.triggers.load();
    });
  }

  protected deleteGroup() {
    return this.deleting.run(async () => {
      const question = {
        title: { text: `${this.text('deleteWorkflow')}?` },
        message: 'ConfigWorkflowPage.deleteWorkflowText',
        ok: 'common.delete',
      } as const;
      if (!(await this.alerts.confirm(question))) return;
      if ((await this.data.ask.postDeleteWorkflowGroup({ group: this.group._id })) === undefined) return;
      await this.leaveDeleted();
    });
  }

  private async leaveDeleted() {
    const { group } = this;
    const { all_workflows } = this.lists;
    if (all_workflows.includes(group)) all_workflows.splice(all_workflows.indexOf(group), 1);
    void this.toasts.bottomToast_Short(this.text('deleted'));
    await this.screen.closeTo('ScenesPage', { select: 'workflows' });
  }

  protected editGroup() {
    return this.opening.run(async () => {
      const group = await this.readGroup();
      if (group && this.screen.isShown) await this.navigation.push('EditWorkflowPage', { group });
    });
  }

  protected goBack() {
    void this.screen.closeTo('ScenesPage', { select: 'workflows' });
  }
}
