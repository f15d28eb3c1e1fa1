import type { DeviceTypeRecord } from './device';

export interface FaqItem {
  question: string;
  /** Markup. */
  answer: string;
}

/** The names of device models by their identifiers. */
export type ModelNames = ReadonlyMap<string, string>;

export const modelNames = (types: readonly DeviceTypeRecord[]): ModelNames =>
  // The first record of a model counts.
  new Map(types.toReversed().map(({ identifier, alias_name }) => [identifier, alias_name || identifier]));

/** Writes the names of device models where the text holds their identifiers, as {{ET01}}. */
export const nameModels = (text: string, names: ModelNames) =>
  text.replace(/\{\{([^{}\s]+)\}\}/g, (_, identifier: string) => names.get(identifier) ?? identifier);
