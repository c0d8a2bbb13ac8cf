import { Injectable, inject } from '@angular/core';
import { Subject, interval, takeUntil } from 'rxjs';
import { AppStateActions } from '../app/app-state-actions';
import { RootStore } from '../root-state';

const hour = 3_600_000;

/** Has the session refreshed when its token is about to expire. One complete token is tested in each run. */
@Injectable({ providedIn: 'root' })
export class OauthRefreshService {
  private readonly actions = inject(AppStateActions);
  private readonly store = inject(RootStore);
  /** Ends the checks. */
  private readonly doCheck = new Subject<void>();

  constructor() {
    interval(3000)
      .pipe(takeUntil(this.doCheck))
      .subscribe(() => this.checkAuth());
  }

  private checkAuth() {
    const token = this.store.getValue().appState.authenticationOauth;
    if (!token?.access_token || !token.created_at || !token.expires_in) return;
    this.doCheck.next();
    if (token.expires_at * 1000 - Date.now() <= hour) void this.actions.refreshSessionMAuthentication();
  }
}
