/*
 * Answers requests about devices: listing them by home or room, checking and registering new ones,
 * changing or deleting them, and reading or writing their settings. The default export maps a
 * method and path to a function that gets the request as `asking` and returns the reply, while a
 * thrown Refusal turns the request down. The handlers keep no state in this module; they look up a
 * home, room or device through `asking` and change that object in place, so later requests see the
 * result. An app can ask `exists` about an ID before it calls `new`, but `new` tests for
 * duplicates by itself and doesn't rely on that.
 */
import { Connectivity } from '../../src/app/model/device';
import type { HomeDevices, MeshMeta, RoomSwitches, UserDevice } from '../../src/app/model/device';
import type { DeviceRegistration, ShownChannel } from '../../src/app/model/device-setup';
import { QEVO_DEVICE_AUTH_TYPES } from '../../src/app/model/tables/device-types';
import { ApplianceIcons } from '../../src/app/model/tables/appliance-icons';
import type { Answers, Asking } from '../asking';
import type { Device } from '../devices/device';
import { featuresOf, settingName } from '../devices/features';
import type { Home } from '../home/home';
import { modelOf, models } from '../home/models';
import { freshPlan } from '../hotspots';
import { digest, idOf, newId } from '../ids';
import { Refusal } from '../refusal';
import { groups } from './groups';

/**
 * Splits a comma-separated query value. Missing or empty text gives an empty list, and empty
 * pieces are dropped, so 'a,,b' becomes ['a', 'b'].
 */
const list = (text?: string) => (text ?? '').split(',').filter(Boolean);

/**
 * Groups the records of a home by room, with a last list made by asking for devices without naming
 * a room. The callback decides what is listed: where it returns undefined, the device is left out,
 * which the firmware list uses to show only devices with an update.
 */
function devicesOf(home: Home, record: (device: Device) => UserDevice | undefined): HomeDevices {
  const recordsIn = (room?: string) => home.devicesIn(room).flatMap((device) => record(device) ?? []);
  return {
    rooms: home.rooms.map(({ _id, name }) => ({ room_id: _id, room_name: name, devices: recordsIn(_id) })),
    other_devices: recordsIn(),
  };
}

/** Fields of the registration as the app sends them; a dotted name reaches into a record. */
function change(asking: Asking, device: Device) {
  // The id is taken out here because whatever stays in `more` is written to the extra fields of
  // the device.
  const { id: _, device_name, room_id, icon_type, ...more } = asking.body;
  // An empty or missing name keeps the old one, and the icon below works the same way.
  if (device_name) device.name = String(device_name);
  if (icon_type) device.icon = String(icon_type);
  // Three cases: a missing room_id leaves the device where it is, an empty or null one takes it
  // out of its room, and any other is looked up first so that the id stored is that of the room
  // found.
  if (room_id !== undefined) device.room = room_id ? asking.room(String(room_id)).room._id : undefined;
  for (const [name, value] of Object.entries(more)) {
    const path = name.split('.');
    const last = path.pop()!;
    // Walks to the record that holds the last part of the name, creating missing levels on the
    // way, since spreading undefined gives an empty record. For 'a.b.c' the path is ['a', 'b'] and
    // the value lands in extra.a.b under 'c'. Each level passed is replaced by a copy, so a nested
    // record that something else also refers to isn't altered; `device.extra` itself is changed in
    // place.
    const place = path.reduce<Record<string, unknown>>(
      (at, part) => (at[part] = { ...(at[part] as object) }) as Record<string, unknown>,
      device.extra,
    );
    place[last] = value;
  }
}

/** The devices that are registered in a home. */
export default {
  'GET userdevices/mydevices': (asking) =>
    devicesOf(asking.home(asking.text('home')), (device) => device.record()),
  'GET userdevices/byroom': (asking): RoomSwitches => {
    // The room lookup also yields its home, which is needed for the devices and for the groups;
    // the groups are kept per home and so are narrowed to this room below.
    const { room, home } = asking.room(asking.text('room'));
    const devices = home.devicesIn(room._id);
    return {
      switchAppliances: devices.flatMap((device) => device.switches()),
      devicesInfo: Object.fromEntries(devices.map((device) => [device.id, device.roomRecord()])),
      groups: groups.in(asking, home.id).filter(({ room_id }) => room_id === room._id),
      power_flag: devices.some(({ model }) => model.reports_power),
    };
  },
  'GET userdevices/get_curtains': (asking) => {
    const { room, home } = asking.room(asking.text('room'));
    // A device counts as a curtain when its state has a truthy 'curt' entry; the model isn't
    // consulted.
    return home.devicesIn(room._id).flatMap((device) => (device.state['curt'] ? [device.record()] : []));
  },
  'GET userdevices/device': (asking) => asking.device(asking.text('userdevice')).record(),
  'GET userdevices/userdevice': (asking) => {
    const warranty = { warranty_start_date: '2026-01-15', expiry_date: '2027-01-15', initial_warranty: 365 };
    return { ...asking.device(asking.text('userdevice')).record(), warranty };
  },
  'GET userdevices/basic_switch_details': (asking) => {
    const channels = asking.world.devices.flatMap((device) => device.channels);
    const rooms = asking.world.homes.flatMap((home) => home.rooms);
    // Reduces the records to id and name. The result follows the order of the records, not of the
    // ids asked for, and an unknown id simply has no entry.
    const named = (records: { _id: string; name: string }[], ids: string[]) =>
      records.filter(({ _id }) => ids.includes(_id)).map(({ _id, name }) => ({ _id, name }));
    return {
      switch_appliances: named(channels, list(asking.query['switch_appliances'])),
      rooms: named(rooms, list(asking.query['rooms'])),
    };
  },
  'GET userdevices/general_appliances': () =>
    Object.keys({ ...ApplianceIcons.icons, ...ApplianceIcons.imgs }).map((appname) => ({ appname })),
  'GET userdevices/non_iot_devices': () => [
    {
      deviceType: 'Stabiliser',
      deviceId: 'ST-2041',
      display_color: 'cool',
      warrantyStartDate: '15-01-2026',
      warrantyExpiryDate: '15-01-2028',
    },
  ],
  'GET userdevices/get_ips': (asking) => {
    const { devices } = asking.home(asking.text('home_id'));
    // Pairs the local name of a device with its address on the LAN. Devices without an address are
    // filtered out before the object is built, so a name that is present has a usable address.
    const known = devices.map(({ id, localName }) => [localName, asking.lan.addressOf(id)]);
    return Object.fromEntries(known.filter(([, address]) => address));
  },

  // Registering and changing
  'POST userdevices/exists': (asking) => {
    // Lower-cased as in `new`, so that both requests look up the same key however the ID was
    // typed.
    const id = asking.text('device_id').toLowerCase();
    const known = asking.world.device(id);
    // A device that isn't registered yet is known only by the model noted for its ID in
    // `produced`. For a registered device the model that it carries takes precedence.
    const boxed = models.find(({ identifier }) => identifier === asking.world.produced.get(id));
    const type = known?.model ?? boxed;
    // Stays false when no type was found, so an unknown ID falls through to the message about the
    // ID. Status 0 therefore has two forms: with a device type in `meta` the PIN is missing, and
    // without one the device is unknown.
    const isPinNeeded = type?.auth_type === QEVO_DEVICE_AUTH_TYPES.CS_AND_PIN;
    if (isPinNeeded && !asking.value('device_pin'))
      return { status: 0, message: 'The PIN is missing', meta: { device_Type: type } };
    if (!type) return { status: 0, message: 'There is no device with this ID', meta: {} };
    // 1 means free to add, 2 already in the home that asks, 3 in some other home. If the request
    // names no home, a registered device gives 3.
    const status = !known ? 1 : known.home.id === asking.value('homeId') ? 2 : 3;
    const message = { 1: 'Device found', 2: 'Device already added', 3: 'Device is added in another home' }[
      status
    ];
    // Who sets it up over Bluetooth has the device read this; no one else can.
    const encrypted = type.connectivity_type === Connectivity.BLE ? digest(`request ${id}`) : undefined;
    return { status, message, encrypted, meta: { device_Type: type } };
  },
  'POST userdevices/exists_bulk': (asking) => {
    const ids = asking.value<string[]>('device_ids') ?? [];
    // Keeps the IDs that were produced but aren't registered anywhere. The lookup of the model
    // below relies on this filter, as it takes for granted that `produced` has an entry.
    const unpacked = ids.filter((id) => asking.world.produced.has(id) && !asking.world.device(id));
    return {
      devices: unpacked.map((device_id) => ({
        _id: idOf('produced', device_id),
        device_id,
        device_Type: modelOf(asking.world.produced.get(device_id)!),
      })),
    };
  },
  'POST userdevices/new': async (asking) => {
    // Registers a device. The checks for duplicates come before anything is created, so a refused
    // request leaves the home as it was.
    const id = asking.text('device').toLowerCase();
    const home = asking.home(asking.text('home'));
    const known = asking.world.device(id);
    if (known?.home === home) throw new Refusal(409, 'Device already added');
    if (known) throw new Refusal(409, 'Device is added in another home. Remove it there first');
    const overrides = asking.value<DeviceRegistration['override_switch_struct']>('override_switch_struct');
    // A device type sent by the app wins over the one noted for the ID. With neither, modelOf is
    // asked for an empty name.
    const model = asking.value<string>('device_type') ?? asking.world.produced.get(id);
    const plan = freshPlan(id, modelOf(model ?? ''), overrides);
    const name = asking.text('name');
    const room = asking.value<string>('room');
    const meta = asking.value<Record<string, unknown>>('meta');
    const node = asking.value<MeshMeta['provision_data']>('provision_data')?.node;
    // The mesh address arrives as hexadecimal text, so '000C' becomes 12. Without provisioning
    // data it stays undefined.
    const meshAddress = node && parseInt(node.unicastAddress, 16);
    const gateway = asking.value<string>('gateway_qd_id');
    // An empty room is passed on as undefined, which registers the device without a room.
    const device = home.addDevice({ ...plan, name, meta, meshAddress, gateway }, room || undefined);
    const shown = asking.value<ShownChannel[]>('switches_after_config') ?? [];
    // The entries carry no channel id here and are matched by position: the second entry sets the
    // second channel. This has to follow addDevice, whose result holds the channels.
    for (const [at, { show }] of shown.entries()) device.channels[at].show_in_app = show;
    // The LAN side is opened and waited for before the device shows itself online, so nobody who
    // reacts to that finds it still closed.
    if (device.hasLan) await asking.lan.open(id);
    device.showOnline(true);
    // The reply carries the registration, which is a different field from the ID printed in the
    // request.
    return { _id: device.registration };
  },
  'POST userdevices/userdevice': (asking) => change(asking, asking.device(asking.text('id'))),
  'POST userdevices/userdevice/delete': async (asking) => {
    // The device is held in a variable because its id is still needed to shut the LAN side after
    // it has left the home.
    const device = asking.device(asking.text('id'));
    device.home.removeDevice(device);
    await asking.lan.shut(device.id);
  },
  'POST userdevices/updatecs': (asking) => void asking.text('device_id'),
  'POST userdevices/change_gateway': (asking) => {
    // Both devices are looked up, and the id stored is that of the gateway found rather than the
    // text that was sent.
    const gateway = asking.device(asking.text('gateway_qd_id'));
    asking.device(asking.text('device_id')).gatewayId = gateway.id;
  },
  'POST userdevices/save_paired_ud': (asking) => {
    asking.device(asking.text('device')).partner = asking.device(asking.text('paired_ud')).id;
  },
  'POST userdevices/switch': (asking) => {
    const { channel } = asking.channel(asking.text('id'));
    // The id only names the channel. Left among the fields, it would be copied onto the channel by
    // the assignment below.
    const { id: _, ...fields } = asking.body;
    // What is stored in a list gets an id of its own.
    if (Array.isArray(fields['patterns']))
      fields['patterns'] = fields['patterns'].map((pattern) => ({ _id: newId(), ...pattern }));
    // Overwrites just the fields that were sent and leaves the others. A pattern that came with
    // its own _id keeps it, because it is spread after the new one.
    Object.assign(channel, fields);
    return channel;
  },
  'POST sboards/addswitch': (asking) =>
    asking.device(asking.text('sboard_id')).addChannel({
      name: asking.text('name'),
      type: asking.value('switch_type') ?? 'toggle',
      appliance: asking.value('appliance_type') ?? 'Lights',
    }),

  // Settings
  'GET userdevices/custom_commands': (asking) => {
    const { model, plan } = asking.device(asking.text('qd_id'));
    return { customCommands: plan.commands ?? [], product_img: undefined, device_type: model.identifier };
  },
  'GET userdevices/dynamic_attributes': (asking) => ({
    dynamicAttributes: asking.device(asking.text('ud_id')).plan.attributes ?? {},
  }),
  'GET userdevices/feature_support': (asking) => {
    const device = asking.device(asking.text('userDevice'));
    return { features: featuresOf(device, list(asking.text('ask'))) };
  },
  'GET userdevices/toggle_feature': (asking) => {
    const device = asking.reach(asking.text('_id'));
    // The outcome isn't waited for: the reply says 1 as soon as the setting has been handed over,
    // and `setting_update` does the same.
    void device.configure({ [settingName(asking.text('feature'))]: asking.text('action') });
    return { status: 1 };
  },
  'GET userdevices/setting_update': (asking) => {
    void asking.reach(asking.text('_id')).configure({ [asking.text('DPName')]: asking.text('DPValue') });
    return { status: 1 };
  },
  'GET userdevices/current_device_config': (asking) => {
    const { settings } = asking.device(asking.text('device_id'));
    const network = {
      ssid0: 'Green Villa',
      wifi: [{ ssid: 'Green Villa' }],
      network: 'Green Villa',
      maxNetworks: 3,
    };
    // 60 applies only while the setting is absent; a stored 0 is kept.
    const TTB = settings['temperature_trigger_buzzer'] ?? 60;
    // The settings are spread last, so one with the same name as a fixed field, such as 'version'
    // or 'TTB', replaces it. They are also given whole under `sns`.
    return { device_config: { version: '2.4.1', TTB, sns: settings, ...network, ...settings } };
  },
  'GET userdevices/mydevicefirmwareupdates': (asking) => {
    const { rooms, other_devices } = devicesOf(asking.home(asking.text('home')), (device) =>
      device.model.identifier === 'IR_DOME'
        ? { ...device.record(), firmware_update: { target: { version: '2.5.0' } } }
        : undefined,
    );
    // Rooms where no device has an update are left out, while `other_devices` is sent even when
    // empty.
    return { rooms: rooms.filter(({ devices }) => devices.length), other_devices };
  },
  'POST userdevices/devicefirmwarepolicy': (asking) => {
    const ids = asking.value<string[]>('device_id') ?? [];
    const updates = ['1.3.0', '1.4.0-beta'].map((version) => ({
      filepath: `/firmware/mesh-${version}.bin`,
      target: { version },
    }));
    // The same two updates are offered for whatever device is asked about, and the ids in the
    // reply are those of the devices found.
    return ids.map((id) => ({ device_id: asking.device(id).id, updates }));
  },
  'GET /firmware/*': () => Buffer.from(digest('firmware'), 'hex'),
  'POST userdevices/devicepolicy': (asking) => {
    asking.reach(asking.text('qd_id'));
    return { status: 1 };
  },
  'POST userdevices/devicehealth': (asking) => {
    asking.device(asking.text('device_id'));
    return { message: 'uptime of the device is 6 days', signalStrength: -58.4 };
  },

  'GET qevodevice/device_config': (asking) => asking.device(asking.text('device_id')).factory(),
  'GET qevodevicetype': (asking) => {
    const name = asking.query['name'];
    // Without a name the full list is returned; with one the reply is still a list, empty when
    // nothing matches.
    return name ? models.filter(({ identifier }) => identifier === name) : models;
  },
  'GET qevodevicetype/reset_pattern': (asking) => {
    const model = models.find(({ _id }) => _id === asking.text('dev_type_id'));
    if (!model) throw new Refusal(404, 'Device type not found');
    return model;
  },
} satisfies Answers;
