import type { PlacedSwitch } from '../../../model/switch-groups';

/** What the opener tells of the room. */
export interface OpenedRoom {
  room_id: string;
  room_name: string;
  /** The home that the room belongs to. */
  def: string;
  /** The switches of the home that groups can be made of. */
  switch_apps: PlacedSwitch[];
}
