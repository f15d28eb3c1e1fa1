import type { LightReport } from '../src/app/model/lights';
import type { Device } from './devices/device';
import { MeshLight } from './devices/mesh';
import { Refusal } from './refusal';

type Change = (value: string | number, body: Record<string, unknown>) => LightReport;

/** What a light becomes by each kind of setting. */
const CHANGES: Record<string, Change> = {
  MQTT_TOPIC_COLOR_RGB: (c) => ({ c: String(c), wc: 0, p: 0 }),
  MQTT_TOPIC_BRIGHTNESS: (b) => ({ b: Number(b) }),
  MQTT_TOPIC_KELVIN: (k) => ({ k, wc: 0, p: 0 }),
  USE_WHITE_ONLY: () => ({ wc: 1, p: 0 }),
  USE_CCT_ONLY: () => ({ wc: 0 }),
  SHOW_PATTERNS: (_, { patternId }) => ({ p: 1, pId: String(patternId) }),
  STOP_PATTERNS: () => ({ p: 0 }),
};

export function setLight(device: Device, body: Record<string, unknown>) {
  const change = CHANGES[String(body['type'])];
  if (!change) throw new Refusal(400, `Unknown setting ${body['type']}`);
  const color = change(body['value'] as string, body);
  // Lights of the mesh count in percent.
  if (color.b !== undefined && device instanceof MeshLight) color.b = Math.round((color.b * 100) / 255);
  void device.become({ color });
}
