/** Baskets, orders, accounts, loyalty and wallet: everything that has a state. */
import { accountRoutes } from './accounts.ts';
import { basketRoutes } from './basket-changes.ts';
import type { Routes } from './frame.ts';
import { guestListRoutes } from './guest-lists.ts';
import { loyaltyRoutes } from './loyalty.ts';
import { noticeRoutes } from './notices.ts';
import { orderRoutes } from './orders.ts';
import { paymentRoutes } from './payments.ts';
import { userRoutes } from './users.ts';
import { walletRoutes } from './wallet.ts';

/**
 * The order matters: the server tries routes in key order and the first fitting pattern answers,
 * so earlier tables win overlaps. For an identical key, the later handler replaces the earlier one
 * but keeps its place.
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
