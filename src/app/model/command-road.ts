import { build } from './build-settings';
import type { DeviceAction, DeviceReachability, SwitchAppliance } from './device';
import { toDimmVal } from './dimmer';
import { serverId } from './ids';

/** How a command reaches its device. "none" is for an app that doesn't know whether it is online: it sends nothing. */
export type Road = 'cloud' | 'lan' | 'mesh' | 'unreachable' | 'none';

/**
 * Three characters: is the app online, does the device answer through the cloud, does it answer on the spot. A fourth
 * one appears while the app doesn't know.
 */
export function reachabilityCode(internet: string | null, reach: DeviceReachability = {}): string {
  const online = internet === 'online' ? '1' : internet === 'offline' ? '0' : '-1';
  return online + (reach.on_available ? '1' : '0') + (reach.off_available ? '1' : '0');
}

export interface RoadOptions {
  /** The user wants switches driven over the local network. */
  prefersLan?: boolean;
  /** Set for a device of the Bluetooth mesh: whether a gateway can pass commands on to it. */
  mesh?: { hasGateway: boolean };
}

export function roadOf(code: string, { prefersLan, mesh }: RoadOptions = {}): Road {
  const onTheSpot = mesh ? 'mesh' : 'lan';
  switch (code) {
    case '111':
    case '110':
      if (code === '111' && prefersLan) return onTheSpot;
      return mesh && !mesh.hasGateway ? 'mesh' : 'cloud';
    case '101':
    case '011':
    case '001':
      return onTheSpot;
    case '000':
    case '100':
    case '010':
      return 'unreachable';
    default:
      return 'none';
  }
}

type Channel = Pick<SwitchAppliance, '_id' | 'device_id' | 'UDid' | 'switch_no' | 'dimming_steps'>;

export function switchAction(channel: Channel, isOn: boolean): DeviceAction {
  const { device, userdevice, switch_no, ...rest } = actionOn(channel);
  return { device, userdevice, switch_no, switch_state: isOn ? 1 : 0, ...rest, act_type: 'switch' };
}

export function dimmerAction(channel: Channel, level: number): DeviceAction {
  const dimm_value = toDimmVal(level, channel.dimming_steps || undefined);
  return { ...actionOn(channel), act_type: 'regulate', dimm_value };
}

function actionOn(channel: Channel) {
  return {
    device: channel.device_id,
    userdevice: channel.UDid,
    switch_no: String(channel.switch_no),
    key: Date.now(),
    mobId: build.command_guard,
    id: serverId(channel),
  };
}
