import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chevronForward, timerOutline, trash } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { serverId } from '../../../model/ids';
import { dayFlags, sorter } from '../../../model/lists';
import { actionBadge, isRoutine, replaceRecord, sceneId, sceneIdField } from '../../../model/scenes';
import type { RemoteChoice, SceneAction, SceneOrRoutine } from '../../../model/scenes';
import { clockText } from '../../../model/time';
import { Platform } from '../../../native/platform';
import { AnalyticsService } from '../../../services/analytics.service';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { LocalService } from '../../../services/local.service';
import { SiriShortcutsService } from '../../../services/siri-shortcuts.service';
import { AlertService } from '../../../services/ui/alert.service';
import { HomeAutomations } from '../../../shared/home-automations.service';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { WeekdaysComponent } from '../../../shared/weekdays.component';

type Names = Record<string, string | undefined>;

/** What a scene or routine does, action by action. */
@Component({
  selector: 'page-scene-details',
  templateUrl: './scene-details.page.html',
  styleUrl: './scene-details.page.css',
  imports: [
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    SendsDirective,
    TranslatePipe,
    WeekdaysComponent,
  ],
})
export default class SceneDetailsPage implements ViewWillEnter, ViewWillLeave {
  private readonly alerts = inject(AlertService);
  private readonly analytics = inject(AnalyticsService);
  private readonly data = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly lists = inject(HomeAutomations);
  private readonly local = inject(LocalService);
  private readonly siri = inject(SiriShortcutsService);
  private readonly navigation = inject(NavigationService);
  private readonly screen = thisScreen();

  protected readonly isIos = inject(Platform).isIos;
  readonly given = this.navigation.given<{ record: SceneOrRoutine }>();
  protected record = this.given.record;
  protected readonly deleting = new Sending();
  protected days: boolean[] = [];
  protected readonly badgeOf = actionBadge;

  /** What the actions' ids stand for. */
  private readonly switches: Names = {};
  private readonly rooms: Names = {};
  private readonly devices: Names = {};
  private readonly remotes: Partial<Record<string, RemoteChoice>> = {};

  constructor() {
    addIcons({ 'chevron-forward': chevronForward, 'timer-outline': timerOutline, trash });
  }

  async ionViewWillEnter() {
    this.show();
    // The list may still be on its way.
    if (this.lists.wait_scenes && (await this.lists.scenesRead) && this.screen.isShown) this.show();
  }

  private show() {
    this.record = this.lists.latest(this.record);
    this.days = dayFlags(this.routine?.days);
    sorter(this.record.actions, 'hour', 'mins');
    void this.findNames(this.record.actions);
  }

  ionViewWillLeave() {
    this.events.publish('updateScenes', 'scenes');
  }

  protected get routine() {
    return isRoutine(this.record) ? this.record : undefined;
  }

  protected get hasDelays() {
    return this.record.actions.some(({ delayInSeconds }) => delayInSeconds);
  }

  protected get name() {
    return isRoutine(this.record) ? this.record.scheduleSceneName : this.record.sceneName;
  }

  protected timeOf = ({ hour = 0, mins = 0 }: Pick<SceneAction, 'hour' | 'mins'>) => clockText(hour, mins);

  protected nameOf(action: SceneAction): string {
    const { actionType, switch_appliance_id, UDid, temperature } = action;
    if (actionType === 'irAction') {
      const degrees = !this.routine && temperature ? ` (${temperature} °c)` : '';
      return (this.remotes[remoteId(action)]?.name ?? '') + degrees;
    }
    if (switch_appliance_id) return this.switches[switch_appliance_id] ?? action.name ?? '';
    return this.devices[UDid] ?? '';
  }

  protected roomOf(action: SceneAction): string | undefined {
    if (action.actionType !== 'irAction') return this.rooms[action.room_id ?? ''];
    return this.remotes[remoteId(action)]?.room_id?.name;
  }

  protected goToEditScene() {
    void this.navigation.push('EditScenePage', { record: this.record });
  }

  protected deleteScene() {
    return this.deleting.run(async () => {
      const { record } = this;
      const question = {
        title: 'SceneDetailsPage.confirmDelete',
        message: 'SceneDetailsPage.deleteText',
        ok: 'common.delete',
      } as const;
      if (!(await this.alerts.confirm(question))) return;
      const { postDeleteRoutine, postDeleteScene } = this.data.ask;
      const done = await (isRoutine(record) ? postDeleteRoutine : postDeleteScene)(sceneIdField(record));
      if (done === undefined) return;
      replaceRecord(this.lists.all_scenes, record);
      await this.screen.closeTo('ScenesPage');
    });
  }

  protected addToSiri() {
    const title = `Play Scene ${this.name}`;
    this.siri.presentSiriShortcut({
      persistentIdentifier: sceneId(this.record)!,
      title,
      userInfo: {
        type: 'scene',
        payload: sceneIdField(this.record),
        successTxt: `Scene ${this.name} Success`,
      },
      suggestedInvocationPhrase: title,
    });
    this.analytics.trackEvent('siri shortcuts', 'add', 'scene');
  }

  protected addToNFC() {
    void this.navigation.open('NFCScreenPage', {
      mode: 'scene',
      writeFlag: true,
      scene_id: sceneId(this.record),
    });
  }

  protected goToHistory() {
    void this.navigation.open('ScheduleHistoryPage', { is_routine: true, id: sceneId(this.record) });
  }

  private async findNames(actions: SceneAction[]) {
    const switches = idsOf(actions.map(({ switch_appliance_id }) => switch_appliance_id));
    // What is known already needs no loader.
    if (switches.some((id) => !this.switches[id])) {
      this.data.getSwitchesDetails(switches, idsOf(actions.map(({ room_id }) => room_id)), (reply) => {
        for (const { _id, name } of reply.switch_appliances) this.switches[_id] ??= name;
        for (const { _id, name } of reply.rooms) this.rooms[_id] ??= name;
      });
    }
    if (actions.some(({ actionType }) => actionType === 'irAction')) {
      this.data.getIrAppliances(this.local.getCurrentHome(), ({ appliances }) => {
        for (const remote of appliances as RemoteChoice[]) this.remotes[serverId(remote)] ??= remote;
      });
    }
    for (const { room_id, room_name, devices } of (await this.lists.rooms()) ?? []) {
      this.rooms[room_id] ??= room_name;
      for (const { _id, device_name } of devices) this.devices[_id] ??= device_name;
    }
  }
}

const idsOf = (ids: (string | null | undefined)[]) => [...new Set(ids.filter((id): id is string => !!id))];

const remoteId = ({ ir_appliance_id, ir_appliance }: SceneAction) => ir_appliance_id ?? ir_appliance ?? '';
