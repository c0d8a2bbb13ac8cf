import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Platform } from '@ionic/angular/platform';

/** Alerts and sheets are closed first (100), and the page is left last (0). */
const overThePage = 99;

/** What a phone's own back button does in place of leaving the page, as long as it `isDue`. */
export function onBackButton(isDue: () => unknown, act: () => void, priority = overThePage): void {
  inject(Platform)
    .backButton.pipe(takeUntilDestroyed())
    .subscribe(({ register }) => isDue() && register(priority, act));
}
