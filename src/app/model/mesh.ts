/** A node of the Bluetooth mesh as it answers for itself. */
export interface MeshNodeStatus {
  meshAddress: number;
  isOnline?: boolean;
  onOff?: number;
  lum?: number;
  temp?: number;
  /** "OFFLINE" for a node that can't be reached. */
  onlineState?: string;
}

/** The nodes of a status answer, which is JSON text on Android and an object on iOS. */
export function nodesOf(answer: string | { devices?: MeshNodeStatus[] }): MeshNodeStatus[] {
  const nodes = typeof answer === 'string' ? JSON.parse(answer) : answer.devices;
  if (!Array.isArray(nodes)) throw new Error('Invalid data received');
  return nodes;
}

/** The reply to a command, as JSON text: without a proxy nothing was sent, with `success` 1 the node has answered. */
export interface MeshCommandReply {
  proxy: number;
  success?: number;
}

/** Nodes that wait to be taken into the mesh. */
export interface MeshScanReport {
  devices: { nodeInfo: { macAddress: string; deviceUUID: string } }[];
}

/** The home's mesh as its kit and the backend describe it. The keys are secrets: they go from one to the other only. */
export interface MeshNetwork {
  nodes?: { UUID: string; unicastAddress: string; elements: { index: number }[] }[];
  groups?: { address: string; name: string; parentAddress?: string }[];
  netKeys?: { key: string }[];
  appKeys?: { key: string }[];
  ivIndex?: number;
  sequenceNumber?: number;
}

/** What the backend keeps of a node that has joined: the keys, and the node as the network describes it. */
export function provisionData({ appKeys = [], netKeys = [], nodes = [] }: MeshNetwork, deviceUUID: string) {
  const plain = (uuid: string) => uuid.replaceAll('-', '').toUpperCase();
  const keys = (all: { key: string }[]) => all.map(({ key }) => key);
  const node = nodes.find(({ UUID }) => plain(UUID) === plain(deviceUUID));
  return { appKeys: keys(appKeys), netKeys: keys(netKeys), node };
}

/** How far a mesh has counted. Phones that fall behind are no longer heard by its nodes, so they tell each other. */
export interface MeshCounters {
  iv?: number;
  sno?: number;
}

const UNKNOWN = -1;

/** What another phone's message says; undefined when it says nothing. */
export function countersHeard(message: unknown): { iv: number; sno: number } | undefined {
  const { iv, sno } = (message ?? {}) as Record<string, unknown>;
  const heard = { iv: counter(iv), sno: counter(sno) };
  return heard.iv === UNKNOWN && heard.sno === UNKNOWN ? undefined : heard;
}

const counter = (value: unknown) => Math.trunc(Number(value)) || UNKNOWN;

/** The highest of each counter; one that never changed is left out. */
export function highestCounters(changes: MeshCounters[]): MeshCounters {
  const highest = (name: 'iv' | 'sno') =>
    Math.max(UNKNOWN, ...changes.map((change) => change[name] ?? UNKNOWN));
  const [iv, sno] = [highest('iv'), highest('sno')];
  return { ...(iv !== UNKNOWN && { iv }), ...(sno !== UNKNOWN && { sno }) };
}
