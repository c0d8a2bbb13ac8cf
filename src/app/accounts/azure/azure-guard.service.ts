import { DOCUMENT, Injectable, inject } from '@angular/core';
import { type ActivatedRouteSnapshot, type CanActivate, Router } from '@angular/router';
import { environment } from '../../core/settings/environment';
import { openWatchedInApp } from '../../native/in-app-browser';
import { RootStore } from '../../state/root-state';
import { AzureService } from './azure.service';
import { matchReturnAddress } from './return-address';

const signInOptions = 'location=no, beforeload=yes, clearcache=yes, cleardata=yes, footer=yes';
/** The browser's data stays: the tenant needs its cookie to know whom to sign out. */
const signOutOptions = 'location=no, beforeload=yes, clearcache=yes, footer=yes';

/** With the setting `azure`, hands guests to the tenant's pages in place of the app's own sign-in and sign-up. */
@Injectable({ providedIn: 'root' })
export class AzureGuardService implements CanActivate {
  private readonly router = inject(Router);
  private readonly store = inject(RootStore);
  private readonly azure = inject(AzureService);
  private readonly document = inject(DOCUMENT);

  canActivate(route: Pick<ActivatedRouteSnapshot, 'data'>): boolean {
    if (environment.guestOnly) {
      void this.router.navigateByUrl('/');
      return false;
    }
    if (!environment.azure) return true;

    const isSignUp = !!route.data['isSignUp'];
    if (environment.isMobileApp) this.inAppBrowserLogin(isSignUp);
    else this.document.location.assign(this.azure.redirectUri(isSignUp));
    return false;
  }

  inAppBrowserLogin(isSignUp = false): void {
    this.openUntilReturn(
      this.azure.redirectUri(isSignUp),
      signInOptions,
      (address) =>
        matchReturnAddress(address, environment.azureRedirectUri) ?? (isSignedOut(address) ? '/' : null),
    );
  }

  logout(): void {
    if (!environment.isMobileApp) {
      this.document.location.assign(this.azure.logout());
      return;
    }
    this.openUntilReturn(this.azure.logout(), signOutOptions, (address) =>
      isSignedOut(address) ? this.store.getValue().appState.redirect || '/location' : null,
    );
  }

  /** Keeps the in-app browser open until it loads an address for which `targetOf` names a page of the app. */
  private openUntilReturn(
    start: string,
    options: string,
    targetOf: (address: string) => string | null,
  ): void {
    openWatchedInApp(start, options, (address, browser) => {
      const target = targetOf(address);
      if (!target) return;
      void this.router.navigateByUrl(target);
      browser.close();
    });
  }
}

const isSignedOut = (address: string) =>
  matchReturnAddress(address, environment.azureLogoutRedirectUri) !== null;
