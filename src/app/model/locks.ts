import type { FactoryDeviceInfo, UserDevice } from './device';
import { macIDToDeviceId } from './ids';
import { LOCK_RECORDS } from './tables/locks';

/** A lock as its screens are given it. */
export interface LockRecord extends Pick<UserDevice, '_id' | 'qd_id' | 'device_name' | 'paired_ud'> {
  device_info?: Pick<FactoryDeviceInfo, 'third_party_device_type'>;
}

/** A gateway as the lock vendor's cloud knows it; `rssi` in dBm. */
export interface ReportedGateway {
  gatewayMac: string;
  rssi?: number;
}

export interface ConnectedGateway {
  id: string;
  gatewayName: string;
  /** How many of the three arcs of its signal are lit. */
  arcs: number;
}

/** The gateways that a lock is connected to, as far as they belong to the home, each once. */
export function connectedGateways(
  reported: readonly ReportedGateway[],
  ofHome: readonly Pick<UserDevice, 'qd_id' | 'device_name'>[],
): ConnectedGateway[] {
  const taken = new Map<string, ConnectedGateway>();
  for (const { gatewayMac, rssi } of reported) {
    const id = macIDToDeviceId(gatewayMac);
    const gateway = ofHome.find(({ qd_id }) => qd_id === id);
    if (gateway && !taken.has(id))
      taken.set(id, { id, gatewayName: gateway.device_name, arcs: arcsOf(rssi) });
  }
  return [...taken.values()];
}

const arcsOf = (rssi = 0) => [-30, -70, -90].filter((limit) => rssi >= limit).length;

/** The percentage that a lock tells of its battery; nothing for what is no number. */
export function batteryLevel(told: unknown): number | undefined {
  const level = typeof told === 'string' && told.trim() ? Number(told) : told;
  if (typeof level !== 'number' || isNaN(level)) return undefined;
  return level < 0 ? 1 : Math.min(level, 100);
}

/** Something that happened at a lock. */
export interface LockOperation {
  /** Nothing when its time can't be read. */
  at?: Date;
  type: number;
}

export function lockOperation(time: number | string, type: number): LockOperation {
  const at = new Date(isNaN(Number(time)) ? time : Number(time));
  return { at: isNaN(at.getTime()) ? undefined : at, type };
}

/**
 * What a lock's own log holds, the newest first, without what has no name. Nothing for what is no list; throws for
 * what isn't even JSON.
 */
export function readLockLog(logs: string): LockOperation[] | undefined {
  const entries: unknown = JSON.parse(logs);
  if (!Array.isArray(entries)) return undefined;
  return (entries as { operateDate: number | string; recordType: number }[])
    .map(({ operateDate, recordType }) => lockOperation(operateDate, recordType))
    .filter(({ type }) => LOCK_RECORDS[type])
    .sort((one, other) => Number(other.at ?? 0) - Number(one.at ?? 0));
}
