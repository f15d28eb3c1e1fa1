import { facility } from './phone';

export interface DiscoveredService {
  action: 'added' | 'resolved' | 'removed';
  service: { name?: string; hostname?: string; ipv4Addresses?: string[] };
}

/** The phone's networks: "change" tells of every change, "connect" of every new connection. */
export const network = facility<object>('PhoneNetwork');

export interface Discovery {
  watch(what: { type: string; domain: string }): Promise<void>;
  close(): Promise<void>;
}

/** Finds services on the local network; "service" tells of each. */
export const discovery = facility<Discovery>('ZeroConf');
