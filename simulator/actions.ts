import type { Home } from './home/home';

/** What a scene, a routine or a schedule does to one device. */
export interface Action {
  /** The device's hardware id. */
  device?: string;
  actionType?: string;
  act_type?: string;
  switch_no?: number | null;
  switch_state?: number | null;
  dimm_value?: number | null;
  curtain_action?: string;
  color_value?: string | null;
  brightness_value?: number | null;
  delayInSeconds?: number;
  [field: string]: unknown;
}

/** Carries out the actions on the devices that can be reached; infrared signals leave no trace. */
export function run(home: Home, actions: Action[]) {
  for (const action of actions) void runOne(home, action);
}

async function runOne(home: Home, action: Action) {
  if (action.delayInSeconds) await home.world.after(action.delayInSeconds * 1000);
  const device = home.device(action.device);
  if (!device?.isReachable) return;
  const { act_type, switch_no, switch_state, dimm_value, curtain_action, color_value, brightness_value } =
    action;
  if (act_type === 'curtain') await device.move(curtain_action === 'cart_up' ? 1 : -1);
  if (!switch_no) return;
  if (act_type === 'regulate' && dimm_value) await device.regulate(switch_no, dimm_value);
  if (color_value) await device.become({ color: { c: color_value } });
  if (brightness_value) await device.become({ color: { b: brightness_value } });
  if (typeof switch_state === 'number') await device.switch(switch_no, switch_state === 1);
}
