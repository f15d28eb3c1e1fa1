import { fromBase64, toBase64 } from '../../src/app/model/base64';
import { bytesToString, hexStringToByte, stringToBytes } from '../../src/app/model/ciphers';
import { deviceIDToMacID } from '../../src/app/model/ids';
import type { BleCentral } from '../../src/app/native/ble-central';
import SessionLock from '../devices/session-lock';
import { facility } from '../facility';
import type { Phone } from '../facility';
import type { World } from '../home/world';
import { digest } from '../ids';
import { own } from '../own';
import { Refusal } from '../refusal';
import { isGranted } from './permissions';

const SERIAL = { service: 'ffe0', characteristic: 'ffe1' };
/** Bytes that go at once, unless the phone asks for more, and how many of them a notification needs for itself. */
const MTU = { usual: 23, most: 185, own: 3 };

/** Locks that aren't anybody's yet. */
const unpacked = own((world: World) =>
  world.unpacked('LATCH_UNIT').map((id) => {
    return new SessionLock({ id, name: 'New Lock', model: 'LATCH_UNIT' }, world.homes[0]);
  }),
);

const radios = own((_: World) => ({ isOn: true }));

/** iOS keeps a device's address to itself and makes up an id. */
const idOf = (lock: SessionLock, { id, platform }: Phone) =>
  platform === 'ios' ? digest(`${id} ${lock.id}`).slice(0, 32).toUpperCase() : deviceIDToMacID(lock.id);

const mayUseBluetooth = (phone: Phone) => isGranted(phone, 'android.permission.BLUETOOTH_CONNECT');
export const canUseBluetooth = (phone: Phone) => mayUseBluetooth(phone) && radios(phone.world).isOn;

export function needBluetooth(phone: Phone) {
  if (!mayUseBluetooth(phone)) throw new Refusal(403, 'The app may not use Bluetooth');
  if (!radios(phone.world).isOn) throw new Refusal(403, 'Bluetooth is off');
}

function around(phone: Phone): SessionLock[] {
  needBluetooth(phone);
  const { devices, device } = phone.world;
  const locks = devices.filter((each) => each instanceof SessionLock);
  const boxed = unpacked(phone.world).filter(({ id }) => !device(id));
  return [...locks, ...boxed].filter(({ isOnline }) => isOnline);
}

function lockOf(id: string, phone: Phone): SessionLock {
  const lock = around(phone).find((lock) => idOf(lock, phone) === id);
  if (!lock) throw new Refusal(404, `Nothing answers to ${id}`);
  return lock;
}

function linkedLock(id: string, phone: Phone) {
  const lock = lockOf(id, phone);
  if (lock.link?.phone !== phone.id) throw new Refusal(400, `${lock.name} is not connected`);
  return lock;
}

/** Steered by `{ "facility": "BleCentral", "on": false }`, as if the user switched Bluetooth off. */
export default facility<BleCentral>(
  'BleCentral',
  {
    isEnabled: (_, phone) => needBluetooth(phone),
    enable: (_, phone) => {
      if (mayUseBluetooth(phone)) radios(phone.world).isOn = true;
      needBluetooth(phone);
    },
    scan: async ({ seconds }, phone) => {
      for (const lock of around(phone)) {
        await phone.world.after(100);
        const manufacturerData = toBase64(hexStringToByte(`4c0a${lock.id}`));
        phone.tell('BleCentral', 'found', { id: idOf(lock, phone), manufacturerData });
      }
      await phone.world.after(seconds * 1000);
    },
    connect: async ({ id }, phone) => {
      const lock = lockOf(id, phone);
      await phone.world.after(300 + lock.delay);
      // It holds one link: who comes later takes it over.
      lock.link?.lose();
      lock.link = {
        phone: phone.id,
        isHeard: false,
        mtu: MTU.usual,
        say(line) {
          for (const chunk of `${line}\n`.match(new RegExp(`[^]{1,${this.mtu - MTU.own}}`, 'g'))!)
            phone.tell('BleCentral', 'received', { id, value: toBase64(stringToBytes(chunk)) });
        },
        lose: () => phone.tell('BleCentral', 'lost', { id }),
      };
      return {
        id,
        characteristics: [
          { service: '1800', characteristic: '2a00', properties: ['Read'] },
          { ...SERIAL, properties: ['Read', 'WriteWithoutResponse', 'Notify'] },
        ],
      };
    },
    disconnect: ({ id }, phone) => {
      linkedLock(id, phone).link = undefined;
    },
    isConnected: ({ id }, phone) => ({
      value: around(phone).some((lock) => idOf(lock, phone) === id && lock.link?.phone === phone.id),
    }),
    requestMtu: ({ id, mtu }, phone) => {
      if (phone.platform === 'ios') throw new Refusal(400, 'An iPhone settles this by itself');
      linkedLock(id, phone).link!.mtu = Math.min(mtu, MTU.most);
    },
    startNotification: ({ id }, phone) => {
      linkedLock(id, phone).link!.isHeard = true;
    },
    stopNotification: ({ id }, phone) => {
      linkedLock(id, phone).link!.isHeard = false;
    },
    writeWithoutResponse: ({ id, characteristic, value }, phone) => {
      const lock = linkedLock(id, phone);
      if (characteristic !== SERIAL.characteristic)
        throw new Refusal(400, `${lock.name} takes nothing there`);
      void lock.hearLine(bytesToString(fromBase64(value)).trimEnd());
    },
  },
  ({ on }: { on?: boolean }, world) => {
    if (on !== undefined) radios(world).isOn = on;
  },
);
