import type { GeolocationPlugin } from '@capacitor/geolocation';
import { facility } from './phone';

export type Geolocation = Pick<GeolocationPlugin, 'getCurrentPosition'>;

/** Why there is no position, by the codes of the web's own position service. */
export const PositionFault = { NO_PERMISSION: 1, UNAVAILABLE: 2, TIMEOUT: 3 } as const;

export interface PositionFailure {
  code?: number;
  message?: string;
}

/** The plugin's codes on a phone. */
const PLUGIN_FAULTS: Record<string, number> = {
  'OS-PLUG-GLOC-0002': PositionFault.UNAVAILABLE,
  'OS-PLUG-GLOC-0003': PositionFault.NO_PERMISSION,
  'OS-PLUG-GLOC-0007': PositionFault.UNAVAILABLE,
  'OS-PLUG-GLOC-0008': PositionFault.NO_PERMISSION,
  'OS-PLUG-GLOC-0009': PositionFault.UNAVAILABLE,
  'OS-PLUG-GLOC-0010': PositionFault.TIMEOUT,
  'OS-PLUG-GLOC-0017': PositionFault.UNAVAILABLE,
};

const geolocation = facility<Geolocation>('Geolocation');

/** Where the phone is, in degrees; a rough position will do. Rejects with a `PositionFailure`. */
export async function currentPosition(timeout?: number): Promise<{ latitude: number; longitude: number }> {
  try {
    return (await geolocation.getCurrentPosition({ enableHighAccuracy: false, timeout })).coords;
  } catch (error) {
    const { code, message } = error as { code?: number | string; message?: string };
    const failure: PositionFailure = { code: PLUGIN_FAULTS[code!] ?? (Number(code) || undefined), message };
    throw failure;
  }
}
