import type { MeshNodeStatus } from '../model/mesh';
import { facility } from './phone';

interface Value<T> {
  value: T;
}

/** `option` is 0 in all that the app sends. */
export interface MeshCommand {
  address: number;
  option: number;
  value: number;
}

/**
 * The kit that drives the home's Bluetooth mesh. What iOS answers as an object comes as JSON text on Android. Events:
 * "node" with nodes that can be added, "counters" and "states" with the JSON text of what it was asked to tell, and
 * "update" with each further report of an update.
 */
export interface BleMesh {
  initialize(options: { autoConnect: boolean }): Promise<void>;
  autoConnect(): Promise<void>;
  provScanDevices(): Promise<void>;
  provAddDevice(options: { deviceUUID: string }): Promise<Value<string | object>>;
  onoffstatus(): Promise<Value<string | { devices?: MeshNodeStatus[] }>>;
  sendOnOffCommand(command: MeshCommand): Promise<Value<string>>;
  sendLightnessCommand(command: MeshCommand): Promise<Value<string>>;
  /** Sets how warm a light shines, in kelvin. */
  sendCTLCommand(command: MeshCommand): Promise<Value<string>>;
  /** Switches all nodes of a group on (1) or off (0). */
  groupControl(options: { group: number; value: number }): Promise<Value<string>>;
  getMeshInfo(): Promise<Value<string>>;
  importMeshInfo(options: { meshInfo: string }): Promise<void>;
  /** Fetches the description by itself and imports it. */
  downloadMeshBlobFromServer(options: { url: string; token: string }): Promise<void>;
  updateIvIndexAndSeqNumber(counters: { ivIndex: number; sequenceNumber: number }): Promise<void>;
  registerNetworkInfoCallback(): Promise<void>;
  subscribeToMeshEvents(): Promise<void>;
  unsubscribeFromMeshEvents(): Promise<void>;
  kickOutDevice(options: { address: number }): Promise<void>;
  /** `command` 0 adds a model of the node to the group, 1 takes it out. */
  addDeviceToGroup(options: {
    address: number;
    group: number;
    command: number;
    model: number;
    element: number;
  }): Promise<Value<string>>;
  /** Answers with its first report: percent done, or how it ended. */
  deviceOTA(options: { path: string; address: number }): Promise<Value<UpdateReport>>;
}

/** Percent done, or how it ended. */
export type UpdateReport = number | 'ota_success' | 'ota_fail';

export const bleMesh = facility<BleMesh>('BleMesh');
