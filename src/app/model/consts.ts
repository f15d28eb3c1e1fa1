import { build } from './build-settings';
import type { BuildConstants } from './build-settings';
import * as appliances from './tables/appliances';
import * as common from './tables/common';
import * as deviceTypes from './tables/device-types';
import * as lights from './tables/lights';
import * as locks from './tables/locks';
import * as qrTags from './tables/qr-tags';

const tables = { ...common, ...deviceTypes, ...appliances, ...lights, ...locks, ...qrTags };

/** The fixed tables under one name, with the build's constants laid over them: a key of the build replaces it whole. */
export const Consts: Readonly<typeof tables & BuildConstants> = Object.freeze({
  ...tables,
  ...build.DConsts,
});

/** Takes the constants that the backend sends with its metadata. None of them changes the build's. */
export const applyServerConstants = (_constants: object): void => undefined;
