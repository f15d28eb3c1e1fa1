import type { HomeRecord, RoomRecord } from '../../src/app/model/home';
import type { Device, DevicePlan } from '../devices/device';
import { makeDevice } from '../kinds';
import { digest, idOf, newId } from '../ids';
import type { World } from './world';

export interface RoomPlan {
  name: string;
  type: string;
  devices?: DevicePlan[];
}

export interface HomePlan {
  name: string;
  /** E-mail addresses or ids of users; the first is the primary one. */
  members: [string, ...string[]];
  place?: { lati: number; longi: number };
  rooms?: RoomPlan[];
  /** Devices that stand in no room. */
  outside?: DevicePlan[];
}

export type Room = RoomRecord & {
  /** Place in the list, from 1. */
  room_index: number;
};

/** A home with what is connected there. */
export class Home {
  readonly id: string;
  /** Who joins the broker in the home's name gives this. */
  readonly mqttPassword: string;
  name: string;
  place: { lati?: number; longi?: number };
  isAway = false;
  /** Ids of users; the first is the primary one. */
  members: string[];
  rooms: Room[] = [];
  devices: Device[] = [];
  /** Devices in the home's Wi-Fi that nobody has registered yet. */
  newcomers: Device[] = [];

  constructor(
    readonly world: World,
    { name, members, place, rooms = [], outside = [] }: HomePlan,
    id = idOf('home', name),
  ) {
    this.id = id;
    this.mqttPassword = digest(`broker ${id}`).slice(0, 20);
    this.name = name;
    this.place = { ...place };
    this.members = members.map((email) => (world.accountOf(email) ?? world.account(email))!.id);
    for (const { name, type, devices = [] } of rooms) {
      const room = this.addRoom(name, type, idOf('room', id, name));
      for (const device of devices) this.addDevice(device, room._id);
    }
    for (const device of outside) this.addDevice(device);
  }

  room = (id?: string) => this.rooms.find(({ _id }) => _id === id);

  /** By its hardware id or the id of its registration. */
  device = (id?: string) => this.devices.find((device) => device.id === id || device.registration === id);

  /** Every device that speaks in this home. */
  connected = (id?: string) => this.device(id) ?? this.newcomers.find((device) => device.id === id);

  devicesIn = (room?: string) => this.devices.filter((device) => device.room === room);

  addRoom(name: string, type: string, id = newId()): Room {
    const room: Room = {
      _id: id,
      name,
      room_type: type,
      home: this.id,
      is_away: false,
      room_index: Math.max(0, ...this.rooms.map(({ room_index }) => room_index)) + 1,
    };
    this.rooms.push(room);
    return room;
  }

  addDevice(plan: DevicePlan, room?: string): Device {
    const device = makeDevice(plan, this);
    device.room = room;
    this.devices.push(device);
    this.newcomers = this.newcomers.filter(({ id }) => id !== device.id);
    return device;
  }

  removeDevice(device: Device) {
    device.showOnline(false);
    this.devices.splice(this.devices.indexOf(device), 1);
  }

  record(): HomeRecord {
    const { lati, longi } = this.place;
    return {
      _id: this.id,
      name: this.name.toLowerCase().replace(/\W+/g, '_'),
      display_name: this.name,
      lati: lati?.toString(),
      longi: longi?.toString(),
      away_mode: this.isAway,
    };
  }
}
