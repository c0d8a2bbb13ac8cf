import type { Router } from '@angular/router';

/**
 * For services, which have no `PageVisit`. Call it before an `await`; the function that it gives tells afterwards whether
 * the guest has gone to another page, or is on the way there.
 */
export function watchLeaving(router: Router): () => boolean {
  const { url } = router;
  return () => router.url !== url || !!router.currentNavigation();
}
