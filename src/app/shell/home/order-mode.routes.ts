/*
 * Shows the guests' home on the empty path, provided that the afterOnboarding guard lets the
 * visitor in.
 */
import type { Routes } from '@angular/router';
import { afterOnboarding } from '../onboarding/after-onboarding.guard';
import { CustomOrderModeComponent } from './custom-order-mode.component';

export const OrderModeModule: Routes = [
  { path: '', component: CustomOrderModeComponent, canActivate: [afterOnboarding] },
];
