import { GenericTrackingEvent } from '../../core/models/events/events';

/** The reports expect the word "undefined" for what is missing. */
export const discountRemovedEvent = (name: string | undefined, amount: number | undefined) =>
  new GenericTrackingEvent({
    event: 'discount_removed',
    params: { promo_name: name || 'undefined', promo_amount: amount || 'undefined' },
  });
