import { timeout } from 'rxjs';
import { createUnanswered } from './failures';

/** How long an answer is waited for, in milliseconds. Payments pass through a card processor and take longer. */
export const timeLimits = { request: 30_000, payment: 90_000 };

/** Submitting an order, by either road, and charging a card for the stored-value card. */
const paymentPath = /\/baskets\/[^/]+\/submit$|\/pci\/submit\/|\/gift_cards\/(purchase|[^/]+\/reload)$/;

export const timeLimitOf = ({ url }: { url: string }) =>
  paymentPath.test(url) ? timeLimits.payment : timeLimits.request;

/** An operator that fails after `ms` of silence, in the form of a lost connection, which `isUnanswered` recognises. */
export const failUnansweredAfter = <T>(ms: number, url?: string) =>
  timeout<T, never>({
    each: ms,
    with: () => {
      throw createUnanswered(url);
    },
  });
