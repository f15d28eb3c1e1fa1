/*
 * Replays short scripts of what the backend tells and what this phone sends against a real
 * `AcStates`, then checks which temperature is left. A row's steps are parted by commas, each a
 * kind and a temperature, and run in order on one air conditioner, since every step depends on
 * what the ones before it left behind.
 */
import { TestBed } from '@angular/core/testing';
import type { IrAppliance } from '../model/ir-appliances';
import { AcStates } from './ac-states.service';

it.each([
  ['that another phone has set back', 'told 24, cloud 20, told 24', 24],
  ['that this phone sent while the backend was being asked', 'told 24, cloud 20, late 22', 20],
  ['that was asked for last, not what was answered last', 'told 24, told 20, late 24', 20],
  ['that went out on the spot, of which the backend never hears', 'told 24, spot 20, told 24', 20],
  ['that went out on the spot after one through the cloud', 'told 24, cloud 22, spot 20, told 22', 20],
  ['that another phone has sent since', 'told 24, spot 20, told 22', 22],
])('the state of an air conditioner is the one %s', (_, steps, expected) => {
  localStorage.clear();
  const states = TestBed.inject(AcStates);
  for (const step of steps.split(', ')) {
    const [what, temp_set] = step.split(' ');
    const appliance = { _id: 'remote_meta_h1_ac1', currentState: { temp_set } } as IrAppliance;
    // `hear` refuses only a time smaller than the one it has noted, so "told" passes even within
    // the same millisecond, while "late", a second back, is dropped. The texts here and the
    // numbers given to `sent` compare as equal, as both are joined to "24,,,,".
    if (what === 'told') states.hear([appliance], Date.now());
    else if (what === 'late') states.hear([appliance], Date.now() - 1000);
    else states.sent('ac1', { temp_set: Number(temp_set) }, what === 'cloud');
  }
  expect(Number(states.of('ac1')?.temp_set)).toBe(expected);
});
