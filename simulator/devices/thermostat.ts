import { Refusal } from '../refusal';
import { Device } from './device';

/** Power, set-point, mode and fan step, by the numbers that commands name them with. */
const KEYS: Record<number, string> = { 1: 'p', 2: 't', 3: 'm', 4: 'f' };

export default class Thermostat extends Device {
  static readonly models = ['THERMOSTAT'];

  set(act: number, value: number) {
    const key = KEYS[act];
    if (!key) throw new Refusal(400, `${this.name} has no action ${act}`);
    return this.become({ tmst: { [key]: value } });
  }
}
