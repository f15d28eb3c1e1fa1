import { randomInt } from 'node:crypto';
import { deviceIDToMacID, macIDToDeviceId } from '../../src/app/model/ids';
import type {
  EnrolmentReport,
  GatewayKit,
  LockAccess,
  LockKit,
  WifiReport,
} from '../../src/app/native/lock-kit';
import { Act, firstLockData, vendorLock } from '../backend/locks';
import type { VendorLock } from '../backend/locks';
import { facility } from '../facility';
import type { Phone } from '../facility';
import type { World } from '../home/world';
import { digest } from '../ids';
import { own } from '../own';
import { Refusal } from '../refusal';
import { needBluetooth } from './ble-central';

/** The models that wait to be added. */
const [LOCK, GATEWAY] = ['DOOR_LATCH_MAX', 'WIFI_BRIDGE'];
const RADIO = 500;

/** Phones that scan for locks or gateways just now. */
const scans = own((_: World) => new Set<string>());

/** Locks that a phone has set up: they answer to whoever has their data, and to no scan. */
const setUp = own((_: World) => new Set<string>());
const waiting = (world: World) => world.unpacked(LOCK).filter((id) => !setUp(world).has(id));

/** What a lock keeps to itself; the vendor's cloud has the rest. */
const insides = own(({ lockData }: VendorLock) => ({
  /** What it obeys. */
  lockData,
  adminPasscode: '7350912',
  isAudible: true,
  /** Its clock is slow by this much, in ms. */
  lag: 95_000,
  credentials: new Set<string>(),
}));

/** The lock that the access belongs to, once it has been reached. */
async function reach({ lockData, lockMac }: LockAccess, phone: Phone) {
  needBluetooth(phone);
  const device = phone.world.device(macIDToDeviceId(lockMac));
  await phone.world.after(RADIO + (device?.delay ?? 0));
  if (!device?.isOnline) throw refusal('The lock is not nearby', '0x400');
  const cloud = vendorLock(device);
  const lock = insides(cloud);
  if (lockData !== lock.lockData) throw refusal('The lock data is not valid', '0x402');
  const note = (recordType: number) => cloud.log.push({ operateDate: Date.now(), recordType });
  return { cloud, lock, note };
}

/** The kit's failures carry a code of the lock. */
const refusal = (message: string, error: string) => new Refusal(400, message, { error });

/** iOS has no booleans here. */
const isOn = (state: unknown) => state === true || state === '2';

function scan(what: string, phone: Phone, tell: () => void) {
  needBluetooth(phone);
  const running = scans(phone.world);
  const key = `${what} ${phone.id}`;
  running.add(key);
  const round = async () => {
    await phone.world.after(700);
    if (!running.has(key)) return;
    tell();
    await round();
  };
  void round();
}

/** Tells of each step of an enrolment; the lock gives up when Bluetooth goes. */
async function enrol(phone: Phone, steps: EnrolmentReport[]): Promise<boolean> {
  for (const step of steps) {
    try {
      needBluetooth(phone);
    } catch (error) {
      phone.tell('LockKit', 'enrolment', { status: 'error', error: (error as Error).message });
      return false;
    }
    phone.tell('LockKit', 'enrolment', step);
    await phone.world.after(900);
  }
  return true;
}

/** Takes away what the lock was told here, or by way of a gateway. */
async function forget(no: string, access: LockAccess, phone: Phone) {
  const { cloud, lock, note } = await reach(access, phone);
  const known = [...cloud.fingerprints, ...cloud.cards, ...cloud.passcodes].flatMap(Object.values);
  if (!lock.credentials.delete(no) && !known.map(String).includes(no))
    throw refusal('The lock does not know it', '0x1a');
  return note;
}

const lockKit = facility<LockKit>('LockKit', {
  prepareBTService: (_, phone) => needBluetooth(phone),
  stopBTService: (_, phone) => void scans(phone.world).delete(`lock ${phone.id}`),
  isScanning: (_, phone) => ({ value: scans(phone.world).has(`lock ${phone.id}`) }),
  startScan: (_, phone) =>
    scan('lock', phone, () => {
      const [id] = waiting(phone.world);
      if (!id) return;
      const found = {
        address: deviceIDToMacID(id),
        name: 'D1 Smart Lock',
        version: '{"protocolType":5}',
      };
      phone.tell('LockKit', 'lock', found);
    }),
  stopScan: (_, phone) => void scans(phone.world).delete(`lock ${phone.id}`),
  init: async ({ address }, phone) => {
    needBluetooth(phone);
    await phone.world.after(2000);
    const id = macIDToDeviceId(address);
    if (!waiting(phone.world).includes(id)) throw refusal('The lock is not in setting mode', '0x16');
    setUp(phone.world).add(id);
    return { lockData: firstLockData(id) };
  },

  control: async ({ code, ...access }, phone) => {
    const [locks, unlocks] = phone.platform === 'ios' ? [2, 1] : [6, 3];
    if (code !== locks && code !== unlocks) throw refusal(`The kit has no action ${code}`, '0x1');
    const { cloud, note } = await reach(access, phone);
    if (cloud.isFrozen) throw refusal('The lock is frozen', '0x1d');
    cloud.isLocked = code === locks;
    note(cloud.isLocked ? Act.Lock : Act.Unlock);
  },
  reset: async (access, phone) => {
    const { lock } = await reach(access, phone);
    const id = macIDToDeviceId(access.lockMac);
    lock.credentials.clear();
    lock.lockData = firstLockData(id);
    setUp(phone.world).delete(id);
  },
  setAutomaticLockingPeriod: async (access, phone) => {
    await reach(access, phone);
    return { status: 'success' };
  },
  setPassageMode: async (access, phone) => void (await reach(access, phone)),
  clearPassageMode: async (access, phone) => void (await reach(access, phone)),
  getTime: async (access, phone) => ({ timestamp: Date.now() - (await reach(access, phone)).lock.lag }),
  setTime: async ({ time, ...access }, phone) => {
    (await reach(access, phone)).lock.lag = Date.now() - Number(time);
  },
  // On Android it speaks of silence.
  getAudioState: async (access, phone) => {
    const { isAudible } = (await reach(access, phone)).lock;
    return { audiostate: phone.platform === 'ios' ? isAudible : !isAudible };
  },
  setAudioState: async ({ state, ...access }, phone) => {
    const { lock } = await reach(access, phone);
    lock.isAudible = phone.platform === 'ios' ? isOn(state) : !isOn(state);
  },
  getRemoteUnlockSwitchState: async (access, phone) => ({
    remoteunlockstate: (await reach(access, phone)).cloud.opensRemotely,
  }),
  setRemoteUnlockSwitchState: async ({ state, ...access }, phone) => {
    const { cloud, lock } = await reach(access, phone);
    cloud.opensRemotely = isOn(state);
    lock.lockData = digest(`after ${access.lockData}`);
    return { lockData: lock.lockData };
  },
  getBatteryLevel: async (access, phone) => {
    await reach(access, phone);
    return { battery_level: 76 };
  },
  getLogTypes: () => ({ All: 0, ...Act }),
  getOperationLog: async ({ type, ...access }, phone) => {
    const { log } = (await reach(access, phone)).cloud;
    return { logs: JSON.stringify(log.filter(({ recordType }) => !type || recordType === type)) };
  },

  addFingerprint: async (access, phone) => {
    const { lock, note } = await reach(access, phone);
    const fingerprintNumber = String(randomInt(1e6, 1e7));
    const presses = [1, 2, 3].map((currentCount) => ({ status: 'collected' as const, currentCount }));
    if (!(await enrol(phone, [{ status: 'add', totalCount: 4 }, ...presses]))) return;
    lock.credentials.add(fingerprintNumber);
    note(Act.AddFingerprint);
    phone.tell('LockKit', 'enrolment', { status: 'finished', currentCount: 4, fingerprintNumber });
  },
  deleteFingerprint: async ({ fingerprintNumber, ...access }, phone) => {
    (await forget(fingerprintNumber, access, phone))(Act.DeleteFingerprint);
  },
  addICCard: async (access, phone) => {
    const { lock, note } = await reach(access, phone);
    const cardNum = String(randomInt(1e9, 4e9));
    if (!(await enrol(phone, [{ status: 'entered' }]))) return;
    lock.credentials.add(cardNum);
    note(Act.AddCard);
    phone.tell('LockKit', 'enrolment', { status: 'collected', cardNum });
  },
  deleteICCard: async ({ cardNumber, ...access }, phone) => {
    (await forget(cardNumber, access, phone))(Act.DeleteCard);
  },
  createCustomPasscode: async ({ passcode, ...access }, phone) => {
    (await reach(access, phone)).lock.credentials.add(passcode);
  },
  getAllValidPasscodes: async (access, phone) => {
    return { passcodes: JSON.stringify((await reach(access, phone)).cloud.passcodes) };
  },
  deletePasscode: async ({ passcode, ...access }, phone) => void (await forget(passcode, access, phone)),
  getAdminPasscode: async (access, phone) => ({
    isSupported: phone.platform === 'ios' ? 1 : 'true',
    adminpasscode: (await reach(access, phone)).lock.adminPasscode,
  }),
  modifyAdminPasscode: async ({ passcode, ...access }, phone) => {
    (await reach(access, phone)).lock.adminPasscode = passcode;
  },

  lockUpdateCheck: async (access, phone) => {
    await reach(access, phone);
    phone.tell('LockKit', 'update', { needUpgrade: 0 });
  },
  createNotificationChannel: () => undefined,
});

const needGateway = async (mac: string, phone: Phone, ms: number) => {
  needBluetooth(phone);
  await phone.world.after(ms);
  if (!phone.world.unpacked(GATEWAY).includes(macIDToDeviceId(mac)))
    throw new Refusal(404, 'The gateway is not nearby');
};

const gatewayKit = facility<GatewayKit>('GatewayKit', {
  startScan: (_, phone) =>
    scan('gateway', phone, () => {
      const [id] = phone.world.unpacked(GATEWAY);
      if (!id) return;
      const found = { mAddress: deviceIDToMacID(id), name: 'G2 Gateway' };
      phone.tell('GatewayKit', 'gateway', {
        value: phone.platform === 'ios' ? found : JSON.stringify(found),
      });
    }),
  stopScan: (_, phone) => void scans(phone.world).delete(`gateway ${phone.id}`),
  connect: ({ mac }, phone) => needGateway(mac, phone, 800),
  scanWiFi: async ({ mac }, phone) => {
    await needGateway(mac, phone, 0);
    const tell = (value: WifiReport) => phone.tell('GatewayKit', 'wifi', { value });
    void (async () => {
      for (const [name, strength] of [
        ['Green Villa', -48],
        ['Green Villa Guests', -55],
        ['Neighbours', -81],
      ] as const) {
        await phone.world.after(600);
        tell([phone.platform === 'ios' ? { SSID: name, RSSI: strength } : { ssid: name, rssi: strength }]);
      }
      tell('OK');
    })();
  },
  init: async ({ mac, uid, pass }, phone) => {
    await needGateway(mac, phone, 2500);
    if (!uid || !pass) throw new Refusal(400, 'The gateway needs an account');
    return { modelNum: 'G2', hardwareRevision: '1.2', firmwareRevision: '1.0.8' };
  },
});

export default [lockKit, gatewayKit];
