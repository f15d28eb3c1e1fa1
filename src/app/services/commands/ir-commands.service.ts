import { Injectable, inject } from '@angular/core';
import { addressOf, localShortcutSignal, shortcutSignal } from '../../model/codeset';
import type { AcState, Codeset, IrReceiver } from '../../model/codeset';
import type { LanDevice } from '../../model/device';
import { serverId } from '../../model/ids';
import { getIrOfflineObject } from '../../model/infrared';
import type { CodesetType, IrSignal } from '../../model/infrared';
import { AcStates } from '../ac-states.service';
import { DataService } from '../data/data.service';
import type { RequestOptions } from '../data/requests';
import { LocalComm } from '../links/local-comm.service';
import { LocalService } from '../local.service';

/** The road that was chosen when a remote was opened, and what it needs to know of the blasters (by `qd_id`). */
export interface IrRoad {
  /** "online" through the cloud, "offline" over the local network. */
  comm_mode?: string;
  devicesInfo?: Partial<Record<string, LanDevice>>;
}

/**
 * Sends the keys of remotes. A promise that resolves means that the key was taken; one that rejects that it was not:
 * through the cloud the user has been told then, over the local network nobody has.
 */
@Injectable({ providedIn: 'root' })
export class IrCommands {
  private readonly acStates = inject(AcStates);
  private readonly data = inject(DataService);
  private readonly lan = inject(LocalComm);
  private readonly local = inject(LocalService);

  overCloud = (signal: IrSignal): Promise<unknown> =>
    new Promise((ok, err) => this.data.postTriggerIr(signal, ok, err));

  /** Of an air conditioner the kind is "ac". */
  async overLan(
    signal: IrSignal,
    kind: CodesetType | 'ac',
    blaster: LanDevice | undefined,
  ): Promise<unknown> {
    const body = getIrOfflineObject(signal, kind, this.local);
    if (!body || !signal.device) throw new Error('A signal without a form or a blaster');
    return this.lan.sendRemoteSignal({ ...blaster, device_id: signal.device }, body);
  }

  async send(
    signal: IrSignal,
    kind: CodesetType | 'ac',
    { comm_mode, devicesInfo }: IrRoad,
  ): Promise<unknown> {
    if (comm_mode === 'online') return this.overCloud(signal);
    if (comm_mode === 'offline') return this.overLan(signal, kind, devicesInfo?.[signal.device ?? '']);
    throw new Error('No road to the blaster');
  }

  /**
   * Presses one key of an appliance whose own remote isn't open, over the local network if `blaster` is given. Rejects
   * for a key that the remote lacks and for an appliance without a blaster. `more` goes out with any kind of code.
   */
  async press(
    appliance: IrReceiver,
    codeset: Codeset,
    key: string,
    { blaster, state, more }: { blaster?: LanDevice; state?: AcState; more?: Partial<IrSignal> } = {},
  ): Promise<unknown> {
    const address = addressOf(appliance, codeset);
    const signal = (blaster ? localShortcutSignal : shortcutSignal)(codeset, key, state);
    if (!address || !signal) throw new Error(`${key} can't be sent`);
    const whole = { ...address, ...more, ...signal };
    const answer = await (blaster
      ? this.overLan(whole, codeset.is_ac ? 'ac' : codeset.type, blaster)
      : this.overCloud(whole));
    const id = serverId(appliance);
    const known = codeset.is_ac && this.acStates.of(id);
    const isOff = key === 'POWER OFF';
    // Its own remote goes on from there. What else such a key sets, only the backend knows, and after "off" its next word
    // counts even if it isn't a new one: another phone may have switched on again.
    if (known) this.acStates.sent(id, { ...known, power_set: isOff ? 'OFF' : 'ON' }, isOff);
    return answer;
  }

  /** The codeset, as the list in which remotes hand it on; empty for one that doesn't exist. */
  load(
    id: string | null | undefined,
    options?: RequestOptions & { skipsVersionCheck?: boolean },
  ): Promise<{ codesets: Codeset[]; isNewer: boolean }> {
    return new Promise((ok, err) => {
      if (!id) return ok({ codesets: [], isNewer: false });
      void this.data.getRemoteFromDb(
        id,
        (codesets, isNewer = false) => ok({ codesets: codesets ?? [], isNewer }),
        err,
        options,
      );
    });
  }
}
