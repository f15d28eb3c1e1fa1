import { Injectable, inject } from '@angular/core';
import type { GeofenceRecord, WeatherAutomation, WorkflowGroupRecord } from '../model/automations';
import type { HomeDevices } from '../model/device';
import { getSwitchesListFromRoomFormat } from '../model/rooms';
import { isRoutine, placeOf, routineProgress, sceneId } from '../model/scenes';
import type { RoutineRecord, SceneOrRoutine, SceneRecord } from '../model/scenes';
import { airConditionersByRoom } from '../model/workflow-actions';
import type { ActionChoices } from '../model/workflow-actions';
import { answerOf } from '../services/data/call-table';
import type { Answer } from '../services/data/call-table';
import { DataService } from '../services/data/data.service';
import type { Reading } from '../services/data/reading';
import type { RequestOptions } from '../services/data/requests';
import { LocalService } from '../services/local.service';
import { AlertService } from '../services/ui/alert.service';

interface Scenes {
  scenes: SceneRecord[];
  scheduleScens: RoutineRecord[];
}

/**
 * What the home does on a tap or by itself, as last loaded. It outlives the tab, which is made anew after every
 * change. Screens that change something change these very lists, so a reload refills them.
 */
@Injectable({ providedIn: 'root' })
export class HomeAutomations {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);

  readonly all_scenes: SceneOrRoutine[] = [];
  readonly all_workflows: WorkflowGroupRecord[] = [];
  readonly all_geolocations: GeofenceRecord[] = [];
  weatherAutomations: WeatherAutomation[] = [];

  wait_scenes = true;
  wait_workflows = true;
  /** The last read of the list failed. */
  scenes_failed = false;
  workflows_failed = false;
  /** Places or the weather, of which nothing was known before: the rest may be there. */
  automations_failed = false;
  private home?: string;
  /** The latest reads of what the screens behind the tab build on. A failed one gives what was known before. */
  scenesRead?: Promise<boolean>;
  private areScenesKnown = false;
  private devicesRead?: Promise<Answer<HomeDevices>>;

  get scenes() {
    return this.all_scenes.filter(
      (record): record is SceneRecord => !isRoutine(record) && !!record.sceneName,
    );
  }

  get routines(): RoutineRecord[] {
    return this.all_scenes.filter(isRoutine);
  }

  /** The record as it was last read. */
  latest = (record: SceneOrRoutine) => this.all_scenes[placeOf(record, this.all_scenes)] ?? record;

  /** What other phones have made of a record since; nothing when it couldn't be read or has gone, which is told. */
  async readAnew(record: SceneOrRoutine): Promise<SceneOrRoutine | undefined> {
    const reply = await this.data.ask.getAllScenes(this.local.getCurrentHome()!);
    if (!reply) return undefined;
    const all = [...reply.scenes, ...reply.scheduleScens];
    const now = all[placeOf(record, all)];
    if (!now) void this.alerts.tell('common.sorry', 'common.deletedElsewhere');
    return now;
  }

  /** Turns to the current home; another home's lists go. */
  enter(): string | undefined {
    const home = this.local.getCurrentHome();
    if (home === this.home) return home;
    this.home = home;
    for (const list of [this.all_scenes, this.all_workflows, this.all_geolocations]) list.length = 0;
    this.weatherAutomations = [];
    this.wait_scenes = this.wait_workflows = true;
    this.scenes_failed = this.workflows_failed = this.automations_failed = false;
    this.scenesRead = this.devicesRead = undefined;
    this.areScenesKnown = false;
    return home;
  }

  loadScenes(options?: RequestOptions) {
    const home = this.enter();
    if (!home) return;
    void this.readScenes(home, options);
    void this.readDevices(home);
  }

  loadAutomations(shows: { geo: boolean; weather: boolean }) {
    const home = this.enter();
    if (!home) return;
    this.automations_failed = false;
    void this.readWorkflows(home);
    if (shows.geo) void this.readPlaces(home);
    void this.readDevices(home);
    if (shows.weather) void this.readWeatherAutomations(home);
  }

  /** Reads anew what a page builds on to which the user comes back: another tab may have added devices, or moved them. */
  renew({ state, load }: Reading<unknown>) {
    const home = this.enter();
    if (!home || state === 'waiting') return;
    void this.readDevices(home);
    load();
  }

  /** The rooms with something to switch; with `all`, those that have any device. Nothing when they couldn't be read. */
  async rooms(all = false) {
    const home = this.enter();
    const devices = home && ((await this.devicesRead) || (await this.readDevices(home)));
    return devices ? getSwitchesListFromRoomFormat(devices, all) : undefined;
  }

  /**
   * What the actions of an automation can act on: without it an action could neither be shown nor kept. Waits for what
   * is on its way, and asks anew for what couldn't be read.
   */
  async choices({ allRooms = false, remotes = true } = {}): Promise<ActionChoices | undefined> {
    const home = this.enter();
    if (!home) return undefined;
    const scenesKnown = async () => (await this.scenesRead) || this.readScenes(home);
    const [rooms, areScenesKnown, infrared] = await Promise.all([
      this.rooms(allRooms),
      scenesKnown(),
      remotes ? this.data.askIrAppliances(home) : { appliances: [] },
    ]);
    if (!rooms || !areScenesKnown || !infrared) return undefined;
    const scenes = this.scenes.map((scene) => ({ _id: sceneId(scene)!, sceneName: scene.sceneName }));
    return { rooms, scenes, remotes: airConditionersByRoom(infrared.appliances) };
  }

  private readScenes(home: string, options?: RequestOptions): Promise<boolean> {
    this.wait_scenes = true;
    const asked = this.data.by(options).getAllScenes(home);
    const read: Promise<boolean> = asked.then((scenes) => {
      if (this.isLeft(home)) return false;
      // The later answer knows what was changed since.
      if (this.scenesRead !== read) return this.scenesRead ?? false;
      this.wait_scenes = false;
      this.scenes_failed = !scenes;
      if (scenes) this.take(scenes);
      return this.areScenesKnown;
    });
    return (this.scenesRead = read);
  }

  private take({ scenes, scheduleScens }: Scenes) {
    const now = new Date();
    for (const routine of scheduleScens) routine.progress = routineProgress(routine, now);
    refill(this.all_scenes, [...scenes, ...scheduleScens]);
    this.areScenesKnown = true;
  }

  private readDevices(home: string): Promise<Answer<HomeDevices>> {
    const before = this.devicesRead;
    // Only the screens behind the tab need them, and tell of a failure themselves.
    const read = answerOf<HomeDevices>((ok, err) =>
      this.data.getSboards(home, 'room,swappliance,qevodevice', ok, err, { loader: false, silent: true }),
    );
    return (this.devicesRead = read.then((devices) => devices ?? before));
  }

  private async readWorkflows(home: string) {
    this.wait_workflows = true;
    const groups = await this.data.quietly.getAllWorkflowGroups(home);
    if (this.isLeft(home)) return;
    this.wait_workflows = false;
    this.workflows_failed = !groups;
    if (groups) refill(this.all_workflows, groups);
  }

  private async readPlaces(home: string) {
    const places = await this.data.quietly.getAllGeoLocations(home);
    if (this.isLeft(home)) return;
    if (!places && !this.all_geolocations.length) this.automations_failed = true;
    const here = places?.filter(({ home_id }) => home_id === home);
    if (here) refill(this.all_geolocations, here);
  }

  private async readWeatherAutomations(home: string) {
    const automations = await this.data.ask.getAllWeatherAutomations(home);
    if (this.isLeft(home)) return;
    if (automations) this.weatherAutomations = automations;
    else if (!this.weatherAutomations.length) this.automations_failed = true;
  }

  /** An answer for a home that was left meanwhile is nobody's any more. */
  private isLeft = (home: string) => home !== this.local.getCurrentHome();
}

const refill = <Entry>(list: Entry[], entries: Entry[]) => list.splice(0, list.length, ...entries);
