import { Injectable, inject } from '@angular/core';
import type { GeofenceRecord, WeatherAutomation, WorkflowGroupRecord } from '../../model/automations';
import type { UserDevice } from '../../model/device';
import { getSwitchesListFromRoomFormat } from '../../model/rooms';
import { isRoutine, routineProgress } from '../../model/scenes';
import type { RoutineRecord, SceneOrRoutine, SceneRecord } from '../../model/scenes';
import { DataService } from '../../services/data/data.service';
import { LocalService } from '../../services/local.service';

type Rooms = ReturnType<typeof getSwitchesListFromRoomFormat>;

/**
 * What the home does on a tap or by itself, as last loaded. It outlives the tab, which is made anew after every
 * change. Screens that change something change these very lists, so a reload refills them.
 */
@Injectable({ providedIn: 'root' })
export class HomeAutomations {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);

  readonly all_scenes: SceneOrRoutine[] = [];
  readonly all_workflows: WorkflowGroupRecord[] = [];
  readonly all_geolocations: GeofenceRecord[] = [];
  weatherAutomations: WeatherAutomation[] = [];
  /** The rooms with something to switch. */
  my_sboards: Rooms = [];
  /** The rooms with any device. */
  my_sboards_all: Rooms = [];
  other_devices: UserDevice[] = [];

  wait_scenes = true;
  wait_workflows = true;
  wait_geolocations = true;
  /** The last read of the list failed. */
  scenes_failed = false;
  workflows_failed = false;
  private home?: string;

  get scenes() {
    return this.all_scenes.filter(
      (record): record is SceneRecord => !isRoutine(record) && !!record.sceneName,
    );
  }

  get routines(): RoutineRecord[] {
    return this.all_scenes.filter(isRoutine);
  }

  /** Turns to the current home; another home's lists go. */
  enter(): string | undefined {
    const home = this.local.getCurrentHome();
    if (home === this.home) return home;
    this.home = home;
    for (const list of [this.all_scenes, this.all_workflows, this.all_geolocations]) list.length = 0;
    this.weatherAutomations = [];
    this.my_sboards = this.my_sboards_all = [];
    this.other_devices = [];
    this.wait_scenes = this.wait_workflows = this.wait_geolocations = true;
    this.scenes_failed = this.workflows_failed = false;
    return home;
  }

  loadScenes() {
    const home = this.enter();
    if (!home) return;
    this.wait_scenes = true;
    this.data.getAllScenes(
      home,
      this.for(home, ({ scenes, scheduleScens }) => {
        const now = new Date();
        for (const routine of scheduleScens) routine.progress = routineProgress(routine, now);
        refill(this.all_scenes, [...scenes, ...scheduleScens]);
        this.wait_scenes = this.scenes_failed = false;
      }),
      this.for(home, () => {
        this.wait_scenes = false;
        this.scenes_failed = true;
      }),
      { loader: false },
    );
    this.loadDevices(home);
  }

  loadAutomations(shows: { geo: boolean; weather: boolean }) {
    const home = this.enter();
    if (!home) return;
    this.wait_workflows = this.wait_geolocations = true;
    this.data.getAllWorkflowGroups(
      home,
      this.for(home, (groups) => {
        refill(this.all_workflows, groups);
        this.wait_workflows = this.workflows_failed = false;
      }),
      this.for(home, () => {
        this.wait_workflows = false;
        this.workflows_failed = true;
      }),
      { loader: false },
    );
    if (shows.geo) {
      this.data.getAllGeoLocations(
        home,
        this.for(home, (places) => {
          refill(
            this.all_geolocations,
            places.filter(({ home_id }) => home_id === home),
          );
          this.wait_geolocations = false;
        }),
        this.for(home, () => (this.wait_geolocations = false)),
        { loader: false },
      );
    }
    this.loadDevices(home);
    if (shows.weather) {
      this.data.getAllWeatherAutomations(
        home,
        this.for(home, (automations) => (this.weatherAutomations = automations)),
      );
    }
  }

  private loadDevices(home: string) {
    this.data.getSboards(
      home,
      'room,swappliance,qevodevice',
      this.for(home, (reply) => {
        this.my_sboards = getSwitchesListFromRoomFormat(reply);
        this.my_sboards_all = getSwitchesListFromRoomFormat(reply, true);
        this.other_devices = reply.other_devices ?? [];
      }),
      undefined,
      // Only the screens behind need them, and they tell of a failure themselves.
      { loader: false, silent: true },
    );
  }

  /** An answer for a home that was left meanwhile is nobody's any more. */
  private for<Reply>(home: string, use: (reply: Reply) => unknown) {
    return (reply: Reply) => home === this.local.getCurrentHome() && void use(reply);
  }
}

const refill = <Entry>(list: Entry[], entries: Entry[]) => list.splice(0, list.length, ...entries);
