/*
 * Answers requests about infrared appliances, the custom remotes put together from their keys, the
 * remotes that users offer, and the codesets behind them. Handlers first settle the home, room or
 * device through `asking`, then read or change the record stores. An appliance is kept with bare
 * ids, while listings replace its room and blaster ids by small objects, so the stored and the
 * sent shapes differ. A custom remote points to appliances, and each of those points to a codeset.
 */
import type { Answers, Asking } from '../asking';
import type { Device } from '../devices/device';
import type { Home } from '../home/home';
import { codesets, irAppliances, PROVIDERS } from '../home/infrared';
import type { IrAppliance } from '../home/infrared';
import type { Account } from '../home/world';
import { idOf, newId } from '../ids';
import { own } from '../own';
import { recordsOf } from '../records';
import { Refusal } from '../refusal';

interface CustomRemote {
  _id: string;
  name: string;
  home_id: string;
  buttons: { irapp: string; keys: { name: string }[] }[];
}

/**
 * Builds at most one remote for a home, from its first TV and its first set top box. A home with
 * neither gets an empty list rather than a remote without buttons.
 */
const customRemotes = recordsOf<CustomRemote>('Remote', (home) => {
  const key = (type: string, ...names: string[]) => {
    const appliance = irAppliances.of(home).find((one) => one.type === type);
    // A list of one or none lets the spreads below skip an appliance that the home lacks.
    return appliance ? [{ irapp: appliance._id, keys: names.map((name) => ({ name })) }] : [];
  };
  const buttons = [...key('TV', 'POWER', 'MUTE'), ...key('Set Top Box', 'CHANNEL UP', 'CHANNEL DOWN')];
  return buttons.length ? [{ _id: idOf('remote', home.id), name: '', home_id: home.id, buttons }] : [];
});

const short = (device?: Device) =>
  device ? { _id: device.registration, qd_id: device.id, device_name: device.name } : null;

/**
 * The spread comes first so that the expanded room and blaster overwrite the ids of the same name.
 * A null `paired_ud` becomes undefined before the lookup, and a device that isn't found is sent as
 * null.
 */
function listed(home: Home, appliance: IrAppliance) {
  const room = home.room(appliance.room_id);
  return {
    ...appliance,
    room_id: room && { _id: room._id, name: room.name },
    paired_ud: short(home.device(appliance.paired_ud ?? undefined)),
  };
}

/** Remotes that users offered. */
const offers = own((_: Account): object[] => []);

/**
 * Refuses instead of returning undefined, so both codeset answers can use the result unchecked.
 */
function codesetOf(asking: Asking) {
  const codeset = codesets.find(({ _id }) => _id === asking.text('id'));
  if (!codeset) throw new Refusal(404, 'Remote not found');
  return codeset;
}

/** The keys that show whether a remote is the right one. */
const TELLING = ['POWER', 'POWER ON', 'POWER OFF', 'MODE COOL', 'VOLUME UP', 'CHANNEL UP', 'MENU', 'LIGHT'];

/**
 * Cuts a codeset down to its telling keys. The keys come in two layouts: a list of entries that
 * carry their name in `func` for air conditioners, and an object keyed by name, inside a list, for
 * the rest.
 */
function toBeTested(codeset: object) {
  const { is_ac, type, keys } = codeset as { is_ac?: boolean; type: number; keys: object[] };
  if (is_ac) {
    // With the map, the result follows the order of `TELLING` and a name without an entry adds
    // nothing. Of two entries with the same `func` the later one stays.
    const states = new Map((keys as { func: string }[]).map((key) => [key.func, key]));
    return { ...codeset, keys: TELLING.flatMap((func) => states.get(func) ?? []) };
  }
  // Reads the first element alone, so `keys` must not be empty here. An object with POWER, MUTE
  // and MENU is left with POWER and MENU.
  const few = Object.fromEntries(Object.entries(keys[0]).filter(([key]) => TELLING.includes(key)));
  return { ...codeset, keys: type === 2 ? few : [few] };
}

/** Appliances that listen to infrared, and the remotes made of their keys. */
export default {
  'GET ir_appliances/myapps': (asking) => {
    const home = asking.home(asking.text('home'));
    const blasters = home.devices.filter(({ model }) => model.sensors_capability?.['IR']);
    return {
      appliances: irAppliances.in(asking, home.id).map((appliance) => listed(home, appliance)),
      devices: Object.fromEntries(blasters.map((device) => [device.id, device.factory()])),
    };
  },
  'POST ir_appliances/new': (asking) => {
    const { brand, remote_codeset, provider_id } = asking.body as Record<string, string | null>;
    return irAppliances.add(asking, asking.text('home'), {
      name: asking.text('name'),
      type: asking.text('type'),
      room_id: asking.room(asking.text('room')).room._id,
      paired_ud: asking.device(asking.text('paired_ud')).registration,
      brand: brand ?? undefined,
      remote_codeset,
      stb_provider_id: provider_id,
      meta: {},
    });
  },
  'POST ir_appliances/myapps': (asking) => {
    // `provider_id` is kept as `stb_provider_id`. When it wasn't sent, no such key is passed on at
    // all, while a null still is.
    const { id, provider_id, ...fields } = asking.body;
    const provider = provider_id === undefined ? {} : { stb_provider_id: provider_id };
    return irAppliances.edit(asking, String(id), { ...fields, ...provider });
  },
  'POST ir_appliances/myapps/delete': (asking) => irAppliances.remove(asking, asking.text('id')),

  'GET ir_appliances/customirremote': (asking) => {
    const home = asking.home(asking.text('home'));
    // Without an id the remotes are listed as stored, with bare appliance ids; with one, each
    // button group gets its whole appliance and codeset.
    if (!asking.query['id']) return customRemotes.in(asking, home.id);
    const { one } = customRemotes.find(asking, asking.query['id']);
    const buttons = one.buttons.map(({ irapp, keys }) => {
      // If the appliance isn't found in the home, `irapp` is left undefined and the group keeps
      // its keys.
      const appliance = irAppliances.of(home).find(({ _id }) => _id === irapp);
      const remote_codeset = codesets.find(({ _id }) => _id === appliance?.remote_codeset);
      return { irapp: appliance && { ...listed(home, appliance), remote_codeset }, keys };
    });
    return { ...one, buttons };
  },
  'POST ir_appliances/customirremote/new': (asking) =>
    customRemotes.add(asking, asking.text('home_id'), {
      home_id: asking.text('home_id'),
      name: asking.value('name') ?? '',
      buttons: asking.value('buttons') ?? [],
    }),
  'POST ir_appliances/customirremote': (asking) => customRemotes.edit(asking, asking.text('_id')),

  'GET appliances/type/*': (asking) => {
    // Gives one id per brand: where two codesets share a brand, the later one replaces the
    // earlier.
    const ofType = codesets.filter(({ appliance }) => appliance === asking.text('*'));
    return [{ brand_codeset: Object.fromEntries(ofType.map(({ brand, _id }) => [brand, [_id]])) }];
  },
  'GET appliances/test_codeset': (asking) => {
    // For a set top box the provider's name stands in for the brand. A provider that isn't known
    // falls back to the brand in the query.
    const provider = PROVIDERS.find(({ id }) => id === asking.query['stb_provider']);
    const brand = provider?.name ?? asking.query['brand'];
    return codesets
      .filter((codeset) => codeset.brand === brand && codeset.appliance === asking.text('type'))
      .map(toBeTested);
  },
  'GET _remote_sub': ({ user }) => offers(user),
  'POST _remote_sub/create': ({ user, body }) => {
    // The new id follows the spread, so an `_id` in the body can't replace it.
    const offer = { ...body, _id: newId() };
    offers(user).push(offer);
    return offer;
  },

  'GET codesets': (asking) => [codesetOf(asking)],
  'GET codesets/latest_version': (asking) => ({ current_version: codesetOf(asking).version }),
} satisfies Answers;
