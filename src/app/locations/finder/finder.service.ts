import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { BehaviorSubject, firstValueFrom } from 'rxjs';
import { ZenmurLocationService } from '../../core/clients/location-client';
import { injectPart } from '../../core/load-part';
import type { GeocodeResult } from '../../core/models/restaurant/places';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { SavedDeliveryAddress } from '../../core/models/account/saved-address';
import { environment } from '../../core/settings/environment';
import { BasketWatch } from '../../open-order/availability/basket-watch';
import { AppStateActions } from '../../state/app/app-state-actions';
import { HeadsUp } from '../../state/notices/heads-up';
import { calcRadius, distanceBetweenLocations, findDistance, findNearByLocations } from '../distance';
import type { AttemptOptions } from '../../open-order/start/order-attempt';
import { addressOf, deliveryCandidates } from './delivery-candidates';
import { tellStartFailure } from '../../open-order/start/tell-start-failure';

/** The address of a restaurant's menu or of a page below it; the group is the restaurant's slug. */
const menuAddress = /\/([^/]+)\/menu(?![\w-])/;

/** What the finder's pages and its search box share, and the way from a chosen restaurant to an order there. */
@Injectable({ providedIn: 'root' })
export class FinderService {
  readonly distanceBetweenLocations = distanceBetweenLocations;

  private readonly locations = inject(ZenmurLocationService);
  private readonly actions = inject(AppStateActions);
  private readonly watch = inject(BasketWatch);
  private readonly router = inject(Router);
  private readonly notice = inject(HeadsUp);
  private readonly translate = inject(TranslateService);

  /** Loaded with the first order start, since many visits only look for a restaurant. */
  private readonly beginOrderFlow = injectPart(
    () => import('../../open-order/start/begin-order-flow'),
    (part) => part.BeginOrderFlow,
  );

  private readonly isLoading = new BehaviorSubject(false);

  /** Where the device was when the finder asked last. */
  readonly positionSource = new BehaviorSubject<GeolocationPosition | null>(null);
  readonly position = this.positionSource.asObservable();

  /** The place that the guest picked last, in any search box; null after a look-up that failed. */
  readonly selectedGeolocationPositionSource = new BehaviorSubject<GeocodeResult | null>(null);

  /** The restaurants near an address; all of them when it can't be geocoded. */
  async getGeoCode(address: SavedDeliveryAddress, stores: Restaurant[]): Promise<Restaurant[]> {
    const search = () => firstValueFrom(this.locations.geocodeSearch(address.toGeocodeQuery()));
    const place = address.geocode ?? (await search())[0];
    return place ? findNearByLocations(place, stores) : stores;
  }

  /** The restaurants that could deliver to a place, and its address; undefined when there are none. */
  async setupBasket(place: GeocodeResult, isSignedIn: boolean) {
    const found = (await this.locations.search(place.latitude, place.longitude)) ?? [];
    const locations = deliveryCandidates(found, environment.limitDispatchAttemptStores);
    if (!locations.length) return undefined;
    const address = addressOf(place);
    if (!isSignedIn) this.actions.addGuestAddress(address);
    return { locations, address };
  }

  /**
   * Starts an order at the first of the restaurants that takes it, and leads the guest on. False when none did;
   * the open order is then as it was. What goes wrong is told here, except that nobody delivers to the address: then
   * it rejects with `['errorCannotDeliverToThatAddress']`.
   */
  async basketAttempt(candidates: Restaurant[], options: AttemptOptions = {}): Promise<boolean> {
    const { address } = options;
    const zipcode = address?.zipcode?.replace(/\s/g, '');
    const { url } = this.router;
    const hasLeft = () => this.router.url !== url;
    this.isLoading.next(true);
    try {
      const flow = await this.loadFlow(hasLeft);
      const start = flow.run({
        ...options,
        address: address && new SavedDeliveryAddress({ ...address, zipcode }),
        candidates: [...candidates],
        failures: 0,
        agreedRemovals: [],
        hasLeft,
        openedMenu: () => (hasLeft() ? menuAddress.exec(this.router.url)?.[1] : undefined),
      });
      const end = await this.watch.restDuring(start);
      if (end === 'undeliverable') throw ['errorCannotDeliverToThatAddress'];
      return end === 'begun';
    } finally {
      this.isLoading.next(false);
    }
  }

  private async loadFlow(hasLeft: () => boolean) {
    try {
      return await this.beginOrderFlow();
    } catch (failure) {
      if ((await isOutdated()) && !hasLeft()) {
        location.reload();
        // The press stays busy until the new page is there.
        await new Promise(() => {});
      }
      tellStartFailure(this.notice, this.translate);
      throw failure;
    }
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly calcRadius = calcRadius;
  readonly findDistance = findDistance;
  readonly findNearByLocations = findNearByLocations;

  /** True while an order is being started. */
  readonly loading = this.isLoading.asObservable();

  readonly selectedGeolocationPosition = this.selectedGeolocationPositionSource.asObservable();
}

/** Whether the site has had a new release since this page was loaded. Its older files may be gone for good. */
async function isOutdated(): Promise<boolean> {
  const mainScript = document.querySelector('script[src^=main]')?.getAttribute('src');
  try {
    const page = await fetch(document.baseURI, { cache: 'no-store', signal: AbortSignal.timeout(3000) });
    return page.ok && !!mainScript && !(await page.text()).includes(mainScript);
  } catch {
    // Without a connection, a reload would show the browser's own error page.
    return false;
  }
}
