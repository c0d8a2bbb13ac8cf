import type { Basket } from '../../core/models/basket/basket';

/** A line of the wallet's sheet, in dollars. */
export interface OrderItem {
  label: string;
  amount: number;
}

const item = (label?: string | null, amount?: number | string | null): OrderItem => ({
  label: label ?? '',
  amount: Number(amount ?? 0),
});

/** The lines above the sheet's total. */
export const getOrderItems = (basket: Basket): OrderItem[] => [
  item('subtotal', basket.subtotal),
  item('Tax', basket.salestax),
  ...(basket.fees ?? []).map((fee) => item(fee.description, fee.amount)),
  ...(basket.isDelivery() ? [item('Tip', basket.tip)] : []),
];
