/*
 * Checks how catalogueOf turns device type records into the list shown to users, and how modelsIn
 * and searchModels narrow that list. The records go in as plain objects, and each test reads
 * names, pictures or dimmers off the result.
 */
import { catalogueOf, modelsIn, searchModels } from './catalogue';
import { Connectivity } from './device';
import type { DeviceTypeRecord } from './device';

const { WIFI, GSM } = Connectivity;
const model = (identifier: string, more: Partial<DeviceTypeRecord> = {}) => ({ identifier, ...more });

describe('the device catalogue', () => {
  it('shows a model once, in its place and without its version; one with a SIM of its own beside it', () => {
    // The GSM record never marks AGRI_STARTER as listed, so the first WIFI record still gets in
    // and only "Starter again" is dropped.
    const shown = catalogueOf([
      model('GANG6_BOX', { alias_name: 'Board v' }),
      model('WALL3_UNIT', { alias_name: 'Three V12' }),
      model('AGRI_STARTER', { alias_name: 'Starter SIM v2', connectivity_type: GSM }),
      model('AGRI_STARTER', { alias_name: 'Starter', connectivity_type: WIFI }),
      model('AGRI_STARTER', { alias_name: 'Starter again', connectivity_type: WIFI }),
    ]);

    // Only a "v" with digits after it is cut, and the blank before it stays: "Three V12" becomes
    // "Three ", while "Board v" is left whole.
    expect(shown.map(({ alias_name }) => alias_name)).toEqual([
      'Three ',
      'Starter SIM ',
      'Starter',
      'Board v',
    ]);
    expect(shown.map(({ img_src }) => img_src)).toContain('products/GANG6_BOX.png');
    expect(modelsIn(shown, 'MOTOR_CONTROLLERS')).toHaveLength(2);
    // Case and blanks are ignored on both sides: "starters" is found in "startersim" but not in
    // "starter".
    expect(searchModels(shown, 'start ERS')).toEqual([shown[1]]);
  });

  it('offers only the regulators that can be plain switches, too', () => {
    const switch_struct = ['toggle', 'regulator', 'toggle', 'regulator'];
    const [some, none] = catalogueOf([
      model('A', { switch_struct, optional_regulators: [2] }),
      model('B', { switch_struct }),
    ]);
    // Optional regulators count from 1 and the result from 0, so 2 gives index 1; the regulator at
    // index 3 is not optional and is left out.
    expect(some.dimmers).toEqual([{ index: 1, use_dimmer: true }]);
    expect(none.has_dimmers).toBe(false);
  });
});
