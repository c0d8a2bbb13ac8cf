import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter, switchMap, take } from 'rxjs';
import { loggable } from '../../core/http/without-tokens';
import { injectPart } from '../../core/load-part';
import { RootStore } from '../../state/root-state';

/**
 * A submitted basket may leave the bag while nobody waits for its answer, above all after a reload. The guest then
 * hears what became of it, on whatever page they are.
 */
export function watchPendingSubmit(): void {
  const store = inject(RootStore);
  const loadRecovery = injectPart(
    () => import('../../checkout/submit/submit-recovery'),
    (part) => part.SubmitRecovery,
  );

  inject(Router)
    .events.pipe(
      filter((event) => event instanceof NavigationEnd),
      take(1),
      switchMap(() =>
        store.select(
          ({ appState: { pendingSubmit, basket } }) =>
            !!pendingSubmit && pendingSubmit.basket.id !== basket?.id,
        ),
      ),
      filter(Boolean),
      takeUntilDestroyed(),
    )
    .subscribe(() => {
      loadRecovery()
        .then((recovery) => recovery.resume())
        .catch((failure: unknown) =>
          console.error('The submitted order could not be followed: ', loggable(failure)),
        );
    });
}
