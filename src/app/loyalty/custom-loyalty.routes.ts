/*
 * Leads the root of the loyalty area to the rewards page and `history` to the guest's past events,
 * which alone stands behind a guard.
 */
import type { Routes } from '@angular/router';
import { environment } from '../core/settings/environment';
import { AuthenticatedGuard } from '../guards/authenticated.guard';
import { CustomRewardHistoryComponent } from './history/custom-reward-history.component';
import { CustomRewardsComponent } from './rewards-page/custom-rewards.component';

/**
 * Shared by both pages: asks search engines not to list them or follow their links.
 */
const metatags = { robots: 'noindex, nofollow' };

export const CustomLoyaltyModule: Routes = [
  {
    path: '',
    component: CustomRewardsComponent,
    data: { title: `Rewards  | ${environment.vendorName}`, metatags },
  },
  {
    path: 'history',
    component: CustomRewardHistoryComponent,
    canActivate: [AuthenticatedGuard],
    data: { title: `Rewards History | ${environment.vendorName}`, metatags },
  },
];
