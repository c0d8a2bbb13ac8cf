/*
 * Assembles the ordering service from five groups of calls: the constructor builds two backends,
 * hands them to the group factories and copies the resulting functions onto the instance. The
 * interface of the same name supplies their types, so a new group must be added in both places.
 */
import { inject, Injectable } from '@angular/core';
import { ApiHelper } from '../http/api-helper';
import { withoutInPath } from '../http/without-in-path';
import { environment } from '../settings/environment';
import { backend } from './backend';
import { accountCalls } from './ordering/accounts';
import { basketCalls } from './ordering/baskets';
import { checkoutCalls } from './ordering/checkout';
import { orderCalls } from './ordering/orders';
import { restaurantCalls } from './ordering/restaurants';

/** The ordering backend. Its calls stand by resource in the files below `ordering/`. */
@Injectable({ providedIn: 'root' })
export class OloOrderingService {
  constructor() {
    const ordering = backend(() => this.baseUrl);
    // Stays outside `/olo` when the flag adds it to the base.
    const cardVault = backend(() => withoutInPath(this.baseUrl, '/olo'));
    Object.assign(
      this,
      restaurantCalls(ordering),
      basketCalls(ordering),
      checkoutCalls(ordering, cardVault),
      orderCalls(ordering),
      accountCalls(ordering),
    );
  }

  /**
   * Evaluated on use, so a flag changed after construction still counts.
   */
  get baseUrl() {
    return environment.apiBaseUrl + (environment.supportsAPIv5 ? '/olo' : '');
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly createHeaders = inject(ApiHelper).createHeaders;
}

export interface OloOrderingService
  extends
    ReturnType<typeof restaurantCalls>,
    ReturnType<typeof basketCalls>,
    ReturnType<typeof checkoutCalls>,
    ReturnType<typeof orderCalls>,
    ReturnType<typeof accountCalls> {}
