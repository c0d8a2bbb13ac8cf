/*
 * Checks which generic events reach the brand and under which name. A name is held back when a
 * reserved name contains it, so "order" is dropped because of "order_start", while
 * "purchase_later" passes.
 */
import { GenericTrackingEvent } from '../../core/models/events/events';
import { toBrandEvent } from './custom-generic-events';

describe('toBrandEvent', () => {
  it.each([
    ['add_payment_info', 'add_payment_info'],
    ['purchase_later', 'purchase_later'],
    ['logout', 'logout'],
    ['event', undefined],
    ['order', undefined],
    ['remove_favorite_location', undefined],
    ['add_utensils', 'utensil_add'],
    ['sign_out', 'logout'],
    ['location_details', 'location_view'],
  ])('sends %s as %s, and leaves the payload as it was', (event, expected) => {
    const payload = new GenericTrackingEvent({ event });
    expect(toBrandEvent(payload)?.event).toBe(expected);
    expect(payload.event).toBe(event);
  });

  it("gives a favourite restaurant's id as text", () => {
    const payload = new GenericTrackingEvent({
      event: 'favorite_location',
      params: { store_id: 42, more: 1 },
    });
    // The numeric id becomes text, and "more" is gone because the renamed event carries just the
    // store's name and id.
    expect(toBrandEvent(payload)).toEqual({ event: 'location_favorite', params: { store_id: '42' } });
  });
});
