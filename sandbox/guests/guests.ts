/** Baskets, orders, accounts, loyalty and wallet: everything that has a state. */
import { accountRoutes } from './accounts.ts';
import { basketRoutes } from '../baskets/basket-changes.ts';
import type { Routes } from '../server/frame.ts';
import { guestListRoutes } from './guest-lists.ts';
import { loyaltyRoutes } from '../loyalty/loyalty.ts';
import { noticeRoutes } from './notices.ts';
import { orderRoutes } from '../baskets/orders.ts';
import { paymentRoutes } from '../baskets/payments.ts';
import { userRoutes } from './users.ts';
import { walletRoutes } from '../wallet/wallet.ts';

/**
 * Joins the route tables of the stateful areas into one, keyed by method and path. A key that
 * occurs in two tables would silently take the handler of the later one, so the order matters once
 * keys overlap.
 */
export const guestRoutes: Routes = {
  ...basketRoutes,
  ...orderRoutes,
  ...paymentRoutes,
  ...accountRoutes,
  ...userRoutes,
  ...guestListRoutes,
  ...loyaltyRoutes,
  ...walletRoutes,
  ...noticeRoutes,
};
