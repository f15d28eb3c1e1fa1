import { Device } from './devices/device';
import type { DevicePlan } from './devices/device';
import { defaultsOf } from './files';
import type { Home } from './home/home';

/** A kind of device that does more than switch: a class for the models that it names. */
export interface Kind {
  models: readonly string[];
  new (plan: DevicePlan, home: Home): Device;
}

const kinds = (await defaultsOf<Kind | Kind[]>('devices')).flat();

export function makeDevice(plan: DevicePlan, home: Home): Device {
  const Kind = kinds.find(({ models }) => models.includes(plan.model)) ?? Device;
  return new Kind(plan, home);
}
