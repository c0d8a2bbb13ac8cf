import type { Page } from '@playwright/test';
import { fillBag } from './bag.ts';
import { ask, leaveBehind } from './earlier-visit.ts';

export interface OrderWish {
  /** At noon tomorrow, so that the order can still be changed. */
  isScheduled?: boolean;
  /** Has the restaurant's driver bring it there. */
  address?: object;
}

/**
 * Lets the guest come back to an order that was just placed; to be called before the app is opened. After `signIn` the
 * order is that guest's.
 */
export async function leaveOrderBehind(page: Page, { isScheduled, address }: OrderWish = {}) {
  const meal = ['Sea Salt Fries', 'One Very Good Cookie', 'Butter Croissant'];
  // Twice the meal reaches the minimum for a delivery.
  const id = await fillBag(page, ...meal, ...(address ? meal : []));
  const put = (path: string, data: object) => page.request.put(`/api/baskets/${id}/${path}`, { data });
  if (address) await put('deliveryaddress', address);
  const placedAt = Date.now();
  if (isScheduled) {
    const { vendorid } = await ask(page, `/baskets/${id}`);
    const { utcoffset } = await ask(page, `/restaurants/${vendorid}`);
    const next = new Date(placedAt + (utcoffset + 24) * 3_600_000);
    const date = { year: next.getUTCFullYear(), month: next.getUTCMonth() + 1, day: next.getUTCDate() };
    await put('timewanted', { ...date, hour: 12, minute: 0, ismanualfire: false });
  }
  const basket = await ask(page, `/baskets/${id}`);
  const orderResponse = await ask(page, `/baskets/${id}/submit`, {
    firstname: 'Gil',
    lastname: 'Okafor',
    emailaddress: 'gil@vellani.example',
    contactnumber: '3125550188',
    billingaccounts: [{ billingmethod: 'creditcard', cardnumber: '4111111111111111', amount: basket.total }],
  });
  await leaveBehind(page, { appState: { basket: null, lastSessionOrder: { basket, orderResponse } } });
  return { ...(orderResponse as { id: string; oloid: string }), placedAt };
}
