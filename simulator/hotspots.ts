import type { FastifyInstance } from 'fastify';
import { Connectivity } from '../src/app/model/device';
import type { DeviceTypeRecord } from '../src/app/model/device';
import type { DeviceRegistration } from '../src/app/model/device-setup';
import type { DevicePlan } from './devices/device';
import type { World } from './home/world';
import { modelOf } from './home/models';
import { digest } from './ids';
import { makeDevice } from './kinds';
import { checkSignature } from './lan';
import { own } from './own';
import { Refusal } from './refusal';
import type { Simulation } from './simulator';

/** How long a device takes to change over into the home's Wi-Fi. */
const CHANGE = 1500;

export const HOME_NETWORK = 'Green Villa';
const NETWORKS = [
  { ssid: 'Lake Cafe', rssi: -93 },
  { ssid: HOME_NETWORK, rssi: -28 },
  { ssid: 'Green Villa Guest', rssi: -61 },
  { ssid: "Ravi's Phone", rssi: -78 },
  // A hidden one.
  { ssid: '', rssi: -70 },
];

interface Hotspot {
  ssid: string;
  id: string;
  model: DeviceTypeRecord;
}

/** The device whose own Wi-Fi the phone has joined, if any, and those that took a configuration since their reset. */
const air = own((_: World) => ({ joined: undefined as Hotspot | undefined, configured: new Set<string>() }));

/** Every device with Wi-Fi: who looks for its network has reset it first. */
function hotspots(world: World): Hotspot[] {
  const known = world.devices.map(({ id, model }) => ({ id, model }));
  const unpacked = [...world.produced]
    .filter(([id]) => !world.device(id))
    .map(([id, model]) => ({ id, model: modelOf(model) }));
  return [...unpacked, ...known]
    .filter(({ model }) => hasWifi(model))
    .map(({ id, model }) => ({ id, model, ssid: `${model.wifi_exp}${id}` }));
}

export function hasWifi({ connectivity_type: by, third_party_device_type: vendor }: DeviceTypeRecord) {
  return !vendor && (by === Connectivity.WIFI || by === Connectivity.WIFI_AND_GSM);
}

export const networkOf = (world: World) => air(world).joined?.ssid ?? HOME_NETWORK;

/** Joins the network whose name begins so. Without such a device the phone stays where it is. */
export function join(world: World, beginning: string) {
  const { configured } = air(world);
  const hotspot = hotspots(world).find(({ ssid }) => ssid.startsWith(beginning));
  air(world).joined = hotspot;
  if (hotspot) configured.delete(hotspot.id);
}

/** The devices' own Wi-Fi, as the app's `DEFAULT_DEVICE_URL` finds it. */
export function serveHotspots(server: FastifyInstance, simulation: Simulation) {
  server.all<{ Params: { '*': string } }>('/hotspot/*', async (request, reply) => {
    const { log, world } = simulation;
    const { method, body } = request;
    const path = request.url.slice('/hotspot'.length);
    const hotspot = air(world).joined;
    const entry = log.add({ kind: 'lan', method, path, device: hotspot?.id, status: 0 });
    // Nobody is there.
    if (!hotspot) {
      reply.hijack();
      return void request.raw.socket.destroy();
    }
    await world.after(150);
    try {
      const answer = answerOf(world, hotspot, `${method} ${path.split('?')[0]}`, path, body);
      entry.status = 200;
      return answer;
    } catch (error) {
      entry.status = error instanceof Refusal ? error.status : 500;
      throw error;
    }
  });
}

function answerOf(world: World, { id, model }: Hotspot, request: string, path: string, body: unknown) {
  const known = world.device(id);
  if (known && /apikey=[^&]/.test(path)) checkSignature(known, new URL(path, 'http://device').searchParams);
  switch (request) {
    case 'GET /ping':
      return { device: model.identifier, deviceId: id, cv: 2 };
    case 'GET /scan_networks':
      return { networks: NETWORKS };
    case 'GET /config':
      return { maxNetworks: 3, wifi: [{ ssid: HOME_NETWORK }] };
    case 'POST /config':
      return configure(world, id, model, JSON.parse(String(body).replace(/^body=/, '')));
    default:
      throw new Refusal(501, `A device in set-up has no ${request}`);
  }
}

interface Order {
  config: { homeId: string; wifi: { ssid: string; pass: string }[] };
}

function configure(world: World, id: string, model: DeviceTypeRecord, { config }: Order) {
  const state = air(world);
  if (state.configured.has(id)) throw new Refusal(403, 'The device was set up already');
  state.configured.add(id);
  // Its own Wi-Fi ends, and the phone falls back to the home's.
  state.joined = undefined;
  const passwords = config.wifi.map(({ pass }) => atob([...pass].reverse().join('')));
  const home = world.home(config.homeId);
  if (home && !passwords.some((password) => password.includes('wrong')))
    void world.after(CHANGE).then(() => {
      // Moved here from another home, it speaks there no more.
      const known = home.device(id);
      const device = known ?? makeDevice(freshPlan(id, model), home);
      if (!known) home.newcomers.push(device);
      device.showOnline(true);
      device.report();
    });
  return { cs: digest(`proof ${id}`).slice(0, 24), rn: id.slice(-4), dn: model.identifier, rT: 1, ir: 0 };
}

/** A device as it comes out of its box, with what the user chose for its channels. */
export function freshPlan(
  id: string,
  { identifier, alias_name = '', switch_struct = [] }: DeviceTypeRecord,
  overrides: DeviceRegistration['override_switch_struct'] = [],
): DevicePlan {
  const channels = switch_struct.map((type, at) => ({
    name: `Switch ${at + 1}`,
    type: (overrides.find(({ index }) => index === at)?.type ?? type) as 'toggle',
    appliance: '',
  }));
  return { id, name: alias_name, model: identifier, channels };
}
