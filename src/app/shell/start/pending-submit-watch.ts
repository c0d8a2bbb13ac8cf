import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { EMPTY, distinctUntilChanged, filter, merge, switchMap, take, timer } from 'rxjs';
import { loggable } from '../../core/http/without-tokens';
import { injectPart } from '../../core/load-part';
import { RootStore } from '../../state/root-state';

const second = 1000;
/** How long after a submit was sent its outcome is looked up, and how often from the last time on. */
const looksAt = [3, 10, 30, 60].map((seconds) => seconds * second);
const [lastLookAt, lookEvery] = [120 * second, 60 * second];

/**
 * A submit may stay without an answer, and its basket may leave the bag while nobody waits for one, above all after a
 * reload. The guest then hears what became of it, on whatever page they are.
 */
export function watchPendingSubmit(): void {
  const store = inject(RootStore);
  const loadRecovery = injectPart(
    () => import('../../checkout/submit/submit-recovery'),
    (part) => part.SubmitRecovery,
  );

  const hasLeftBag = store.select(
    ({ appState: { pendingSubmit, basket } }) => !!pendingSubmit && pendingSubmit.basket.id !== basket?.id,
  );
  // What was missed while the app was closed happens at once.
  const looks = store
    .select(({ appState }) => appState.pendingSubmit?.sentAt)
    .pipe(
      distinctUntilChanged(),
      switchMap((sentAt) => {
        if (!sentAt) return EMPTY;
        const until = (ms: number) => Math.max(0, sentAt + ms - Date.now());
        return merge(...looksAt.map((ms) => timer(until(ms))), timer(until(lastLookAt), lookEvery));
      }),
    );

  inject(Router)
    .events.pipe(
      filter((event) => event instanceof NavigationEnd),
      take(1),
      switchMap(() => merge(hasLeftBag.pipe(filter(Boolean)), looks)),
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
