import { build } from './build-settings';
import type { BuildConstants } from './build-settings';

/** The links and choices of this build. Its say in the app's own tables lies in `tables/`, over each of them. */
export const Consts: Readonly<BuildConstants> = Object.freeze({ ...build.DConsts });

/** Takes the constants that the backend sends with its metadata. None of them changes the build's. */
export const applyServerConstants = (_constants: object): void => undefined;
