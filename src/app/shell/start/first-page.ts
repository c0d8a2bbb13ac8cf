import { inject } from '@angular/core';
import {
  NavigationCancel,
  NavigationCancellationCode,
  NavigationEnd,
  NavigationError,
  Router,
} from '@angular/router';
import { filter, take, takeWhile } from 'rxjs';

/** Opens the start in place of a first page that is refused or fails: there is no other page to stay on. */
export function secureFirstPage(): void {
  const router = inject(Router);
  const isLost = (event: unknown) =>
    event instanceof NavigationError ||
    (event instanceof NavigationCancel && event.code === NavigationCancellationCode.GuardRejected);

  router.events
    .pipe(
      takeWhile((event) => !(event instanceof NavigationEnd)),
      filter(isLost),
      take(1),
    )
    .subscribe(() => void router.navigateByUrl('/'));
}
