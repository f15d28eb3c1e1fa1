import type { DeviceAction, RoomDevice, SwitchAppliance } from './device';

/** How the channels of a home's Bluetooth mesh are addressed. */

const address = ({ mesh_address }: SwitchAppliance) => parseInt(String(mesh_address), 10);

/** Where a channel is switched and tells its state. Some are driven through the element behind their own. */
export function elementAddress(
  channel: SwitchAppliance,
  device: Pick<RoomDevice, 'ud_meta'> | undefined,
): number {
  return address(channel) + (hasTwoElements(channel, device) ? 1 : 0);
}

/** Such a light takes its warmth at its own element, all else at the one behind it. */
export function hasTwoElements(
  { switch_no }: Pick<SwitchAppliance, 'switch_no'>,
  device?: Pick<RoomDevice, 'ud_meta'>,
) {
  const config = device?.ud_meta?.www_config;
  return Array.isArray(config) && config[switch_no - 1] === 2;
}

/** Where a light of the mesh takes its commands: its warmth, and its power and brightness. */
export function lightElements(light: SwitchAppliance, device: RoomDevice | undefined) {
  const node = parseInt(device?.ud_meta?.provision_data?.node?.unicastAddress ?? '', 16);
  const warmth = node + light.switch_no - 1;
  return { warmth, power: warmth + (hasTwoElements(light, device) ? 1 : 0) };
}

/** One question to a gateway names at most about as many addresses. */
const BATCH = 70;

/** All addresses of the channels, in as many lists as there are questions to ask. */
export function addressBatches(channels: SwitchAppliance[]): number[][] {
  const batches: number[][] = [[]];
  for (const channel of channels) {
    if (!channel.mesh_address) continue;
    if (batches.at(-1)!.length >= BATCH) batches.push([]);
    batches.at(-1)!.push(address(channel));
    if (channel.switch_attribute_struct?.www_channel) batches.at(-1)!.push(address(channel) + 1);
  }
  return batches.filter(({ length }) => length);
}

/** What gateways have heard of the mesh, by address. */
type HeardElements = Record<
  number,
  { childQdId: string; gateways: { gatewayQdId: string; lastSeen: number }[] }
>;

/** What a command to a mesh device says of the way there; an empty gateway when none can pass it on. */
export function meshKeys(
  { device_id, switch_no }: SwitchAppliance,
  device: Pick<RoomDevice, 'gateway_qd_id' | 'gateway_UDid' | 'ud_meta'>,
  heard: HeardElements,
): Pick<DeviceAction, 'gateway_qd_id' | 'gateway_UDid' | 'unicastAddress' | 'node_index'> {
  const { gateways = [] } =
    Object.values(heard).findLast(({ childQdId, gateways }) => childQdId === device_id && gateways.length) ??
    {};
  const latest = gateways.toSorted((one, other) => other.lastSeen - one.lastSeen)[0];
  const node = device.ud_meta?.provision_data?.node;
  return {
    gateway_qd_id: latest?.gatewayQdId ?? device.gateway_qd_id ?? '',
    gateway_UDid: device.gateway_UDid ?? '',
    unicastAddress: node?.unicastAddress,
    node_index: node?.elements[switch_no - 1]?.index,
  };
}
