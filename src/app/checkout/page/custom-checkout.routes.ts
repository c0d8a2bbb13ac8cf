/*
 * Opens the checkout at the empty path behind its guard, with the brand's Apple Pay providers for
 * this route.
 */
import type { Routes } from '@angular/router';
import { brandApplePay } from '../apple-pay/custom-apple-pay';
import { CheckoutGuard } from './checkout.guard';
import { CustomCheckoutComponent } from './custom-checkout.component';

export const CustomCheckoutModule: Routes = [
  { path: '', component: CustomCheckoutComponent, canActivate: [CheckoutGuard], providers: brandApplePay },
];
