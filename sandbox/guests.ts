/** Baskets, orders, accounts, loyalty and wallet: everything that has a state. */
import type { Routes } from './frame.ts';

export const guestRoutes: Routes = {};
