import { Device } from './device';
import type { DevicePlan } from './device';
import type { Home } from '../home/home';

export interface CookingCycle {
  temp?: number;
  time?: number;
  session_mode?: number;
  disable_timer?: boolean;
  [setting: string]: unknown;
}

export interface CookingOrder {
  status: boolean | number;
  type: number;
  cycles?: CookingCycle[];
  recipe_name?: string;
  time?: number;
  pos?: boolean;
}

const ROOM = 27;
const IDLE = { status: 0, pos: 1, cur_t: ROOM };
/** How often it tells how far it is, in seconds. */
const STEP = 5;
/** How much hotter it gets meanwhile. */
const DEGREES = 10;

interface Progress {
  time: number;
  t?: number;
  cur_t: number;
}

/** Kettles, grinders, cookers and geysers: they run a session and tell how far it is. */
export default class CookingDevice extends Device {
  static readonly models = ['KETTLE', 'GRINDER', 'COOKER', 'GEYSER', 'OTG'];

  /** What runs now, as the backend remembers it. */
  session?: CookingOrder;

  constructor(plan: DevicePlan, home: Home) {
    super(plan, home);
    this.state['cooking'] ??= { sess: IDLE };
  }

  /** Starts, changes or ends a session. */
  async cook(order: CookingOrder) {
    this.session = order.status ? order : undefined;
    if (!this.session) return this.become({ cooking: { sess: IDLE }, power: { power: 0 } });
    for (const [at, cycle] of (order.cycles ?? [{}]).entries()) {
      const isHeating = !!cycle.boil;
      const sess = {
        status: 1,
        m: cycle.session_mode ?? 1,
        time: cycle.time ?? order.time ?? 0,
        dt: !!cycle.disable_timer,
        t: cycle.temp,
        pos: order.pos === false ? 0 : 1,
        cur_t: at ? (order.cycles![at - 1].temp ?? ROOM) : ROOM,
        cur_cy: at,
      };
      await this.become({ cooking: { sess }, power: { power: isHeating ? 1500 : 300 } });
      // What has neither an end nor a temperature to reach goes on until it is stopped.
      if (!sess.pos || sess.dt || !(isHeating || sess.time)) return;
      if (!(await this.run(order, sess, isHeating))) return;
    }
    await this.cook({ ...order, status: 0 });
  }

  /** Tells how far a step is until it is over; false when another order came meanwhile. */
  private async run(order: CookingOrder, sess: Progress, isHeating: boolean): Promise<boolean> {
    const target = sess.t ?? ROOM;
    while (isHeating ? sess.cur_t < target : sess.time > 0) {
      await this.home.world.after(STEP * 1000);
      if (this.session !== order) return false;
      if (isHeating) sess.cur_t = Math.min(target, sess.cur_t + DEGREES);
      else sess.time = Math.max(0, sess.time - STEP);
      this.report({ cooking: { sess } });
    }
    return this.session === order;
  }
}
