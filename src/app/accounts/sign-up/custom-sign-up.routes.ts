/*
 * Maps the empty child path to the sign-up page component.
 */
import type { Routes } from '@angular/router';
import { CustomSignUpPageComponent } from './custom-sign-up-page.component';

export const CustomSignupModule: Routes = [{ path: '', component: CustomSignUpPageComponent }];
