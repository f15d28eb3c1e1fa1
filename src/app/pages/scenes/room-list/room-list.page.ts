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
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewDidEnter } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { getSwitchesListFromRoomFormat } from '../../../model/rooms';
import {
  composeActions,
  fileRemotes,
  isRoutine,
  lightWithoutValue,
  replaceRecord,
  restoreDevices,
  restoreRemotes,
  sceneIdField,
  storedActions,
} from '../../../model/scenes';
import type { RemoteChoice, RoomChoice, SceneAction, SceneOrRoutine } from '../../../model/scenes';
import { textToTime } from '../../../model/time';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';

interface Input {
  /** "unscheduled" for a scene, the time for a routine. */
  for: string;
  scene_name: string;
  days?: number[];
  all_scenes: SceneOrRoutine[];
  /** The place of the edited record in the list, from 1. */
  isEdit?: number;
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
    IonSpinner,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class RoomListPage implements ViewDidEnter {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

  private readonly input = this.navigation.state<Input>();
  private readonly all_scenes = this.input.all_scenes ?? [];
  protected readonly edited = this.input.isEdit ? this.all_scenes[this.input.isEdit - 1] : undefined;
  private readonly isTimed = this.input.for !== 'unscheduled';
  private readonly stored = storedActions(this.edited?.actions ?? []);

  protected room_data: RoomChoice[] = [];
  protected wait_rooms = true;
  protected hasFailed = false;
  private areRemotesKnown = false;

  constructor() {
    if (this.input.for) this.getAllSboards();
  }

  ionViewDidEnter() {
    if (!this.input.for) void this.navigation.navigateRoot('ScenesPage');
  }

  protected getAllSboards() {
    this.wait_rooms = true;
    this.hasFailed = false;
    this.data.getSboards(
      this.local.getCurrentHome(),
      'room,swappliance',
      (reply) => {
        this.wait_rooms = false;
        this.room_data = getSwitchesListFromRoomFormat(reply);
        restoreDevices(this.room_data, this.stored, this.isTimed);
        this.getAllRemotes();
      },
      () => {
        this.wait_rooms = false;
        this.hasFailed = true;
      },
      { loader: false },
    );
  }

  private getAllRemotes() {
    this.data.getIrAppliances(this.local.getCurrentHome(), ({ appliances }) => {
      const remotes = appliances as RemoteChoice[];
      this.areRemotesKnown = true;
      restoreRemotes(remotes, this.stored, this.isTimed);
      fileRemotes(this.room_data, remotes);
    });
  }

  protected goNext(ind: number) {
    void this.navigation.open('AppsForScenePage', {
      room_data: this.room_data,
      ind,
      for: this.input.for,
      isEdit: !!this.edited,
    });
  }

  protected checkApps() {
    const { actions, no_of_apps } = composeActions(this.room_data, {
      days: this.isTimed ? (this.input.days ?? []) : undefined,
      stored: this.stored,
      kept: this.edited?.actions.filter(
        ({ actionType }) =>
          actionType === 'customAction' || (actionType === 'irAction' && !this.areRemotesKnown),
      ),
    });
    if (!actions.length) return void this.toasts.bottomToast_Long(this.text('oneMandatory'));
    const incomplete = lightWithoutValue(actions);
    if (incomplete) this.tellMissing(incomplete);
    else this.save(actions, no_of_apps);
  }

  private tellMissing({ actionType, name, room_id }: SceneAction) {
    const what = actionType === 'colorAction' ? 'color' : 'brightness';
    const room = this.room_data.find((each) => each.room_id === room_id)?.room_name || 'Others';
    void this.alerts.showAlert(
      this.text('missing'),
      `Please pick ${what} for ${name || 'switch'}${this.text('in')}${room}`,
    );
  }

  private save(actions: SceneAction[], no_of_apps: number) {
    const { edited, isTimed } = this;
    const { scene_name, days = [], for: time } = this.input as Input;
    const body = {
      actions,
      homeId: this.local.getCurrentHome()!,
      isActive: true,
      no_of_apps,
      ...(isTimed ? { scheduleSceneName: scene_name, ...textToTime(time), days } : { sceneName: scene_name }),
      ...(edited && sceneIdField(edited)),
    };
    const keep = (ids: { sceneId?: string; scheduleSceneId?: string }) => {
      const { _id, name } = this.local.getUser();
      const record = {
        ...body,
        user: { name, _id },
        _id: ids.scheduleSceneId ?? ids.sceneId,
      } as SceneOrRoutine;
      if (edited) replaceRecord(this.all_scenes, edited, record);
      else this.all_scenes.push(record);
      void this.navigation.navigateRoot('ScenesPage');
      void this.toasts.bottomToast_Short(this.text(edited ? 'sEdited' : 'sCreated'));
    };
    if (edited) {
      const save = isRoutine(edited) ? this.data.postEditRoutine : this.data.postEditScene;
      save(body, () => keep(sceneIdField(edited)));
    } else if (isTimed) this.data.postCreateRoutine(body, keep);
    else this.data.postCreateScene(body, keep);
  }

  private text = (key: string): string => this.translate.instant(`RoomListPage.${key}`);
}
