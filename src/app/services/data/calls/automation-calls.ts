import type { StoredShortcut } from '../../../model/shortcuts';
import type { GeofenceRecord, WeatherAutomation, WorkflowGroupRecord } from '../../../model/automations';
import type { RoutineRecord, SceneRecord } from '../../../model/scenes';
import type { ScheduleRun } from '../../../model/run-history';
import type { StoredSchedule } from '../../../model/schedules';
import type { TimedEntry } from '../../../model/timed-entries';
import type { WorkflowRecord } from '../../../model/triggers';
import type { WorkflowRunRecord } from '../../../model/workflow-runs';
import { get, list, path, post } from '../call-table';

/** Scenes and what runs by itself: routines, schedules, workflows, places, sunrise and sunset. */
export const automationCalls = {
  getAllScenes: get<{ scenes: SceneRecord[]; scheduleScens: RoutineRecord[] }, [home: string]>(
    (home) => path`scenes/get?homeId=${home}`,
  ),
  // A routine is a scene with a time: the same calls on paths of its own.
  postCreateScene: post<{ sceneId: string }>('scenes/create'),
  postEditScene: post('scenes/edit'),
  postDeleteScene: post('scenes/delete'),
  postTriggerScene: post('scenes/trigger'),
  postCreateRoutine: post<{ scheduleSceneId: string }>('scheduleScenes/create'),
  postEditRoutine: post('scheduleScenes/edit'),
  postDeleteRoutine: post('scheduleScenes/delete'),
  /** Switches the routine on or off. */
  postTriggerRoutine: post('scheduleScenes/triggerActive'),

  /** `kind` is the appliance's kind, such as "switch", "curtain" or "cooking". */
  getSchedules: list<StoredSchedule, [kind: string, id: string, switchNo?: number]>(
    (kind, id, switchNo) =>
      path`schedules/get?${kind}_appliance_id=${id}` +
      (switchNo === undefined ? '' : path`&switch_no=${switchNo}`),
  ),
  getSchedulesOfASwitch: list<StoredSchedule, [channel: string]>(
    (channel) => path`schedules/get?switch_appliance_id=${channel}`,
  ),
  getAcTimer: list<StoredSchedule, [appliance: string]>(
    (appliance) => path`schedules/get?ir_appliance_id=${appliance}`,
  ),
  getAllSchedulesRoutines: list<TimedEntry, [home: string]>(
    (home) => path`schedules/getAllSchedulesRoutines?home_id=${home}`,
    { loader: false },
  ),
  postCreateSchedule: post<{ scheduleId: string }>('schedules/create'),
  postCreateTimer: post<{ scheduleId: string }>('schedules/create'),
  postEditSchedule: post('schedules/edit'),
  postTriggerActiveSchedule: post('schedules/triggerActive'),
  postDeleteSchedule: post('schedules/delete'),
  postDeleteTimer: post('schedules/delete'),
  postDismissSchedule: post('schedules/dismiss_schedule', { loader: false }),
  getScheduleHistory: list<ScheduleRun, [id: string, count: number, offset: number]>((id, count, offset) =>
    historyOf('schedules/history?id=', id, count, offset),
  ),
  getRoutineHistory: list<ScheduleRun, [id: string, count: number, offset: number]>((id, count, offset) =>
    historyOf('scheduleScenes/history?id=', id, count, offset),
  ),

  getAllWorkflowGroups: list<WorkflowGroupRecord, [home: string]>(
    (home) => path`workflows/get_groups?home_id=${home}`,
  ),
  getAllWorkflows: list<WorkflowRecord, [group: string]>(
    (group) => path`workflows?workflow_group_id=${group}`,
  ),
  getAllWorkflowsOnADevice: list<WorkflowRecord, [device: string]>(
    (device) => path`workflows?device_id=${device}`,
  ),
  postCreateWorkflowGroup: post<{ _id: string; room_id?: string }>('workflows/new_group'),
  postEditWorkflowGroup: post('workflows/edit_group'),
  postDeleteWorkflowGroup: post('workflows/delete_group'),
  postCreateWorkflow: post<{ _id: string }>('workflows/new'),
  postEditWorkflow: post('workflows'),
  postDeleteWorkflow: post('workflows/delete'),
  getWorkflowHistory: list<WorkflowRunRecord, [workflow: string, count: number, offset: number]>(
    (workflow, count, offset) => historyOf('workflows/history?workflow=', workflow, count, offset),
  ),

  getAllGeoLocations: list<GeofenceRecord, [home: string]>((home) => path`geofence/all?home_id=${home}`),
  getAllGeoActions: get<GeofenceRecord, [geofence: string]>((geofence) => path`geofence?geo_id=${geofence}`),
  postCreateGeoLocation: post<GeofenceRecord>('geofence/add'),
  postEditGeoFence: post('geofence/edit'),
  postDeleteGeolocation: post('geofence/delete'),
  postCreateGeoActions: post('geofence/geoaction/add'),
  postEditGeoActions: post('geofence/geoaction/edit'),
  postDeleteGeoAction: post('geofence/geoaction/delete'),
  getAllWeatherAutomations: list<WeatherAutomation, [home: string]>(
    (home) => path`weatherAutomation?home_id=${home}`,
  ),
  createWeatherAutomation: post('weatherAutomation', { silent: true }),
  updateWeatherAutomation: post('weatherAutomation/update'),
  updateWeatherAutomationWorkflowAction: post<WeatherAutomation | undefined>('weatherAutomation/update'),
  deleteWeatherAutomationWorkflowAction: post('weatherAutomation/delete'),

  getUserShortcuts: list<StoredShortcut, [home: string]>((home) => path`usershortcuts?home=${home}`),
  postCreateUserShortcuts: post<{ _id: string }>('usershortcuts/new'),
  postDeleteUserShortcuts: post('usershortcuts/delete'),
};

/** Past runs, newest first. */
const historyOf = (start: string, id: string, count: number, offset: number) =>
  start + path`${id}&limit=${count}&offset=${offset}&sortBy=createdAt&sortorder=-1`;
