import { inject } from '@angular/core';
import type { Routes } from '@angular/router';
import { environment } from '../../core/settings/environment';
import { overlay } from '../../core/settings/overlay';
import { TemplateService } from '../../device/script-loader';
import { AzureGuardService } from '../azure/azure-guard.service';
import { CustomDevIdentityComponent } from './custom-dev-identity.component';
import { identityStandIn, phonePluginsStandIn } from './identity-stand-in';

/** The settings hold until the app is loaded again. They are set here so that no guest has to download them. */
async function useStandIns(): Promise<boolean> {
  const page = new URL(location.href);
  overlay(identityStandIn(page));
  // `inject` is called before the first `await` takes effect, while the guard's injection context
  // still exists.
  if (environment.isMobileApp) await inject(TemplateService).loadScript(phonePluginsStandIn(page));
  return true;
}

/**
 * `:tenantOutcome` takes one segment, such as "signed-in" from the redirect address, and so can't
 * catch "tenant/sign-in".
 */
export const DevIdentityModule: Routes = [
  {
    path: '',
    canActivate: [useStandIns],
    children: [
      { path: 'tenant/sign-in', canActivate: [AzureGuardService], children: [] },
      { path: 'tenant/sign-up', canActivate: [AzureGuardService], data: { isSignUp: true }, children: [] },
      { path: '', pathMatch: 'full', component: CustomDevIdentityComponent },
      { path: ':tenantOutcome', component: CustomDevIdentityComponent },
    ],
  },
];
