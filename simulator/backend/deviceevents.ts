import type { DeviceAction } from '../../src/app/model/device';
import type { Answers, Asking } from '../asking';
import CookingDevice from '../devices/cooker';
import type { CookingCycle, CookingOrder } from '../devices/cooker';
import SessionLock from '../devices/session-lock';
import Thermostat from '../devices/thermostat';
import type { Home } from '../home/home';
import { irAppliances } from '../home/infrared';
import { idOf, newId } from '../ids';
import { setLight } from '../lights';
import { own } from '../own';
import { Refusal } from '../refusal';

interface Recipe {
  _id: string;
  recipe_name: string;
  cycles: CookingCycle[];
  type: number;
}

/** What was cooked, oldest first. */
const cooked = own((_: Home): (CookingOrder & { _id: string; device: string; createdAt: number })[] => []);

/** The recipes that users saved, by device. */
const recipes = own((_: Home) => new Map<string, Recipe[]>());

const CURTAIN_CODES: Record<string, number> = { cart_up: 1, cart_down: -1, cart_stop: 0, set_control: 2 };

const boil = { boil: true, session_mode: 1, heating_mode: 0, time: 0, temp: 100, flame: 100 };
const keepWarm = { boil: false, session_mode: 2, heating_mode: 3, flame: 80 };
const defaultRecipe = (recipe_name: string, picture: string, ...cycles: CookingCycle[]) => ({
  _id: idOf('recipe', recipe_name),
  recipe_name,
  name: recipe_name,
  src: `assets/img/cooking/${picture}.png`,
  cycles,
});
const DEFAULT_RECIPES = [
  defaultRecipe('Tea', 'tea', boil, { ...keepWarm, temp: 70, time: 600 }),
  defaultRecipe('Boiled Eggs', 'eggs', boil, { ...keepWarm, temp: 90, time: 480 }),
  defaultRecipe('Warm Milk', 'milk', { ...keepWarm, temp: 60, time: 300 }),
];

function cookingDevice(asking: Asking, id: string): CookingDevice {
  const device = asking.device(id);
  if (!(device instanceof CookingDevice)) throw new Refusal(400, `${device.name} cooks nothing`);
  return device;
}

function recipe(asking: Asking): { all: Recipe[]; one: Recipe } {
  const id = asking.text('id');
  for (const home of asking.world.homesOf(asking.user.id))
    for (const all of recipes(home).values()) {
      const one = all.find(({ _id }) => _id === id);
      if (one) return { all, one };
    }
  throw new Refusal(404, 'Recipe not found');
}

/** Commands that the backend passes on to the devices. */
export default {
  'POST deviceevents/switch': (asking) => {
    const device = asking.reach(asking.text('device'));
    const { act_type, switch_state } = asking.body as Partial<DeviceAction>;
    const no = asking.number('switch_no');
    if (act_type === 'regulate') void device.regulate(no, asking.number('dimm_value'));
    else void device.switch(no, switch_state === 1);
    return { status: 1 };
  },
  /** Commands that went past the backend: the devices have carried them out. */
  'POST deviceevents/offline_sync': (asking) => {
    if (!Array.isArray(asking.value('actions'))) throw new Refusal(400, 'actions is missing');
    return { status: 1 };
  },
  'POST deviceevents/curtain': (asking) => {
    const code = CURTAIN_CODES[asking.text('act_type')];
    if (code === undefined) throw new Refusal(400, 'Unknown act_type');
    void asking.reach(asking.text('UDid')).move(code, asking.value('position'));
    return { status: 1 };
  },
  /** It goes all the way once, to learn how long that takes. */
  'POST deviceevents/curtain_calib': (asking) => {
    const device = asking.reach(asking.text('UDid'));
    void device.move(1).then(() => device.move(-1));
    return { status: 1 };
  },
  'GET deviceevents/is_online': ({ world, user }) => {
    const devices = world.homesOf(user.id).flatMap((home) => home.devices);
    return Object.fromEntries(devices.map(({ id, isReachable }) => [id, isReachable]));
  },
  'POST deviceevents/thermostat': (asking) => {
    const device = asking.reach(asking.text('UDid'));
    if (!(device instanceof Thermostat)) throw new Refusal(400, `${device.name} is no thermostat`);
    void device.set(asking.number('act'), asking.number('val'));
    return { status: 1 };
  },
  'POST deviceevents/device/toggle': (asking) => {
    const device = asking.reach(asking.text('udId'));
    const isOn = [1, true, '1', 'on', 'ON'].includes(asking.value('action') as string);
    void device.become({ relays: device.channels.map(() => (isOn ? 1 : 0)) });
    return { status: 1 };
  },
  'POST deviceevents/light_actions': (asking) => {
    setLight(asking.reach(asking.text('ud_id')), asking.body);
    return { status: 1 };
  },
  'POST deviceevents/rpc': (asking) => {
    const device = asking.reach(asking.text('qd_id'));
    const { m_CmdId, m_val } = asking.value<Record<string, unknown>>('meta') ?? {};
    // Devices tell lists as texts.
    const told = Array.isArray(m_val) ? JSON.stringify(m_val) : m_val;
    if (asking.text('action') === 'custom_action') void device.become({ cmd: { [String(m_CmdId)]: told } });
    return { status: 1 };
  },
  'POST deviceevents/config': (asking) => {
    const device = asking.reach(asking.text('device_id'));
    void device.configure(asking.value('config') ?? {});
    return { status: 1 };
  },
  'POST deviceevents/auto_off': (asking) => {
    const { channel } = asking.channel(asking.text('switchapp_id'));
    const isOn = !!asking.value('status');
    Object.assign(channel, { autooff_status: isOn, autooff_time: isOn ? asking.number('time') : 0 });
    return { status: 1 };
  },
  'POST deviceevents/switch_timer': (asking) => {
    const { channel, device } = asking.channel(asking.text('switch_app_id'));
    if (asking.text('ud_id') !== device.registration) throw new Refusal(400, 'The switch has another device');
    const isOn = !!asking.value('switch_timer_status');
    const stop = { switch_timer_status: false, switch_timer_at: undefined };
    Object.assign(channel, stop);
    if (!isOn) return { status: 1 };
    const ms = asking.number('switch_timer_time') * 60_000;
    const at = new Date(Date.now() + ms).toISOString();
    const switch_timer_type = asking.value('switch_timer_type');
    Object.assign(channel, { switch_timer_status: true, switch_timer_at: at, switch_timer_type });
    void asking.world.after(ms).then(() => {
      // Another timer, or none, may have taken its place.
      if (channel.switch_timer_at !== at) return;
      Object.assign(channel, stop);
      void device.switch(channel.switch_no, switch_timer_type === 'TURN_ON');
    });
    return { status: 1 };
  },
  'POST deviceevents/turnoff_room': (asking) => {
    const { room, home } = asking.room(asking.text('room'));
    const devices = home.devicesIn(room._id).filter(({ channels }) => channels.length);
    for (const device of devices) if (device.isReachable) void device.turnOff();
    if (devices.some(({ isReachable }) => !isReachable))
      throw new Refusal(424, 'Some devices are not connected');
    return { status: 1 };
  },
  'POST deviceevents/update_apl_position': (asking) => {
    const list = (Array.isArray(asking.body) ? asking.body : asking.value('list')) as
      { indexAt: number; apl_id: string }[] | undefined;
    if (!Array.isArray(list)) throw new Refusal(400, 'list is missing');
    for (const { indexAt, apl_id } of list) {
      if (asking.value('type') === 'room') asking.room(apl_id).room.room_index = indexAt;
      else asking.channel(apl_id).channel.switch_index = indexAt;
    }
    return { status: 1 };
  },

  // Infrared signals leave by a blaster, and locks are worked by a dongle.
  'POST deviceevents/ircustom': (asking) => {
    const answer = passOn(asking);
    const { ir_app, func, temp_set, fan_set, power_set, swing_set, mode_set } = asking.body;
    const remotes = asking.world.homesOf(asking.user.id).flatMap((home) => irAppliances.of(home));
    const told = remotes.find(({ _id }) => _id === ir_app);
    const state = { temp_set, fan_set, power_set, swing_set, mode_set };
    if (told && temp_set)
      told.currentState = { ...state, ...(func === 'POWER OFF' && told.currentState), power_set };
    return answer;
  },
  'POST deviceevents/switch_to_channel': (asking) => passOn(asking),
  'POST deviceevents/lock/operate': (asking) => {
    const lock = asking.device(asking.text('ud_id'));
    if (!lock.partner) throw new Refusal(400, `${lock.name} has no dongle`);
    const dongle = asking.reach(lock.partner);
    void asking.world.after(1000).then(() => dongle.report({ ev: { name: 'LOCK_OP', val: '1' } }));
    return { status: 1 };
  },
  'POST deviceevents/lock/send_offline_key': (asking) => {
    const dongle = asking.reach(asking.text('dongle'));
    const lock = asking.device(asking.text('device'));
    const { dev, key } = (lock instanceof SessionLock && lock.offlineKey) || {};
    const isShared = dev === dongle.factory().device_id2 && key === asking.text('key');
    const val = isShared ? '1' : '0;106;The lock has another key';
    void asking.world.after(1000).then(() => dongle.report({ ev: { name: 'LOCK_PR', val } }));
    return { status: 1 };
  },

  // Cooking
  'GET deviceevents/cooking/session': (asking) => {
    const device = cookingDevice(asking, asking.text('qd_id'));
    return {
      cooking_session: device.session ?? { status: false },
      recipes: recipes(device.home).get(device.id) ?? [],
    };
  },
  'POST deviceevents/cooking/session': (asking) => {
    const device = cookingDevice(asking, asking.text('userdevice'));
    asking.reach(device.id);
    const order = asking.body as unknown as CookingOrder & {
      save_custom?: boolean;
      dont_save_history?: boolean;
    };
    void device.cook(order);
    if (order.status && !order.dont_save_history)
      cooked(device.home).push({ ...order, _id: newId(), device: device.id, createdAt: Date.now() });
    if (!order.save_custom) return { status: 1 };
    const { recipe_name = 'My Recipe', cycles = [], type } = order;
    const saved = { _id: newId(), recipe_name, cycles, type };
    const all = recipes(device.home);
    all.set(device.id, [...(all.get(device.id) ?? []), saved]);
    return { status: 1, _id: saved._id };
  },
  /** What the device cooked on that day. */
  'GET userdevices/cooking/history': (asking) => {
    const { id, home } = cookingDevice(asking, asking.text('qd_id'));
    const day = new Date(asking.number('time')).toDateString();
    return cooked(home).filter(
      ({ device, createdAt }) => device === id && new Date(createdAt).toDateString() === day,
    );
  },
  'POST deviceevents/cooking/get_default_recipes': (asking) => {
    cookingDevice(asking, asking.text('qd_id'));
    return DEFAULT_RECIPES;
  },
  'POST deviceevents/recipe/edit': (asking) => {
    const { one } = recipe(asking);
    one.recipe_name = asking.text('custom_name');
    one.cycles = asking.value('cycles') ?? one.cycles;
  },
  'POST deviceevents/recipe/delete': (asking) => {
    const { all, one } = recipe(asking);
    all.splice(all.indexOf(one), 1);
  },
} satisfies Answers;

/** Whatever names the blaster: each sender has its own way. */
function passOn(asking: Asking) {
  const { device, device_id, qd_id, UDid, paired_ud } = asking.body;
  const id = [device, device_id, qd_id, UDid, paired_ud].find((name) => asking.world.device(name as string));
  if (!id) throw new Refusal(400, 'No IR blaster was named');
  asking.reach(String(id));
  return { status: 1 };
}
