import type { Codeset } from './codeset';
import { serverId } from './ids';

/** An appliance whose keys can be chosen. */
export interface KeyOwner {
  _id: string;
  name: string;
  type?: string;
  room_id?: { name?: string } | null;
  remote_codeset?: string | null;
}

export interface CustomRemoteGroup {
  /** With its blaster and codeset; gone with the appliance. */
  irapp?: Omit<KeyOwner, 'remote_codeset'> & {
    paired_ud?: { _id: string; qd_id: string } | null;
    remote_codeset?: Codeset | null;
  };
  keys: { name: string }[];
}

/** The home's remote of its own, as it is read. */
export interface CustomRemoteRecord {
  _id: string;
  name?: string;
  buttons: CustomRemoteGroup[];
}

/** Keys of one appliance on their way to the backend: it takes the appliance's id. */
export interface KeyGroup {
  irapp?: string;
  keys: { name: string }[];
}

/** A key on the Home tab. */
export interface RemoteShortcutRecord {
  _id: string;
  type: 'remote';
  home?: string;
  ir: { ir_appliance: { _id: string } | string | null; meta: { name: string; checked?: boolean } };
}

export const groupsToEdit = ({ buttons }: CustomRemoteRecord): KeyGroup[] =>
  buttons.map(({ irapp, keys }) => ({ irapp: irapp && serverId(irapp), keys: [...keys] }));

/** The groups to save: as `edited`, with what other phones have changed of the keys since they were `read`. */
export function withStoredKeys(edited: KeyGroup[], read: KeyGroup[], stored: KeyGroup[]): KeyGroup[] {
  type Keys = KeyGroup['keys'];
  const without = (keys: Keys, others: Keys) =>
    keys.filter(({ name }) => !others.some((other) => other.name === name));
  const keysOf = (groups: KeyGroup[], irapp?: string) =>
    groups.find((group) => group.irapp === irapp)?.keys ?? [];
  const merged = edited.map(({ irapp, keys }) => {
    const [before, now] = [keysOf(read, irapp), keysOf(stored, irapp)];
    const kept = without(keys, without(before, now));
    return { irapp, keys: [...kept, ...without(now, [...before, ...keys])] };
  });
  const added = stored.filter(({ irapp }) => !edited.some((group) => group.irapp === irapp));
  return [...merged, ...added].filter(({ keys }) => keys.length);
}

export const isShortcutFor =
  (appliance: string, key: string) =>
  ({ ir: { ir_appliance, meta } }: RemoteShortcutRecord) =>
    !!ir_appliance && serverId(ir_appliance) === appliance && meta.name === key;
