import type { Router } from '@angular/router';

/** False from the moment a navigation leads elsewhere. The page itself hears of that only after its transition. */
export const isAtCheckout = (router: Router): boolean =>
  String(router.currentNavigation()?.extractedUrl ?? router.url).startsWith('/order/checkout');
