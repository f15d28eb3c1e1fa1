import type { PairingReport, PartnerCloud } from '../../src/app/native/partner-cloud';
import { facility } from '../facility';
import type { World } from '../home/world';
import { digest } from '../ids';
import { own } from '../own';
import { Refusal } from '../refusal';

/**
 * Phones that are signed in, with the home that they see; those that pair a camera; the cameras paired, and all devices
 * that were removed; and what was written to data points.
 */
const clouds = own((_: World) => ({
  homes: new Map<string, string>(),
  pairing: new Set<string>(),
  devices: new Set<string>(),
  removed: new Set<string>(),
  written: new Map<string, object>(),
}));

/** A doorbell on its battery. */
const FACTORY_DPS = {
  101: true,
  103: false,
  104: true,
  106: '1',
  134: true,
  146: '0',
  147: 0,
  152: '1',
  170: false,
};

const deviceIdOf = (mac: string) => digest(`partner ${mac}`).slice(0, 20);

function needDevice(world: World, id: string) {
  const { devices, removed } = clouds(world);
  const isKnown = devices.has(id) || world.devices.some(({ plan }) => plan.meta?.ty_dev_id === id);
  if (!isKnown || removed.has(id)) throw new Refusal(404, 'device not found', { code: '2008' });
}

/**
 * The user holds the phone before the camera as soon as it shows the code. A Wi-Fi password with "wrong" in it keeps
 * the camera from joining.
 */
export default facility<PartnerCloud>('PartnerCloud', {
  loginOrRegitserWithUID: async ({ uid, password }, { id, world }) => {
    await world.after(300);
    if (!uid || !password) throw new Refusal(403, 'user or password error', { code: '1004' });
    const homeId = digest(uid).replace(/\D/g, '').slice(0, 8);
    clouds(world).homes.set(id, homeId);
    return { homeId };
  },
  isLoggedIn: (_, { id, world }) => ({ status: clouds(world).homes.has(id) }),
  logout: (_, { id, world }) => void clouds(world).homes.delete(id),
  initHome: () => undefined,
  listDevices: () => [],
  initNotifications: () => undefined,

  smartCameraConfiguration: ({ ssid, pass, homeId }, { id, world, tell }) => {
    const { homes, pairing, devices, removed } = clouds(world);
    if (!homeId || homes.get(id) !== homeId) throw new Refusal(403, 'no access', { code: '1106' });
    pairing.add(id);
    const say = (report: PairingReport) => pairing.has(id) && tell('PartnerCloud', 'pairing', report);
    const pair = async () => {
      await world.after(500);
      say({ status: 'qr', qrCode: JSON.stringify({ s: ssid, p: pass, t: digest(homeId).slice(0, 14) }) });
      await world.after(4000);
      const [mac] = world.unpacked('HOME_CAM');
      if (!pairing.has(id)) return;
      if (!mac || pass.includes('wrong'))
        return tell('PartnerCloud', 'pairingFailed', { code: '103', message: 'Device activation timed out' });
      const deviceId = deviceIdOf(mac);
      devices.add(deviceId);
      removed.delete(deviceId);
      say({ status: 'success', mac, deviceName: 'Smart Camera', deviceId });
    };
    void pair();
  },
  stopCameraConfiguration: (_, { id, world }) => void clouds(world).pairing.delete(id),
  renameDevice: ({ devId }, { world }) => needDevice(world, devId),
  getDeviceData: ({ devId }, { world }) => {
    needDevice(world, devId);
    const dps = { ...FACTORY_DPS, ...clouds(world).written.get(devId) };
    return { data: JSON.stringify({ devId, ip: '192.168.1.60', timezoneId: 'Asia/Kolkata', dps }) };
  },
  setDeviceDps: ({ devId, dps }, { world }) => {
    needDevice(world, devId);
    const { written } = clouds(world);
    written.set(devId, { ...written.get(devId), ...JSON.parse(dps) });
  },
  signalStrength: ({ devId }, { world }) => {
    needDevice(world, devId);
    return { signal: -52 };
  },
  startCameraLivePlay: async ({ devId }, { world }) => {
    await world.after(800);
    needDevice(world, devId);
  },
  getImagesOnMotionDetection: ({ devId }, { world }) => {
    needDevice(world, devId);
    const alert = (
      msgCode: string,
      hours: number,
      msgTypeContent: string,
      msgContent: string,
      more = {},
    ) => ({
      msgCode,
      time: Math.floor(Date.now() / 1000) - hours * 3600,
      msgTypeContent,
      msgContent,
      ...more,
    });
    const datas = [
      alert('MOVEMENT_DETECT_MSG', 1, 'Motion detected', 'Something moved on the porch', {
        attachPics: 'assets/img/new-home-bg.jpg',
      }),
      alert('ipc_doorbell', 5, 'Someone is at the door', 'The doorbell rang', { seen: true }),
      alert('ipc_offline', 9, 'Camera offline', 'The camera has lost its connection'),
    ];
    return { datas };
  },
  getBgNotificationData: () => ({}),
  removeDevice: ({ devId }, { world }) => {
    needDevice(world, devId);
    clouds(world).removed.add(devId);
  },
});
