import type { SwitchAppliance } from './device';
import type { IrAppliance } from './ir-appliances';
import { getRelativeTimeFromNow } from './switch-timer';
import { findSecsInterval } from './time';

interface Shortcut {
  _id: string;
  home: string;
  /** A command of this tile is on its way. */
  show_loader?: boolean;
}

/** What a shortcut holds of its switch. */
export type ShortcutSwitch = Pick<
  SwitchAppliance,
  '_id' | 'name' | 'switch_no' | 'switch_type' | 'switch_timer_status' | 'switch_timer_at'
> & {
  UDid: { _id: string; qd_id: string };
  room_id?: { _id: string; name?: string } | null;
};

export interface SwitchShortcut extends Shortcut {
  type: 'switch';
  switch_appliance: ShortcutSwitch;
}

export interface SceneShortcut extends Shortcut {
  type: 'scene';
  scene: { _id: string; sceneName: string; no_of_apps?: number };
}

/** One key of an infrared appliance. */
export interface RemoteShortcut extends Shortcut {
  type: 'remote';
  ir: { meta: { name: string }; ir_appliance: IrAppliance };
}

/** As the backend lists them: what a shortcut stood for may be gone. */
export type StoredShortcut =
  | (Omit<SwitchShortcut, 'switch_appliance'> & { switch_appliance?: Partial<ShortcutSwitch> | null })
  | (Omit<SceneShortcut, 'scene'> & { scene?: SceneShortcut['scene'] | null })
  | (Omit<RemoteShortcut, 'ir'> & { ir?: Partial<RemoteShortcut['ir']> | null });

export interface ShortcutLists {
  switches: SwitchShortcut[];
  scenes: SceneShortcut[];
  remotes: RemoteShortcut[];
}

/** The shortcuts by their kind, without those whose switch, scene or appliance is gone. */
export const sortShortcuts = (stored: StoredShortcut[]): ShortcutLists => ({
  switches: stored.filter(
    (each): each is SwitchShortcut => each.type === 'switch' && !!each.switch_appliance?.UDid,
  ),
  scenes: stored.filter((each): each is SceneShortcut => each.type === 'scene' && !!each.scene),
  remotes: stored.filter((each): each is RemoteShortcut => each.type === 'remote' && !!each.ir?.ir_appliance),
});

/** What is left of a timer, in words; empty once it has run out. */
export const timeLeft = (end: string) =>
  getRelativeTimeFromNow(end) || (findSecsInterval(Date.now(), new Date(end)) >= 1 ? 'less than a min' : '');
