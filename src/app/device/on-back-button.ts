import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Platform } from '@ionic/angular/platform';

/** The lowest back-button priority of an overlay. Ionic closes alerts and sheets at 100, and leaves the page at 0. */
export const overlayPriority = 99;

/** While `isActive` holds, the phone's back button runs `handler` instead of leaving the page. */
export function onBackButton(isActive: () => unknown, handler: () => void, priority = overlayPriority): void {
  inject(Platform)
    .backButton.pipe(takeUntilDestroyed())
    .subscribe(({ register }) => isActive() && register(priority, handler));
}
