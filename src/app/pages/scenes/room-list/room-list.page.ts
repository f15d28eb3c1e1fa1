import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { withChanges } from '../../../model/changes';
import { getSwitchesListFromRoomFormat } from '../../../model/rooms';
import {
  changedItems,
  composeActions,
  fileRemotes,
  headOf,
  isRoutine,
  itemsOf,
  keptActions,
  lightWithoutValue,
  movedActions,
  offersChoices,
  placeOf,
  replaceRecord,
  restoreChoices,
  sceneIdField,
  storedActions,
} from '../../../model/scenes';
import type { ItemChoice, RemoteChoice, SceneAction, SceneOrRoutine, SceneRoom } from '../../../model/scenes';
import { textToTime } from '../../../model/time';
import { DataService } from '../../../services/data/data.service';
import { readingOf, renewOnReturn } from '../../../services/data/reading';
import type { RequestOptions } from '../../../services/data/requests';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { HomeAutomations } from '../../../shared/home-automations.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { Sending, SendsDirective } from '../../../shared/sending/sending';

interface Given {
  /** "unscheduled" for a scene, the time for a routine. */
  for: string;
  scene_name: string;
  days?: number[];
  edited?: SceneOrRoutine;
}

/** What the edited record does, at the time that it is to have. */
const actionsOf = ({ edited, for: time }: Given): SceneAction[] =>
  edited && isRoutine(edited) ? movedActions(edited, textToTime(time)) : (edited?.actions ?? []);

interface SceneIds {
  sceneId?: string;
  scheduleSceneId?: string;
}

/** Composes a scene or routine room by room, and saves it. */
@Component({
  selector: 'page-room-list',
  templateUrl: './room-list.page.html',
  styleUrl: './room-list.page.css',
  imports: [
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class RoomListPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly lists = inject(HomeAutomations);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly screen = thisScreen();
  private readonly text = textsOf('RoomListPage');
  private readonly toasts = inject(ToastService);

  readonly given = this.navigation.given<Given>();
  protected readonly edited = this.given.edited;
  private readonly isTimed = this.given.for !== 'unscheduled';
  private readonly stored = storedActions(actionsOf(this.given));
  /** As they were read, without any choice. */
  private offered: SceneRoom[] = [];
  private remotes?: RemoteChoice[];

  protected readonly rooms = readingOf((options) => this.read(options));
  protected readonly saving = new Sending();

  constructor() {
    renewOnReturn(this.rooms);
  }

  private async read(options?: RequestOptions): Promise<SceneRoom[] | undefined> {
    const home = this.local.getCurrentHome();
    const devices = await this.data.by(options).getSboards(home, 'room,swappliance');
    if (!devices) return undefined;
    const infrared = await this.data.askIrAppliances(home, undefined, options);
    if (infrared) this.remotes = infrared.appliances as RemoteChoice[];
    this.offered = getSwitchesListFromRoomFormat(devices);
    fileRemotes(this.offered, this.remotes ?? []);
    return this.restore(itemsOf(this.rooms.value ?? []));
  }

  private restore = (chosen: ItemChoice[], stored = this.stored) =>
    restoreChoices(this.offered, chosen, stored, this.isTimed);

  protected shown = (rooms: SceneRoom[]) => rooms.filter(offersChoices);

  protected goNext(room_data: SceneRoom[], room: SceneRoom) {
    void this.navigation.open('AppsForScenePage', {
      room_data,
      ind: room_data.indexOf(room),
      for: this.given.for,
      isEdit: !!this.edited,
    });
  }

  protected checkApps(rooms: SceneRoom[]) {
    return this.saving.run(async () => {
      const current = await this.readAnew();
      if (!current) return;
      const before = actionsOf(current);
      const stored = storedActions(before);
      const chosen = changedItems(rooms, this.restore([]));
      const { actions, no_of_apps } = composeActions(this.restore(chosen, stored), {
        days: this.isTimed ? (current.days ?? []) : undefined,
        stored,
        kept: keptActions(before, this.remotes),
      });
      if (!actions.length) return void this.toasts.bottomToast_Long(this.text('oneMandatory'));
      const incomplete = lightWithoutValue(actions);
      if (incomplete) return this.tellMissing(rooms, incomplete);
      await this.save(current, actions, no_of_apps);
    });
  }

  /** What the page would be given now: another phone may have changed the record since. */
  private async readAnew(): Promise<Given | undefined> {
    const { edited, ...head } = this.given;
    if (!edited) return head;
    const now = await this.lists.readAnew(edited);
    return now && { ...withChanges(headOf(now), headOf(edited), head), edited: now };
  }

  private tellMissing(rooms: SceneRoom[], { actionType, name, room_id }: SceneAction) {
    const what = { colorAction: 'color', tempAction: 'temperature' }[actionType as string] ?? 'brightness';
    const room = rooms.find((each) => each.room_id === room_id)?.room_name || 'Others';
    void this.alerts.tell('RoomListPage.missing', {
      text: `Please pick ${what} for ${name || 'switch'}${this.text('in')}${room}`,
    });
  }

  private async save(current: Given, actions: SceneAction[], no_of_apps: number) {
    const { edited, scene_name, days = [], for: time } = current;
    const body = {
      actions,
      homeId: this.local.getCurrentHome()!,
      isActive: true,
      no_of_apps,
      ...(this.isTimed
        ? { scheduleSceneName: scene_name, ...textToTime(time), days }
        : { sceneName: scene_name }),
      ...(edited && sceneIdField(edited)),
    };
    const ids = await (edited ? this.change(edited, body) : this.create(body));
    if (!ids) return;
    const { _id, name } = this.local.getUser();
    const record = {
      ...body,
      user: { name, _id },
      _id: ids.scheduleSceneId ?? ids.sceneId,
    } as SceneOrRoutine;
    const { all_scenes } = this.lists;
    if (edited) replaceRecord(all_scenes, edited, record);
    // Read anew meanwhile, the list may have it already.
    else if (placeOf(record, all_scenes) < 0) all_scenes.push(record);
    void this.toasts.bottomToast_Short(this.text(edited ? 'sEdited' : 'sCreated'));
    await this.screen.closeTo('ScenesPage');
  }

  private create = (body: object): Promise<SceneIds | null | undefined> =>
    this.isTimed ? this.data.ask.postCreateRoutine(body) : this.data.ask.postCreateScene(body);

  private async change(edited: SceneOrRoutine, body: object): Promise<SceneIds | undefined> {
    const { postEditRoutine, postEditScene } = this.data.ask;
    const done = await (isRoutine(edited) ? postEditRoutine(body) : postEditScene(body));
    return done === undefined ? undefined : sceneIdField(edited);
  }
}
