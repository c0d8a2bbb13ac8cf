import { EMPTY, type Observable, catchError, from, mergeMap, of, scan } from 'rxjs';
import type { Order } from '../../core/models/order/order';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { distanceBetweenLocations } from '../order-start/distance';

type LookUp = (id: number | string) => Promise<Restaurant | undefined>;

/** The restaurants of some orders, each of them once, growing in number as they arrive. */
export function storesOfOrders(orders: Pick<Order, 'vendorid'>[], lookUp: LookUp): Observable<Restaurant[]> {
  const ids = new Set(orders.flatMap(({ vendorid }) => vendorid ?? []));
  return from(ids).pipe(
    // A restaurant that can't be read is left out; the others still show.
    mergeMap((id) => from(lookUp(id)).pipe(catchError(() => EMPTY))),
    mergeMap((store) => (store ? of(store) : EMPTY)),
    scan((found, store) => [...found, store].sort(distanceBetweenLocations), [] as Restaurant[]),
  );
}
