import type { SwitchAppliance } from './device';
import { findMinsInterval } from './time';

/** A switch as its countdown is started from: the screen writes into it when it ends. */
export interface TimedSwitch extends TimerState {
  switch_appliance: TimerState &
    Pick<SwitchAppliance, '_id' | 'name' | 'switch_no'> & { UDid: { _id: string; qd_id: string } };
  home: string;
}

type TimerState = Pick<SwitchAppliance, 'switch_timer_status' | 'switch_timer_at'>;

/** The time from now to a moment in whole minutes; empty when less than one is left. */
export function getRelativeTimeFromNow(moment: string | Date): string {
  const minutes = Math.floor(findMinsInterval(Date.now(), new Date(moment)));
  if (minutes >= 60) return `${Math.floor(minutes / 60)} hrs ${minutes % 60} min`;
  return minutes > 0 ? `${minutes} minutes` : '';
}

/** What the user typed as the time after which a switch goes off: its minutes, or the text that says what's wrong. */
export function readMinutes(text: string): number | 'invalidTime1' | 'invalidTime2' {
  const minutes = parseInt(text, 10);
  if (Number.isNaN(Number(text)) || Number.isNaN(minutes)) return 'invalidTime1';
  return Number(text) > 1440 ? 'invalidTime2' : minutes;
}
