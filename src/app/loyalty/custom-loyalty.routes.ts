import type { Routes } from '@angular/router';
import { environment } from '../core/settings/environment';
import { CustomRewardsComponent } from './rewards-page/custom-rewards.component';

const metatags = { robots: 'noindex, nofollow' };

export const CustomLoyaltyModule: Routes = [
  {
    path: '',
    component: CustomRewardsComponent,
    data: { title: `Rewards  | ${environment.vendorName}`, metatags },
  },
];
