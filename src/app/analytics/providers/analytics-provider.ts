/*
 * Routes each tracked event to the builder's method of the same name and passes the result to the
 * subclass's `logEvent`. Until `eventBuilder` is set the result is undefined, which `logEvent` has
 * to ignore, so an early event is dropped without an error. Account events and the start of an
 * order can report further events besides their own. These go through the public methods, so a
 * subclass that overrides `genericTrackingEvent` or `addedToBasket` also changes them.
 */
import { inject } from '@angular/core';
import { BasketOrigin } from '../../core/models/enums';
import { AddedToBasketEvent, GenericTrackingEvent } from '../../core/models/events/events';
import { EventMoment } from '../event-moment';
import type { EventBuilder, TrackedEvents, TrackingProvider } from '../tracked-events';

/** Has each event built into a record of the form `Built`, which a subclass delivers. */
export abstract class AnalyticsProvider<Built> implements TrackingProvider {
  /**
   * Must hold the moment of the event being delivered before an event method is called, because an
   * opt-in without a location reads its address.
   */
  protected readonly moment = inject(EventMoment);
  protected eventBuilder?: EventBuilder<Built>;

  /** `force` starts a provider that the settings would not. */
  abstract initProvider(force?: boolean, builder?: EventBuilder<Built>): Promise<boolean>;
  abstract hasInitialized(): boolean;
  /** Does nothing without an event. */
  abstract logEvent(event?: Built): void;

  addedToBasket(payload: TrackedEvents['addedToBasket']): void {
    this.logEvent(this.eventBuilder?.addedToBasket(payload));
  }

  removedFromBasket(payload: TrackedEvents['removedFromBasket']): void {
    this.logEvent(this.eventBuilder?.removedFromBasket(payload));
  }

  productClicked(payload: TrackedEvents['productClicked']): void {
    this.logEvent(this.eventBuilder?.productClicked(payload));
  }

  productImpressions(payload: TrackedEvents['productImpressions']): void {
    this.logEvent(this.eventBuilder?.productImpressions(payload));
  }

  productViewed(payload: TrackedEvents['productViewed']): void {
    this.logEvent(this.eventBuilder?.productViewed(payload));
  }

  checkoutClicked(payload: TrackedEvents['checkoutClicked']): void {
    this.logEvent(this.eventBuilder?.checkoutClicked(payload));
  }

  checkoutConversion(payload: TrackedEvents['checkoutConversion']): void {
    this.logEvent(this.eventBuilder?.checkoutConversion(payload));
  }

  confirmation(payload: TrackedEvents['confirmation']): void {
    this.logEvent(this.eventBuilder?.confirmation(payload));
  }

  orderCancelled(payload: TrackedEvents['orderCancelled']): void {
    this.logEvent(this.eventBuilder?.orderCancelled(payload));
  }

  pageViewed(payload: TrackedEvents['pageViewed']): void {
    this.logEvent(this.eventBuilder?.pageViewed(payload));
  }

  accountLogin(payload: TrackedEvents['accountLogin']): void {
    this.logEvent(this.eventBuilder?.accountLogin(payload));
  }

  locationSearched(payload: TrackedEvents['locationSearched']): void {
    this.logEvent(this.eventBuilder?.locationSearched(payload));
  }

  storeViewed(payload: TrackedEvents['storeViewed']): void {
    this.logEvent(this.eventBuilder?.storeViewed(payload));
  }

  genericTrackingEvent(payload: TrackedEvents['genericTrackingEvent']): void {
    this.logEvent(this.eventBuilder?.genericTrackingEvent(payload));
  }

  cartViewed(payload: TrackedEvents['cartViewed']): void {
    this.logEvent(this.eventBuilder?.cartViewed(payload));
  }

  menuViewed(payload: TrackedEvents['menuViewed']): void {
    this.logEvent(this.eventBuilder?.menuViewed(payload));
  }

  discountAdded(payload: TrackedEvents['discountAdded']): void {
    this.logEvent(this.eventBuilder?.discountAdded(payload));
  }

  accountCreated(payload: TrackedEvents['accountCreated']): void {
    const origin = payload.origin || 'signup';
    // Opt-ins go out before the account event. A profile with a loyalty id and `emailOptIn`
    // reports `optin_loyalty`, then `optin_email`, then the new account, with the first two
    // sharing one origin.
    if (payload.profile?.loyaltyId) this.optInEvent('optin_loyalty', origin);
    this.reportConsents(payload.profile, origin);
    this.logEvent(this.eventBuilder?.accountCreated(payload));
  }

  accountUpdated(payload: TrackedEvents['accountUpdated']): void {
    // An update reports consents but no loyalty opt-in. Every update whose profile has a consent
    // set reports it again, as nothing is compared with the former profile.
    this.reportConsents(payload.profile, payload.origin || 'profile');
    this.logEvent(this.eventBuilder?.accountUpdated(payload));
  }

  /** A basket that is made from a past or favourite order also reports its lines as added. */
  startOrder(payload: TrackedEvents['startOrder']): void {
    this.logEvent(this.eventBuilder?.startOrder(payload));
    const { order, origin: addMethod } = payload;
    if (addMethod !== BasketOrigin.FAVORITE && addMethod !== BasketOrigin.REORDER) return;
    const lines = order?.products ?? [];
    // All lines go in one call, so reordering three products reports one start and one addition
    // with three lines. An order without products still makes the call, with an empty list.
    this.addedToBasket(
      lines.map(
        (line) =>
          new AddedToBasketEvent({ categoryProduct: line.categoryProduct, basketProduct: line, addMethod }),
      ),
    );
  }

  optInEvent(name: string, location?: string): void {
    // Without a location the page's path is used: a page at `/rewards?x=1` gives `/rewards`.
    // `href` must be a full address, because `URL` throws on a relative one.
    const params = optInParams(location || new URL(this.moment.value.href).pathname || 'unknown');
    this.genericTrackingEvent(new GenericTrackingEvent({ event_name: name, params }));
  }

  private reportConsents(
    profile: { emailOptIn?: unknown; pushOptIn?: unknown } | undefined,
    origin: string,
  ): void {
    // Each consent is reported on its own and only when it is set; a missing profile or a refusal
    // reports nothing.
    if (profile?.emailOptIn) this.optInEvent('optin_email', origin);
    if (profile?.pushOptIn) this.optInEvent('optin_push', origin);
  }
}

/** The date is today's in UTC. */
export function optInParams(location: string) {
  // The first ten characters of the ISO text are year, month and day. For a guest five hours
  // behind UTC, 20:00 already counts as the next day.
  return { optin_date: new Date().toISOString().slice(0, 10), optin_location: location };
}
