import type { BasketProduct } from '../../core/models/basket/basket-product';
import type { GenericTrackingEvent } from '../../core/models/events/events';
import type { CategoryProduct } from '../../core/models/menu/category-product';
import type { Order } from '../../core/models/order/order';
import type { PluginEvent } from '../tracked-events';

/** A product as an event names it: from the menu, from the basket, or both. */
export interface TrackedLine {
  categoryProduct?: CategoryProduct | null;
  basketProduct?: BasketProduct;
  list?: string;
  position?: number;
}

export const currency = 'USD';

/** Not rounded. */
export function sumOf(lines: TrackedLine[]): number {
  return lines.reduce(
    (sum, { basketProduct: line }) => sum + (line?.costperproduct ?? 0) * (line?.quantity ?? 0),
    0,
  );
}

export function linesOf(order?: Order | null): TrackedLine[] {
  return order?.products?.map((basketProduct) => ({ basketProduct })) ?? [];
}

/** Events count from 0, reports from 1. What is no whole number stays as it is. */
export function rankOf(position?: number): number | undefined {
  return Number.isInteger(position) ? position! + 1 : position;
}

export function firstTaxOf(order?: Order | null): unknown {
  return order?.taxes?.length ? order.taxes[0].tax : 0;
}

export function toPluginEvent({
  event_name,
  event,
  params,
  category,
  action,
  label,
}: GenericTrackingEvent): PluginEvent {
  return { name: event_name || event, params: params ?? { category, action, label } };
}
