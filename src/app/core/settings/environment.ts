import { productionSettings } from './environment-production';
import type { OptionalSettings } from './optional-settings';

/** Every setting of the app. An absent key reads as `undefined`, a present null means "none". */
export type Environment = typeof productionSettings & Partial<OptionalSettings>;

/** The settings in force: changed by the build's overlay before anything starts, and fixed from then on. */
export const environment: Environment = { ...productionSettings };
