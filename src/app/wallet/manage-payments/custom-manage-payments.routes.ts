/*
 * Maps the empty child path to the wallet page, wherever these routes are mounted.
 */
import type { Routes } from '@angular/router';
import { CustomManagePaymentsPageComponent } from './custom-manage-payments-page.component';

export const CustomManagePaymentsModule: Routes = [
  { path: '', component: CustomManagePaymentsPageComponent },
];
