import type { PluginListenerHandle } from '@capacitor/core';
import type { PlatformName } from '../src/app/native/platform';
import type { World } from './home/world';
import type { LocalNetwork } from './lan';

/** The phone that one browser tab poses as. */
export interface Phone {
  id: string;
  /** What it poses as. */
  platform: PlatformName;
  world: World;
  lan: LocalNetwork;
  /** Lets the app hear an event of a facility. */
  tell(facility: string, event: string, data?: unknown): void;
}

/** The calls of a facility as the app declares it in `src/app/native/`. */
type Calls<Native> = {
  [
    Call in keyof Native as Native[Call] extends (...args: never[]) => Promise<PluginListenerHandle>
      ? never
      : Call
  ]: Native[Call] extends (...args: infer Args) => Promise<infer Result>
    ? (
        args: Args extends [infer First, ...unknown[]] ? First : object,
        phone: Phone,
      ) => Result | Promise<Result>
    : never;
};

export interface Facility {
  name: string;
  calls: Record<string, (args: never, phone: Phone) => unknown>;
  /** Takes what it is steered by beyond a mood. */
  steer?(order: never, world: World): void;
}

/** A facility of the simulated phone: a file in `phone/` exports one, or a list of them. */
export const facility = <Native>(name: string, calls: Calls<Native>, steer?: Facility['steer']): Facility =>
  ({ name, calls, steer }) as unknown as Facility;
