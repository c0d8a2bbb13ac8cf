/*
 * Puts the forgot-password page at the root of wherever these routes are mounted.
 */
import type { Routes } from '@angular/router';
import { CustomForgotPasswordPageComponent } from './custom-forgot-password-page.component';

export const CustomForgotPasswordModule: Routes = [
  { path: '', component: CustomForgotPasswordPageComponent },
];
