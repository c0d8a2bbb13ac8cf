/** Services that live on another origin: the geocoder, the card vault's pages, the map's style. */
import type { Routes } from './frame.ts';

export const outsideRoutes: Routes = {};
