import {
  TT_API_INTENTS as INTENTS,
  TT_PASSCODE_VALIDITY_TYPES as PASSCODES,
} from '../../src/app/model/tables/lock-vendor';
import type { Answers, Asking } from '../asking';
import type { Device } from '../devices/device';
import type { Home } from '../home/home';
import { modelOf } from '../home/models';
import type { World } from '../home/world';
import { digest } from '../ids';
import { own } from '../own';
import { Refusal } from '../refusal';

type Credential = Record<string, unknown>;

/** What the lock vendor's cloud knows of a lock. */
export interface VendorLock {
  isLocked: boolean;
  isFrozen: boolean;
  /** Also for gateways. */
  opensRemotely: boolean;
  lockData: string;
  passageMode: Credential;
  fingerprints: Credential[];
  passcodes: Credential[];
  cards: Credential[];
  /** What the lock has written down. */
  log: { operateDate: number; recordType: number }[];
}

/** How the vendor's locks number what they write down. */
export const Act = {
  Unlock: 1,
  AddCard: 15,
  DeleteCard: 18,
  AddFingerprint: 21,
  DeleteFingerprint: 23,
  Lock: 26,
  UnlockByGateway: 28,
};

/** What a lock obeys that was just set up. */
export const firstLockData = (id: string) => digest(`lock ${id}`);

const locks = own((_: World) => new Map<string, VendorLock>());

export function vendorLock({ id, home: { world } }: Device): VendorLock {
  const all = locks(world);
  const lock = all.get(id) ?? {
    isLocked: true,
    isFrozen: false,
    opensRemotely: true,
    lockData: firstLockData(id),
    passageMode: { passageMode: 2, isAllDay: 2, startDate: 0, endDate: 0, weekDays: [], autoUnlock: 2 },
    fingerprints: [],
    passcodes: [
      {
        keyboardPwdId: 1,
        keyboardPwdName: 'Cleaner',
        keyboardPwd: '482913',
        keyboardPwdType: PASSCODES.TIMED,
        startDate: 0,
        endDate: 0,
      },
    ],
    cards: [],
    log: [{ operateDate: Date.now() - 3_600_000, recordType: Act.Lock }],
  };
  all.set(id, lock);
  return lock;
}

/** How long a gateway takes to reach its lock. */
const RADIO = 700;

const LOCKS = ['DOOR_LATCH', 'DOOR_LATCH_MAX', 'ENTRY_LATCH'];
const macOf = (id: string) => id.toUpperCase().match(/../g)!.join(':');
const keep = (list: Credential[], id: string, { body }: Asking) => {
  const { intent: _intent, home_id: _home, UDid: _device, ...credential } = body;
  const entry: Credential = { ...credential, [id]: Date.now() % 1_000_000 };
  list.push(entry);
  return entry;
};
const drop = (list: Credential[], id: string, asking: Asking) => {
  const at = list.findIndex((entry) => String(entry[id]) === asking.text(id));
  if (at < 0) throw new Refusal(404, 'Not found');
  list.splice(at, 1);
};

/** By what the app wants of a lock. */
const LOCK_ANSWERS: Record<number, (lock: VendorLock, asking: Asking, device: Device) => unknown> = {
  [INTENTS.ADD_FINGERPRINT]: (lock, asking) => keep(lock.fingerprints, 'fingerprintId', asking),
  [INTENTS.LIST_FINGERPRINTS]: ({ fingerprints }) => ({ list: fingerprints }),
  [INTENTS.DELETE_FINGERPRINT]: (lock, asking) => drop(lock.fingerprints, 'fingerprintId', asking),
  [INTENTS.GENERATE_PASSCODE]: (lock, asking) => {
    const keyboardPwd = String(Math.floor(100_000 + Math.random() * 900_000));
    Object.assign(keep(lock.passcodes, 'keyboardPwdId', asking), { keyboardPwd });
    return { keyboardPwd };
  },
  [INTENTS.ADD_PASSCODE]: (lock, asking) =>
    Object.assign(keep(lock.passcodes, 'keyboardPwdId', asking), { keyboardPwdType: PASSCODES.TIMED }),
  [INTENTS.DELETE_PASSCODE]: (lock, asking) => drop(lock.passcodes, 'keyboardPwdId', asking),
  [INTENTS.LIST_PASSCODES]: ({ passcodes }) => ({ list: passcodes }),
  [INTENTS.ADD_KEYCARD]: (lock, asking) => keep(lock.cards, 'cardId', asking),
  [INTENTS.LIST_KEYCARDS]: ({ cards }) => ({ list: cards }),
  [INTENTS.DELETE_KEYCARD]: (lock, asking) => drop(lock.cards, 'cardId', asking),
  [INTENTS.SET_AUTOLOCKTIME]: () => ({ status: 1 }),
  [INTENTS.MODIFY_ADMIN_PASSCODE]: () => ({ status: 1 }),
  [INTENTS.GETPASSAGEMODE]: ({ passageMode }) => passageMode,
  [INTENTS.CONFIGPASSAGEMODE]: (lock, { body }) => {
    const { passageMode, autoUnlock, isAllDay, startDate, endDate, weekDays } = body;
    lock.passageMode = { passageMode, autoUnlock, isAllDay, startDate, endDate, weekDays };
  },
  [INTENTS.UPDATELOCKDATA]: (lock, asking) => {
    lock.lockData = asking.text('lockData');
  },
  [INTENTS.LIST_GATEWAYS_FOR_LOCK]: (_lock, _asking, { home }) => ({
    list: home.devices
      .filter(({ model }) => model.identifier === 'WIFI_BRIDGE')
      .map(({ id, name }) => ({ gatewayId: id, gatewayName: name, gatewayMac: macOf(id), rssi: -61 })),
  }),
  [INTENTS.FREEZE_LOCK]: (lock) => {
    lock.isFrozen = true;
    return { status: 1 };
  },
  [INTENTS.UNFREEZE_LOCK]: (lock) => {
    lock.isFrozen = false;
    return { status: 1 };
  },
  [INTENTS.LOCK_CURRENT_STATE]: ({ isLocked }, _asking, device) => {
    gatewayOf(device);
    return { state: isLocked ? 0 : 1 };
  },
  [INTENTS.LOCK_BATTERY]: () => ({ electricQuantity: 76 }),
  [INTENTS.LOCK_USAGE_HISTORY]: () => ({ success: 1, data: [] }),
};

/** The vendor's own number for a failure, inside a refusal of the backend. */
const vendorFailure = (code: number, message: string) => new Refusal(400, message, { code });

function gatewayOf({ home }: Device): Device {
  const gateway = home.devices.find(({ model }) => model.identifier === 'WIFI_BRIDGE');
  if (!gateway) throw vendorFailure(-4037, 'No such gateway exists');
  if (!gateway.isOnline) throw vendorFailure(-3002, 'The gateway is offline');
  return gateway;
}

const move = async (asking: Asking, isLocked: boolean) => {
  const device = asking.device(asking.text('UDid'));
  await asking.world.after(RADIO + gatewayOf(device).delay);
  const lock = vendorLock(device);
  if (lock.isFrozen) throw new Refusal(400, 'The lock is frozen');
  if (!isLocked && !lock.opensRemotely) throw vendorFailure(-4043, 'Remote unlock is off');
  lock.isLocked = isLocked;
  lock.log.push({ operateDate: Date.now(), recordType: isLocked ? Act.Lock : Act.UnlockByGateway });
  return { status: 1 };
};

const lockNo = (id: string) => parseInt(id.slice(-4), 16);

function register(home: Home, id: string, model: string, alias?: string): Device {
  if (home.world.device(id)) throw new Refusal(409, 'The device belongs to a home already');
  return home.addDevice({ id, model, name: alias || modelOf(model).alias_name! });
}

/** Locks and gateways of the lock vendor, whose cloud the backend asks. */
export default {
  'POST userdevices/lock/tp1': (asking) => {
    const home = asking.home(asking.text('home_id'));
    const intent = asking.number('intent');
    if (intent === INTENTS.ADD_LOCK) {
      const [id, lockData] = [asking.text('device_id'), asking.text('lockData')];
      const lock = register(home, id, 'DOOR_LATCH_MAX', asking.value('lockAlias'));
      vendorLock(lock).lockData = lockData;
      return { lockId: lockNo(id) };
    }
    if (intent === INTENTS.LOCK_DETAILS) {
      const list = home.devices.filter(({ model }) => LOCKS.includes(model.identifier));
      return {
        list: list.map((device) => ({
          lockMac: macOf(device.id),
          lockData: vendorLock(device).lockData,
          lockId: lockNo(device.id),
        })),
      };
    }
    const answer = LOCK_ANSWERS[intent];
    if (!answer) throw new Refusal(501, `The simulated lock vendor has no intent ${intent}`);
    const device = asking.device(asking.text('UDid'));
    return answer(vendorLock(device), asking, device);
  },
  'POST userdevices/gateway/tp1': (asking) => {
    const home = asking.home(asking.text('home_id'));
    const intent = asking.number('intent');
    switch (intent) {
      case INTENTS.GATEWAY_LOCK:
        return move(asking, true);
      case INTENTS.GATEWAY_UNLOCK:
        return move(asking, false);
      case INTENTS.INIT_GATEWAY:
        asking.text('gatewayNetMac');
        register(home, asking.text('device_id'), 'WIFI_BRIDGE', asking.value('gatewayAlias'));
        return { gatewayId: 70_001 };
      case INTENTS.DELETE_GATEWAY:
        return { gatewayId: 70_001 };
      case INTENTS.UPLOAD_GATEWAY:
        if (asking.number('gatewayId') !== 70_001) throw new Refusal(404, 'There is no such gateway');
        return { status: 1 };
      case INTENTS.GATEWAY_BLE:
        return { status: 1 };
      default:
        throw new Refusal(501, `The simulated lock vendor has no gateway intent ${intent}`);
    }
  },
  'POST userdevices/gateway/init': (asking) => {
    const { id } = asking.home(asking.text('home_id'));
    return { uid: `home-${id.slice(0, 6)}`, pass: digest(`vendor ${id}`).slice(0, 16) };
  },
  'POST userdevices/lock/tp1/log': (asking) => {
    asking.device(asking.text('qd_id'));
    asking.number('event');
  },
} satisfies Answers;
