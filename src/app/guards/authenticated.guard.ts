/*
 * Opens a route when isMember accepts the current state; otherwise it answers with a UrlTree for
 * '/', which makes the router go there instead of just cancelling.
 */
import { inject, Injectable } from '@angular/core';
import { type CanActivate, Router } from '@angular/router';
import { RootStore } from '../state/root-state';
import { isMember } from './home-path';

/** For pages of guests who are signed in. */
@Injectable({ providedIn: 'root' })
export class AuthenticatedGuard implements CanActivate {
  private readonly store = inject(RootStore);
  private readonly router = inject(Router);

  canActivate() {
    return isMember(this.store.getValue().appState) || this.router.parseUrl('/');
  }
}
