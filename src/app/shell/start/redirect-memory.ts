import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router, RoutesRecognized } from '@angular/router';
import { filter, pairwise } from 'rxjs';
import { AppStateActions } from '../../state/app/app-state-actions';

/**
 * Remembers the page that the guest comes from, to return there after signing in. It does so before the guards of
 * the next page run: they send guests back there.
 */
export function rememberRedirect(): void {
  const appStateActions = inject(AppStateActions);
  inject(Router)
    .events.pipe(
      filter((event) => event instanceof RoutesRecognized),
      pairwise(),
      takeUntilDestroyed(),
    )
    .subscribe(([{ urlAfterRedirects: url }]) => {
      if (!/^\/(account|oauth)/.test(url)) appStateActions.setRedirect(url);
    });
}
