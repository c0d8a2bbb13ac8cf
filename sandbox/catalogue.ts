/** What the restaurants serve and when: the calls that read it, and the look-ups that baskets need. */
import type { Routes } from './frame.ts';

export const catalogueRoutes: Routes = {
  'GET /api/restaurants': () => ({ restaurants: [] }),
};
