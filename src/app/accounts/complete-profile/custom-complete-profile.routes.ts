/*
 * Routes the empty child path to `CustomCompleteProfilePageComponent`, so the parent route decides
 * the address.
 */
import type { Routes } from '@angular/router';
import { CustomCompleteProfilePageComponent } from './custom-complete-profile-page.component';

export const CustomCompleteProfileModule: Routes = [
  { path: '', component: CustomCompleteProfilePageComponent },
];
