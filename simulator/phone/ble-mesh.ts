import { randomBytes } from 'node:crypto';
import { deviceIDToMacID } from '../../src/app/model/ids';
import type { MeshNetwork } from '../../src/app/model/mesh';
import { COLOR_TEMP_RANGE } from '../../src/app/model/tables/lights';
import type { BleMesh, MeshCommand } from '../../src/app/native/ble-mesh';
import { MeshLight } from '../devices/mesh';
import { facility } from '../facility';
import type { Phone } from '../facility';
import { hex, meshOf, statesOf } from '../home/mesh';
import type { Mesh } from '../home/mesh';
import type { World } from '../home/world';
import { digest } from '../ids';
import { own } from '../own';
import { Refusal } from '../refusal';
import { canUseBluetooth, needBluetooth } from './ble-central';

/** Full brightness: lamps with colours or warmth count in other steps than plain dimmers. */
const FULL = { color: 255, regulator: 65_535 };
const PATIENCE = 600;

/** What the kit on one phone has been told. */
interface Kit {
  network: MeshNetwork;
  iv: number;
  sequence: number;
  isRunning: boolean;
  tellsCounters: boolean;
}

const uuidOf = (id: string) => digest(id).slice(0, 32);
const randomKey = () => randomBytes(16).toString('hex');

const kits = own((_: World) => new Map<string, Kit>());

function kitOf({ world, id }: Phone): Kit {
  const all = kits(world);
  const fresh = { network: {}, iv: 0, sequence: 0, isRunning: false, tellsCounters: false };
  return all.get(id) ?? all.set(id, fresh).get(id)!;
}

/** The mesh whose key the phone has been given. */
function meshOfPhone(phone: Phone): Mesh | undefined {
  const key = kitOf(phone).network.netKeys?.[0]?.key;
  return phone.world.homes.map(meshOf).find(({ netKey }) => netKey === key);
}

function needMesh(phone: Phone): Mesh {
  const mesh = meshOfPhone(phone);
  if (!mesh) throw new Refusal(400, 'The phone belongs to no mesh');
  return mesh;
}

function lightAt(address: number, phone: Phone): MeshLight {
  const light = needMesh(phone).lights.find(({ plan }) => plan.meshAddress === address);
  if (!light) throw new Refusal(404, `No node has the address ${address}`);
  return light;
}

const value = <T>(value: T) => ({ value });

function take(network: MeshNetwork, phone: Phone) {
  const kit = kitOf(phone);
  kit.network = network;
  kit.iv = Math.max(kit.iv, network.ivIndex ?? 0);
  kit.sequence = Math.max(kit.sequence, network.sequenceNumber ?? 0);
}

function tellCounters(phone: Phone) {
  const { iv, sequence, tellsCounters } = kitOf(phone);
  const report = JSON.stringify({ ivIndex: iv, sequenceNumber: sequence });
  if (tellsCounters) phone.tell('BleMesh', 'counters', value(report));
}

/** Sends a command through whatever node is near. Each light that it is for does it, and then says so. */
async function send(
  { address }: MeshCommand,
  phone: Phone,
  act: (light: MeshLight, no: number, isWarmth: boolean) => Promise<void>,
) {
  const kit = kitOf(phone);
  const mesh = needMesh(phone);
  const lights = mesh.lights.filter((light) => light.isOnline && light.isInReach);
  if (!kit.isRunning || !canUseBluetooth(phone) || !lights.length) return value('{"proxy":0}');
  kit.sequence++;
  tellCounters(phone);
  const isNew = kit.sequence > mesh.sequence;
  mesh.sequence = Math.max(mesh.sequence, kit.sequence);
  const addresses = mesh.groups.get(address) ?? new Set([address]);
  const targets = lights.flatMap((light) =>
    [...addresses].flatMap((one) => light.at(one).map((element) => ({ light, ...element }))),
  );
  if (!isNew || !targets.length) {
    await phone.world.after(PATIENCE);
    return value('{"proxy":1,"success":0}');
  }
  await Promise.all(targets.map(({ light, no, isWarmth }) => act(light, no, isWarmth)));
  return value('{"proxy":1,"success":1}');
}

export default facility<BleMesh>('BleMesh', {
  initialize: (_, phone) => {
    kitOf(phone).isRunning = true;
  },
  autoConnect: (_, phone) => needBluetooth(phone),
  importMeshInfo: ({ meshInfo }, phone) => take(JSON.parse(meshInfo), phone),
  downloadMeshBlobFromServer: async ({ url, token }, phone) => {
    const answer = await fetch(url, { headers: { Authorization: `Bearer ${token}` } });
    if (!answer.ok) throw new Refusal(400, `The backend answers ${answer.status}`);
    take((await answer.json()) as MeshNetwork, phone);
  },
  getMeshInfo: (_, phone) => value(JSON.stringify(kitOf(phone).network)),

  registerNetworkInfoCallback: (_, phone) => {
    kitOf(phone).tellsCounters = true;
    tellCounters(phone);
  },
  updateIvIndexAndSeqNumber: ({ ivIndex, sequenceNumber }, phone) => {
    const kit = kitOf(phone);
    kit.iv = Math.max(kit.iv, ivIndex);
    kit.sequence = Math.max(kit.sequence, sequenceNumber);
  },

  subscribeToMeshEvents: (_, phone) => {
    for (const mesh of phone.world.homes.map(meshOf))
      mesh.hearers.set(phone.id, (nodes) => {
        if (meshOfPhone(phone) === mesh) phone.tell('BleMesh', 'states', value(JSON.stringify(nodes)));
      });
  },
  unsubscribeFromMeshEvents: (_, phone) => {
    for (const mesh of phone.world.homes.map(meshOf)) mesh.hearers.delete(phone.id);
  },
  onoffstatus: async (_, phone) => {
    const devices = needMesh(phone).lights.flatMap(statesOf);
    await phone.world.after(200);
    return value(phone.platform === 'ios' ? { devices } : JSON.stringify(devices));
  },
  sendOnOffCommand: (command, phone) =>
    send(command, phone, (light, no) => light.switch(no, !!command.value)),
  sendLightnessCommand: (command, phone) => {
    return send(command, phone, (light, no, isWarmth) => {
      const { MIN, MAX } = COLOR_TEMP_RANGE;
      const k = Math.round(MIN + ((command.value - 1) * (MAX - MIN)) / 254);
      if (isWarmth) return light.become({ color: { ...(light.state['color'] as object), k } });
      const isLamp = light.channels[no - 1].switch_type === 'color';
      const b = Math.round((command.value * 100) / FULL[isLamp ? 'color' : 'regulator']);
      const relays = light.channels.map(({ switch_no }) => (switch_no === no ? (b ? 1 : 0) : null));
      return light.become({ relays, color: { ...(light.state['color'] as object), b } });
    });
  },
  sendCTLCommand: (command, phone) =>
    send(command, phone, (light) =>
      light.become({ color: { ...(light.state['color'] as object), k: command.value } }),
    ),
  groupControl: ({ group, value }, phone) =>
    send({ address: group, option: 0, value }, phone, (light, no) => light.switch(no, !!value)),

  provScanDevices: async (_, phone) => {
    for (const id of phone.world.unpacked(...MeshLight.models)) {
      needBluetooth(phone);
      await phone.world.after(700);
      const nodeInfo = { macAddress: deviceIDToMacID(id), deviceUUID: uuidOf(id) };
      phone.tell('BleMesh', 'node', { devices: [{ nodeInfo }] });
    }
  },
  provAddDevice: async ({ deviceUUID }, phone) => {
    needBluetooth(phone);
    if (!phone.world.unpacked(...MeshLight.models).some((id) => uuidOf(id) === deviceUUID))
      throw new Refusal(404, 'The node does not answer');
    await phone.world.after(1000);
    const { network } = kitOf(phone);
    network.netKeys ??= [{ key: randomKey() }];
    network.appKeys ??= [{ key: randomKey() }];
    const nodes = (network.nodes ??= []).filter(({ UUID }) => UUID !== deviceUUID);
    const last = Math.max(
      0,
      ...nodes.map((node) => parseInt(node.unicastAddress, 16) + node.elements.length - 1),
    );
    network.nodes = [...nodes, { UUID: deviceUUID, unicastAddress: hex(last + 1), elements: [{ index: 0 }] }];
    return value(phone.platform === 'ios' ? network : JSON.stringify(network));
  },
  kickOutDevice: async ({ address }, phone) => {
    const light = lightAt(address, phone);
    needBluetooth(phone);
    await phone.world.after(500);
    light.isInReach = false;
  },
  addDeviceToGroup: async ({ address, group, command, element }, phone) => {
    lightAt(address, phone);
    needBluetooth(phone);
    await phone.world.after(300);
    const { groups } = needMesh(phone);
    const members = groups.get(group) ?? groups.set(group, new Set()).get(group)!;
    if (command === 0) members.add(address + element);
    else members.delete(address + element);
    return value('successgroup');
  },
  deviceOTA: async ({ address }, phone) => {
    const light = lightAt(address, phone);
    needBluetooth(phone);
    await phone.world.after(400);
    const update = async () => {
      for (const percent of [40, 80]) {
        await phone.world.after(600);
        phone.tell('BleMesh', 'update', value(percent));
      }
      await phone.world.after(600);
      const isDone = canUseBluetooth(phone) && light.isOnline && light.isInReach;
      phone.tell('BleMesh', 'update', value(isDone ? 'ota_success' : 'ota_fail'));
    };
    void update();
    return value(0);
  },
});
