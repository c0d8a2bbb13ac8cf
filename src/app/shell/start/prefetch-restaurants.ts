import { inject } from '@angular/core';
import { ZenmurLocationService } from '../../core/clients/location-client';
import { peekEarlyPosition } from '../../device/early-position';

/**
 * Sends the finder's first search before the first rendering, so that the answer travels meanwhile. The finder's
 * identical search then joins this request or finds its answer in the cache.
 */
export function prefetchRestaurants(): void {
  const locationService = inject(ZenmurLocationService);
  peekEarlyPosition()
    ?.then(({ coords }) => locationService.search(coords.latitude, coords.longitude))
    // The finder meets the same failure, and tells the guest.
    .catch(() => {});
}
