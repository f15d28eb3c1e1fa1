import type { SwitchAppliance, SwitchType } from '../../src/app/model/device';
import { DEVICE_FEATURES } from '../../src/app/model/tables/appliances';
import type { ChannelPlan } from '../devices/device';

type More = Pick<ChannelPlan, 'isOn' | 'level' | 'steps'> &
  Partial<SwitchAppliance> & {
    /** What the channel does in an appliance with a page of its own. */
    does?: keyof typeof DEVICE_FEATURES;
  };

const channel =
  (type: SwitchType, usual: string) =>
  (name: string, appliance = usual, { isOn, level, steps, does, ...record }: More = {}): ChannelPlan => {
    const feature = does && [DEVICE_FEATURES[does]];
    return { name, type, appliance, isOn, level, steps, more: { ...record, ...(feature && { feature }) } };
  };

// The channels of a plan: a name, what hangs on it if not the usual, and what else there is to say.
export const toggle = channel('toggle', 'Lights');
export const regulator = channel('regulator', 'Ceiling Fans');
export const color = channel('color', 'Lights');
export const dual = channel('dual', 'Water Pump');
export const curtain = channel('curtain', 'Curtain');
