import { DEVICE_FEATURES } from './tables/appliances';

const CHIMNEY_FEATURES: Partial<Record<number, string>> = {
  [DEVICE_FEATURES.CHIMNEY_LIGHT.id]: 'Light',
  [DEVICE_FEATURES.CHIMNEY_HEAT.id]: 'Heat',
  [DEVICE_FEATURES.CHIMNEY_FAN.id]: 'Fan',
};

/** What a channel of a chimney drives; empty for any other appliance's. */
export function featureToName(feature: number, long = false): string {
  const name = CHIMNEY_FEATURES[feature];
  return name ? (long ? `Chimney ${name}` : name) : '';
}

const TV_BRANDS = 'LG, Samsung, Panasonic etc.';
const BRAND_EXAMPLES: Partial<Record<string, string>> = {
  TV: TV_BRANDS,
  Projector: TV_BRANDS,
  'Set Top Box': 'Tata Sky, Hathway Digital, Airtel DTH etc.',
  'Air Conditioner': 'Blue Star, Panasonic, Samsung etc.',
};

/** A hint for whoever looks for the brand of an appliance. */
export const getBrandExamples = (type: string) => BRAND_EXAMPLES[type] ?? '';
