import { inject } from '@angular/core';
import {
  NavigationCancel,
  NavigationCancellationCode,
  NavigationEnd,
  NavigationError,
  Router,
} from '@angular/router';
import { filter, take, takeWhile } from 'rxjs';

/** Opens the start page when the first navigation is rejected or fails, as there is no earlier page to stay on. */
export function recoverFirstNavigation(): void {
  const router = inject(Router);
  const hasFailed = (event: unknown) =>
    event instanceof NavigationError ||
    (event instanceof NavigationCancel && event.code === NavigationCancellationCode.GuardRejected);

  router.events
    .pipe(
      takeWhile((event) => !(event instanceof NavigationEnd)),
      filter(hasFailed),
      take(1),
    )
    .subscribe(() => void router.navigateByUrl('/'));
}
