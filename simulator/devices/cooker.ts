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

const IDLE = { status: 0, pos: 1, cur_t: 27 };
/** How often it tells how far it is, in seconds. */
const STEP = 5;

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
    const [cycle] = order.cycles ?? [];
    const time = cycle?.time ?? order.time ?? 0;
    const sess = {
      status: 1,
      m: cycle?.session_mode ?? 1,
      time,
      dt: !!cycle?.disable_timer,
      t: cycle?.temp,
      pos: order.pos === false ? 0 : 1,
      cur_t: 27,
      cur_cy: 0,
    };
    await this.become({ cooking: { sess }, power: { power: 1200 } });
    if (time && sess.pos) void this.countDown(order, sess);
  }

  private async countDown(order: CookingOrder, sess: { time: number }) {
    while (sess.time > 0) {
      await this.home.world.after(STEP * 1000);
      if (this.session !== order) return;
      sess.time = Math.max(0, sess.time - STEP);
      this.report({ cooking: { sess } });
    }
    await this.cook({ ...order, status: 0 });
  }
}
