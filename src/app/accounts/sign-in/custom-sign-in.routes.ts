/*
 * Shows the sign-in page at whatever path these routes are mounted under.
 */
import type { Routes } from '@angular/router';
import { CustomSignInPageComponent } from './custom-sign-in-page.component';

export const CustomSigninModule: Routes = [{ path: '', component: CustomSignInPageComponent }];
