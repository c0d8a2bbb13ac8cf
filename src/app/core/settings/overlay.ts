import { environment, type Environment } from './environment';

/** What the builds lay over the shipped settings. */
export type Overlays = Record<'both' | 'web' | 'phone', Partial<Environment>>;

/** Lays a deployment's values over the shipped settings; to be done before anything else of the app loads. */
export function overlay(...layers: Partial<Environment>[]): void {
  Object.assign(environment, ...layers);
}
