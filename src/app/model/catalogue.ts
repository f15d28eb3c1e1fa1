import { build } from './build-settings';
import { Connectivity } from './device';
import type { DeviceTypeRecord } from './device';
import { sorter } from './lists';
import { DeviceCategories } from './tables/device-categories';
import { device_types } from './tables/device-types';

/** A regulator that the user may also set up as a plain switch. */
export interface OptionalDimmer {
  /** The channel's place, from 0. */
  index: number;
  use_dimmer: boolean;
}

/** A model with what the catalogue adds to it. */
export interface CatalogueModel extends DeviceTypeRecord {
  img_src?: string;
  orderBy?: number;
  has_dimmers?: boolean;
  dimmers?: OptionalDimmer[];
}

/** A camera of any maker, which the home reaches by its address. The backend has no model for it. */
export const anyCamera = (): CatalogueModel => ({
  identifier: 'CAMERA',
  alias_name: 'IP Camera',
  img_src: `${build.product_images}/CAMERA.png`,
});

/** The models as the catalogue lists them. A model shows once; one that also comes with a SIM shows twice. */
export function catalogueOf(records: DeviceTypeRecord[]): CatalogueModel[] {
  const listed = new Set<string>();
  const kept = records.filter(({ identifier, connectivity_type }) => {
    if (listed.has(identifier)) return false;
    if (connectivity_type !== Connectivity.GSM) listed.add(identifier);
    return true;
  });
  return sorter(kept.map(prepare), 'orderBy');
}

function prepare(record: DeviceTypeRecord): CatalogueModel {
  const { identifier, alias_name = '', switch_struct = [], optional_regulators } = record;
  const look = device_types[identifier];
  const dimmers = switch_struct.flatMap((kind, index) =>
    kind === 'regulator' && Array.isArray(optional_regulators) && optional_regulators.includes(index + 1)
      ? { index, use_dimmer: true }
      : [],
  );
  return Object.assign(record, {
    // The version at the end is of no use to the user.
    alias_name: alias_name.replace(/v\d+$/i, ''),
    img_src: `${build.product_images}/${look?.img_group ?? identifier}.png`,
    orderBy: look?.orderBy ?? 99,
    has_dimmers: dimmers.length > 0,
    dimmers,
  });
}

/** The models that stand in a category; without a known one, all of them. */
export function modelsIn(models: CatalogueModel[], category: string): CatalogueModel[] {
  const codes = DeviceCategories[category]?.identifiers.find(({ name }) => name === 'NA')?.identifiers;
  return codes ? models.filter(({ identifier }) => codes.includes(identifier)) : models;
}

const bare = (text = '') => text.toLowerCase().replace(/\s/g, '');

/** The models whose name holds the text, whatever the case and the blanks. */
export const searchModels = (models: CatalogueModel[], text: string): CatalogueModel[] =>
  models.filter(({ alias_name }) => bare(alias_name).includes(bare(text)));
