import type { DeviceTypeRecord, RoomDevice } from '../../../model/device';
import type { SwitchChannel } from '../../../model/switch-channel';

/** The switch as its opener holds it: changes made here show there. A curtain motor has no channel of its own. */
export interface OpenedSwitch extends Omit<SwitchChannel, '_id' | 'name' | 'switch_no'> {
  _id?: string;
  name?: string;
  switch_no?: number;
  device_name?: string;
  device_Type?: DeviceTypeRecord;
  icon_type?: string;
  is_configured?: boolean;
  /** It is the only switch of its device. */
  one_child?: boolean;
  /** The id that a curtain on a board is saved by. */
  switch_appliance_id?: string;
  gateway_qd_id?: string;
  gateway_UDid?: string;
}

/** What the opener hands over. */
export interface SwitchStatsState {
  switch: OpenedSwitch;
  devicesInfo: Partial<Record<string, Partial<RoomDevice>>>;
  room_name?: string;
  room_id?: string;
}
