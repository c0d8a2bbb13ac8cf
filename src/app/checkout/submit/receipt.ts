/*
 * Turns a basket into one HTML string of heading, products and sums, escaping the product names
 * because they land in markup.
 */
import type { Basket } from '../../core/models/basket/basket';
import { escapeHtml } from '../../core/security/escape-html';

/** The kiosk's receipt as HTML; none for a basket without lines. */
export function composeReceipt({ products, subtotal, salestax, tip, total }: Basket): string | null {
  if (!products?.length) return null;
  const sum = (label: string, amount: number) => `<h4>${label}: ${amount} </h4>`;
  // A tip of 0 adds no line, while a tax of 0 still shows.
  return [
    ' <h2> This is the receipt </h2>',
    ...products.map(({ name, totalcost }) => `<span>${escapeHtml(name)}: ${totalcost}</span>`),
    sum('SubTotal', subtotal),
    sum('Tax', salestax),
    ...(tip ? [sum('Tip', tip)] : []),
    sum('Total', total),
  ].join('<br>');
}
