import type { Routes } from '@angular/router';
import { environment } from '../../core/settings/environment';
import { AuthenticatedGuard } from '../../guards/authenticated.guard';
import { noIndex, pageData } from './page-data';
import { sections } from './sections';

const { vendorName } = environment;
const indexed = { keywords: '', robots: 'index, follow' };

/** The guest's account, and the ways into it. */
export const CustomAccountModule: Routes = [
  {
    path: '',
    pathMatch: 'full',
    canActivate: [AuthenticatedGuard],
    data: pageData('My Orders '),
    loadChildren: sections.CustomCompleteProfileModule,
  },
  {
    path: 'settings',
    canActivate: [AuthenticatedGuard],
    data: pageData('My Account ', {
      description: 'Check out your account settings and profile information',
      ...noIndex,
    }),
    loadChildren: sections.CustomSettingsModule,
  },
  {
    path: 'login',
    data: pageData('Log In', {
      description: `Log in to your ${vendorName} online ordering account to track online orders and quickly reorder.`,
      ...indexed,
    }),
    loadChildren: sections.CustomSigninModule,
  },
  {
    path: 'signup',
    data: {
      ...pageData('Create Account', {
        description: `Create an ${vendorName} account to place an online order and save favorites for quick re-ordering.`,
        ...indexed,
      }),
      isSignup: true,
    },
    loadChildren: sections.CustomSignupModule,
  },
  {
    path: 'forgot-password',
    data: pageData('Forgot Password', {
      description: `Reset your ${vendorName} password to log back in.`,
      robots: '',
    }),
    loadChildren: sections.CustomForgotPasswordModule,
  },
  {
    path: 'scan-to-pay',
    canActivate: [AuthenticatedGuard],
    data: pageData('Scan To Pay'),
    loadChildren: sections.CustomScanToPayModule,
  },
  {
    path: 'payments',
    canActivate: [AuthenticatedGuard],
    data: pageData('Payment Methods'),
    loadChildren: sections.CustomManagePaymentsModule,
  },
  {
    path: 'glimmets-history',
    canActivate: [AuthenticatedGuard],
    data: pageData('Glimmets History'),
    loadChildren: sections.GlimmetsHistoryModule,
  },
];
