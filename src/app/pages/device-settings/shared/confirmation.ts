import type { DeviceMessage } from '../../../model/device';
import { EVENT_CONSTANTS } from '../../../services/links/mqtt.service';

/** How long a device may take to confirm a setting before it counts as not taken. */
export const CONFIRMATION_TIME = 20_000;

/** Whether the device says that it has taken a new configuration. */
export const isConfirmation = ({ ev, device_id }: DeviceMessage, device: string) =>
  ev?.name === EVENT_CONSTANTS.CONFIGURATION_RECEIVED && String(ev.val) === '1' && device_id === device;
