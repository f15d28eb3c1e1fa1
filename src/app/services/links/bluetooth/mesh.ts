import { inject } from '@angular/core';
import type { UserDevice } from '../../../model/device';
import { serverId } from '../../../model/ids';
import { countersHeard, highestCounters, nodesOf } from '../../../model/mesh';
import type { MeshCounters, MeshNetwork, MeshNodeStatus, MeshScanReport } from '../../../model/mesh';
import { bleMesh } from '../../../native/ble-mesh';
import type { UpdateReport } from '../../../native/ble-mesh';
import { path } from '../../data/call-table';
import { urlOf } from '../../data/http.service';
import { QUIETLY } from '../../data/requests';
import { LocalService } from '../../local.service';
import { MqttService } from '../mqtt.service';
import type { LinkErr, LinkOk } from './link';
import { BluetoothSession } from './session';

/** How long changed counters are gathered before the home's other phones hear of them. */
const GATHERING = 1000;
/** How many nodes the backend takes at once. */
const NODES_PER_PART = 15;

/** The key of the home whose network the phone's kit holds: it outlasts the app. */
const MESH_HOME = 'mesh_home';

/** A node that has said nothing for so long, in ms, has given up its update. */
const SILENCE = 60_000;

/** The home's Bluetooth mesh of lamps and switches. Its description holds its keys and is never logged. */
export class BluetoothMesh extends BluetoothSession {
  private readonly local = inject(LocalService);
  private readonly mqtt = inject(MqttService);

  /** The event with which nodes tell of their states. */
  readonly MESH_EVT = 'mesh_evt';

  /** The home that the mesh was started for. */
  private startedFor?: string;
  private hearsOtherPhones = false;
  private readonly counters: MeshCounters = {};
  /** Changed counters that the other phones haven't been told of, and the home that each belongs to. */
  private changes: (MeshCounters & { home?: string })[] = [];
  /** Until the last firmware update is over. */
  private lastUpdate = Promise.resolve();

  // Start

  /**
   * Starts the mesh of the current home, with what the backend knows of it. Fails when the kit can't start. With `asks`
   * it offers to switch Bluetooth on.
   */
  async startMesh(asks = true): Promise<void> {
    const home = this.local.getCurrentHome();
    if (asks) this.BLEMeshChecks().catch((error) => console.warn('Mesh:', error.message));
    try {
      await this.BLEMeshupdateMeshInfoFromServer(home);
      await this.BLEMeshRegisterCallbackForSequenceNumber();
    } catch {
      console.warn('error in ble init');
    }
    if (![null, home].includes(localStorage.getItem(MESH_HOME)))
      throw new Error('The phone knows the mesh of another home only');
    await this.BLEMeshInitialize(true);
    this.subscribeToBleMeshEvents().catch(() => console.warn('The mesh tells of no states'));
    this.startedFor = home;
    if (!this.hearsOtherPhones) this.events.subscribe('_mqtC', this.hearOtherPhone);
    this.hearsOtherPhones = true;
  }

  /** Catches up with the home after the app was in the background. */
  async resumeMesh(): Promise<void> {
    try {
      const info = await this.readMeshInfo(this.local.getCurrentHome());
      if (Object.keys(info).length)
        await this.BLEMeshUpdateIvIndexAndSeqNumber(info.ivIndex, info.sequenceNumber);
    } catch {
      console.warn('The mesh may lag behind');
    }
    await this.BLEMeshAutoConnect();
  }

  /** Whether the mesh of the current home has been started. */
  getBleInit = () => !!this.startedFor && this.startedFor === this.local.getCurrentHome();

  /** Fails when the user leaves Bluetooth off. */
  async BLEMeshChecks(): Promise<void> {
    if (!(await this.checkBluetoothAvailability())) throw new Error('Enable Bluetooth');
    this.askFor('android.permission.ACCESS_FINE_LOCATION').catch(() => undefined);
  }

  async BLEMeshInitialize(autoConnect: boolean): Promise<void> {
    if (this.platform.isIos) setTimeout(() => this.BLEMeshAutoConnect(), 3000);
    await bleMesh.initialize({ autoConnect });
  }

  /** Looks for a node that passes messages on. Never fails. */
  BLEMeshAutoConnect = () => bleMesh.autoConnect().catch(() => console.warn('BLEMesh autoconnect failed'));

  // Commands and states

  /** `option` is always 0. The reply is the JSON text of a `MeshCommandReply`. */
  BLEMeshsendOnOffCommand(address: number, option: number, value: number, ok: LinkOk<string>, err: LinkErr) {
    bleMesh.sendOnOffCommand({ address, option, value }).then((reply) => ok(reply.value), err);
  }

  BLEMeshsendLightnessCommand(
    address: number,
    option: number,
    value: number,
    ok: LinkOk<string>,
    err: LinkErr,
  ) {
    bleMesh.sendLightnessCommand({ address, option, value }).then((reply) => ok(reply.value), err);
  }

  /** Sets how warm a light shines, in kelvin. */
  BLEMeshsendCTLCommand(address: number, option: number, value: number, ok: LinkOk<string>, err: LinkErr) {
    bleMesh.sendCTLCommand({ address, option, value }).then((reply) => ok(reply.value), err);
  }

  /** Switches all nodes of a group at once; the reply is that of a command. */
  groupControl = async (group: number, value: number) => (await bleMesh.groupControl({ group, value })).value;

  BLEMeshonoffstatus(ok: LinkOk<MeshNodeStatus[]>, err: LinkErr) {
    const nodes = bleMesh.onoffstatus().then(({ value }) => nodesOf(value));
    nodes.then(ok, err);
  }

  /** From now on the states that nodes tell of go out as `mesh_evt`. */
  async subscribeToBleMeshEvents(): Promise<void> {
    await bleMesh.unsubscribeFromMeshEvents().catch(() => undefined);
    await this.hear(bleMesh, 'states', ({ value }: { value: string }) => {
      const nodes = parse(value);
      if (Array.isArray(nodes)) this.events.publish(this.MESH_EVT, nodes);
    });
    await bleMesh.subscribeToMeshEvents();
  }

  // The network and its nodes

  async BLEMeshupdateMeshInfoFromServer(home: string | undefined): Promise<void> {
    const info = await this.readMeshInfo(home);
    // An answer that comes after the user went to another home would bring the wrong keys.
    if (!home || home !== this.local.getCurrentHome()) return;
    // A home without a description keeps what the phone has made for it, but never the network of another.
    const isOwn = [null, home].includes(localStorage.getItem(MESH_HOME));
    if (Object.keys(info).length || !isOwn)
      await this.BLEMeshImportMeshInfo(JSON.stringify(info)).catch((error) => {
        console.warn('could not import mesh data');
        throw error;
      });
    localStorage.setItem(MESH_HOME, home);
  }

  BLEMeshGetMeshInfo = async () => (await bleMesh.getMeshInfo()).value;
  BLEMeshImportMeshInfo = (meshInfo: string) => bleMesh.importMeshInfo({ meshInfo });

  /** Leaves fetching the description to the kit. */
  downloadMeshFromServerAndUpdateBlob = (home: string) =>
    bleMesh.downloadMeshBlobFromServer({
      url: urlOf(path`userdevices/mesh/down?home=${home}`),
      token: this.local.getToken(),
    });

  /**
   * Brings the kit's description to the backend, where it takes the place of the old one, and has the gateways learn
   * of it.
   */
  async sendProvisionData(home: string, gateways: Pick<UserDevice, 'qd_id' | '_id'>[]): Promise<void> {
    const network: MeshNetwork = JSON.parse(await this.BLEMeshGetMeshInfo());
    // A kit that has been told nothing yet would empty the home's mesh.
    if (!network.nodes?.length) throw new Error('The phone knows of no mesh');
    for (let at = 0; at < network.nodes.length; at += NODES_PER_PART) {
      const nodes = network.nodes.slice(at, at + NODES_PER_PART);
      await this.sendMeshInfo(home, at ? { nodes } : { ...network, nodes }, !at);
    }
    for (const gateway of gateways) await this.RPCTOGatewayToGetChildren(gateway);
  }

  private sendMeshInfo(home_id: string, mesh_info: MeshNetwork, replaceNodes: boolean): Promise<unknown> {
    const body = { mesh_info, home_id, ...(replaceNodes && { replaceNodes }) };
    return new Promise((ok, err) => this.data.postUpdateHomeMeshInfo(body, ok, err));
  }

  /** Reports nodes that can be added, for as long as the kit scans. */
  BLEMeshScanDevices(ok: LinkOk<MeshScanReport>, err: LinkErr) {
    this.hear(bleMesh, 'node', ok)
      .then(() => bleMesh.provScanDevices())
      .catch(err);
  }

  /** Takes a node into the network and gives the new description: JSON text on Android, an object on iOS. */
  BLEMeshProvAddDevice = async (deviceUUID: string) => (await bleMesh.provAddDevice({ deviceUUID })).value;
  kickOutDevice = (address: number) => bleMesh.kickOutDevice({ address });

  /** `command` 0 adds one model of the node to the group, 1 takes it out. All but "successgroup" is a failure. */
  async addDeviceToGroup(address: number, group: number, command: number, model: number, element: number) {
    return (await bleMesh.addDeviceToGroup({ address, group, command, model, element })).value;
  }

  /**
   * Updates a node, one at a time, and tells how far it is. Resolves when it is done; rejects when it failed, or when
   * its screen was left before its turn.
   */
  async BLEMeshDeviceOTA(
    address: number,
    path: string,
    tell: LinkOk<number>,
    screen: { isOpen: boolean },
  ): Promise<void> {
    const before = this.lastUpdate;
    let end!: () => void;
    this.lastUpdate = new Promise((over) => (end = over));
    let silence: ReturnType<typeof setTimeout> | undefined;
    try {
      // The kit's reports don't say whose they are.
      await before;
      if (!screen.isOpen) throw new Error('The update was given up');
      await new Promise<void>((ok, err) => {
        const wait = () => {
          clearTimeout(silence);
          silence = setTimeout(err, SILENCE, new Error('The node has fallen silent'));
        };
        wait();
        const take = (report: UpdateReport) => {
          wait();
          if (report === 'ota_success') ok();
          else if (report === 'ota_fail') err(new Error('The update failed'));
          else tell(report);
        };
        this.hear(bleMesh, 'update', ({ value }: { value: UpdateReport }) => take(value))
          .then(() => bleMesh.deviceOTA({ path, address }))
          .then(({ value }) => take(value))
          .catch(err);
      });
    } finally {
      clearTimeout(silence);
      end();
    }
  }

  /** Has a gateway learn anew which nodes are its own. */
  RPCTOGatewayToGetChildren({ qd_id, _id }: Pick<UserDevice, 'qd_id' | '_id'>): Promise<unknown> {
    const request = { action: 'getChldn', qd_id, UDid: serverId(_id) };
    return new Promise((ok, err) => this.data.postRPCBleMeshGateway(request, ok, err));
  }

  private readMeshInfo(home = ''): Promise<MeshNetwork> {
    return new Promise((ok, err) => this.data.getMeshInfo(home, ok, err, { ...QUIETLY, loader: false }));
  }

  // The counters that the home's phones keep in step

  BLEMeshUpdateIvIndexAndSeqNumber = (ivIndex = -1, sequenceNumber = -1) =>
    bleMesh.updateIvIndexAndSeqNumber({ ivIndex, sequenceNumber });

  async BLEMeshRegisterCallbackForSequenceNumber(): Promise<void> {
    await this.hear(bleMesh, 'counters', ({ value }: { value: string }) => this.noteCounters(parse(value)));
    await bleMesh.registerNetworkInfoCallback();
  }

  private noteCounters(report: unknown) {
    const { sequenceNumber, ivIndex } = (report ?? {}) as Record<string, unknown>;
    const change: MeshCounters = {};
    if (typeof sequenceNumber === 'number' && sequenceNumber !== this.counters.sno)
      change.sno = sequenceNumber;
    if (typeof ivIndex === 'number' && ivIndex !== this.counters.iv) change.iv = ivIndex;
    if (!Object.keys(change).length) return;
    Object.assign(this.counters, change);
    if (!this.changes.length) setTimeout(() => this.tellOtherPhones(), GATHERING);
    this.changes.push({ ...change, home: this.local.getCurrentHome() });
  }

  private tellOtherPhones() {
    const home = this.local.getCurrentHome();
    const counters = highestCounters(this.changes.filter((change) => change.home === home));
    this.changes = [];
    if (Object.keys(counters).length) this.mqtt.unsafePublishAPI(`QU/${home}/mesh`, JSON.stringify(counters));
  }

  private readonly hearOtherPhone = ({ data, topic }: { data: unknown; topic: string }) => {
    const [, home, kind] = topic.split('/');
    const counters = countersHeard(data);
    if (kind !== 'mesh' || home !== this.local.getCurrentHome() || !counters) return;
    this.BLEMeshUpdateIvIndexAndSeqNumber(counters.iv, counters.sno).catch(() =>
      console.warn('failed in custom msg sub'),
    );
  };
}

function parse(report: string): unknown {
  try {
    return JSON.parse(report);
  } catch {
    console.warn('Unreadable report of the mesh');
    return undefined;
  }
}
