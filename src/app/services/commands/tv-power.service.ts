import { Injectable, inject } from '@angular/core';
import { addressOf, keyMapOf, keySignal } from '../../model/codeset';
import type { IrReceiver } from '../../model/codeset';
import { serverId } from '../../model/ids';
import { textsOf } from '../texts';
import { AlertService } from '../ui/alert.service';
import { IrCommands } from './ir-commands.service';
import type { IrRoad } from './ir-commands.service';

/** A TV of the home as the Remotes tab lists it, with the blaster that sends for it. */
export interface TvRecord extends IrReceiver {
  name: string;
  room_name?: string;
  remote_codeset?: string | null;
  qd_id?: string;
  sb_id?: string;
}

/** Switches the home's TV from the remote of a set-top box. */
@Injectable({ providedIn: 'root' })
export class TvPower {
  private readonly alerts = inject(AlertService);
  private readonly commands = inject(IrCommands);
  private readonly text = textsOf('TvPower');

  /** The only TV, else the box's own, else the one that the user picks. */
  async choose(tvs: TvRecord[], paired: TvRecord | undefined): Promise<TvRecord | undefined> {
    if (tvs.length === 1) return tvs[0];
    return paired?.remote_codeset ? paired : this.ask(tvs);
  }

  async ask(tvs: TvRecord[]): Promise<TvRecord | undefined> {
    const choices = tvs.map((tv) => ({
      text: { text: tv.name + (tv.room_name ? this.text('in') + tv.room_name : '') },
      value: tv,
    }));
    return (await this.alerts.choose(choices, undefined, { ok: 'TvPower.ok' })) ?? undefined;
  }

  /** Rejects when the TV's remote can't be had. */
  async press(tv: TvRecord, road: IrRoad): Promise<void> {
    const { codesets } = await this.commands.load(tv.remote_codeset);
    const [codeset] = codesets;
    if (!codeset) return;
    const key = 'POWER ON' in keyMapOf(codeset) ? await this.askForKey() : 'POWER';
    const signal = key && keySignal(codeset, key);
    const paired_ud = tv.qd_id && tv.sb_id ? { qd_id: tv.qd_id, _id: tv.sb_id } : tv.paired_ud;
    const address = addressOf({ _id: serverId(tv), paired_ud }, codeset);
    if (!signal || !address) return;
    // Who must be told that it wasn't sent has been.
    await this.commands.send({ ...address, ...signal }, codeset.type, road).catch(() => undefined);
  }

  private askForKey = () =>
    this.alerts.choose(
      [
        { text: 'RealRemotePage.powerOn', value: 'POWER ON' },
        { text: 'RealRemotePage.powerOff', value: 'POWER OFF' },
      ],
      undefined,
      { ok: 'TvPower.go' },
    );
}
