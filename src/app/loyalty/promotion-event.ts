import { GenericTrackingEvent } from '../core/models/events/events';

/** Tells that a promotion was listed ("promotionImpression") or opened ("promotionView"). */
export const promotionEvent = (event: 'promotionImpression' | 'promotionView', label: string | object) =>
  new GenericTrackingEvent({ event, category: 'Ecommerce', action: event, label });
