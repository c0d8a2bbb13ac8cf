import { GenericTrackingEvent } from '../../core/models/events/events';

/** The brand sends these through their own operations, under other names, or not at all. */
const reservedNames = [
  'purchase',
  'begin_checkout',
  'event',
  'add_to_cart',
  'remove_from_cart',
  'sign_up',
  'login',
  'select_item',
  'view_item_list',
  'view_item',
  'refund',
  'account_updated',
  'location_search',
  'location_view',
  'view_cart',
  'view_menu',
  'discount_add',
  'order_transfer',
  'order_start',
  'add_utensils',
  'favorite_location',
  'viewStoreDetail',
  'location_details',
  'sign_in',
  'sign_out',
  'remove_favorite_location',
  'page_view',
  'check_order_status',
];

/** A generic event as the brand's analytics want it: unchanged, renamed, or undefined when it is dropped. */
export function toBrandEvent(payload: GenericTrackingEvent): GenericTrackingEvent | undefined {
  const name = payload.event_name || payload.event || '';
  if (!reservedNames.some((reserved) => reserved.includes(name))) return payload;

  const { event = '', params } = payload;
  if (event.includes('add_utensils')) return new GenericTrackingEvent({ ...payload, event: 'utensil_add' });
  if (/favorite_location|location_details/.test(event) && !event.includes('remove_favorite_location')) {
    return new GenericTrackingEvent({
      event: event.includes('favorite_location') ? 'location_favorite' : 'location_view',
      params: { store_name: params?.['store_name'], store_id: params?.['store_id']?.toString() },
    });
  }
  if (event.includes('sign_out')) return new GenericTrackingEvent({ ...payload, event: 'logout' });
  return undefined;
}
