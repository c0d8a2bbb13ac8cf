/*
 * Measures how soon the start page shows restaurants, and its weight.
 */
import { type PageBench, loadToFrame, startWeighing } from '../measure.ts';

export const restaurantCard = 'app-custom-location-card h2';

/** A first visit to the web site. */
export const start: PageBench = async (page) => {
  // Must begin before the load that it weighs.
  const weigh = startWeighing(page);
  return {
    'restaurants on screen (ms)': await loadToFrame(page, '/', restaurantCard),
    'weight (KB)': await weigh(),
  };
};
