import type { KeyMap } from './codeset';

/** Keys of a fan among the equipment of a room; not every fan has all three. */
export interface FanKeys {
  fan_up?: string;
  fan_down?: string;
  fan_power?: string;
}

const FANS = ['FAN', ...Array.from({ length: 9 }, (_, at) => `FAN${at + 2}`)];

/** Sorts the keys of a remote for the equipment of a room, which has no fixed ones. */
export function homeAutomationKeys(keys: KeyMap) {
  const names = Object.keys(keys);
  const known = (name: string) => (name in keys ? name : undefined);
  const fan_keys = FANS.map((fan): FanKeys => ({
    fan_up: known(`${fan} UP`),
    fan_down: known(`${fan} DOWN`),
    fan_power: known(`${fan} POWER`),
  })).filter((fan) => Object.values(fan).some(Boolean));
  const light_keys = names.filter((name) => name.includes('LIGHT '));
  const placed = new Set([...light_keys, ...fan_keys.flatMap(Object.values), 'POWER ON', 'POWER OFF']);
  return { light_keys, fan_keys, other_keys: names.filter((name) => !placed.has(name)) };
}

/** The key that switches a room's equipment; two of them when the user has to say which way. */
export function homeAutomationPower(keys: KeyMap): string | { on: string; off: string } | undefined {
  const has = (name: string) => name in keys;
  if (!['POWER ON', 'POWER OFF', 'ALL ON', 'ALL OFF'].some(has)) return has('POWER') ? 'POWER' : undefined;
  const lacksOther = (way: string, other: string) =>
    ['ALL', 'POWER'].some((what) => has(`${what} ${way}`) && !has(`${what} ${other}`));
  if (lacksOther('OFF', 'ON')) return has('ALL OFF') ? 'ALL OFF' : 'POWER OFF';
  if (lacksOther('ON', 'OFF')) return has('ALL ON') ? 'ALL ON' : 'POWER ON';
  return has('POWER ON') ? { on: 'POWER ON', off: 'POWER OFF' } : { on: 'ALL ON', off: 'ALL OFF' };
}

/** One that switches on and off again when it is pressed twice, as far as its name tells. */
export const isPowerKey = (name: string) => name.includes('POWER');

/** The fan's speed once the key was sent. */
export function fanSpeedAfter(speed: number, key: string): number {
  if (key === 'FAN UP') return speed + 1;
  if (key === 'FAN DOWN') return speed - 1;
  const set = /^SET SPEED (\d+)$/.exec(key);
  return set ? Number(set[1]) : speed;
}

/** Key names that hold what was typed, in any case; all for nothing but blanks. */
export const searchKeys = <Key>(keys: Key[], text: string, nameOf: (key: Key) => string) =>
  text.trim() ? keys.filter((key) => nameOf(key).toLowerCase().includes(text.toLowerCase())) : keys;
