import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Platform } from '@ionic/angular/platform';

/** What lies over the page answers from this priority on: alerts and sheets at 100. The page is left last, at 0. */
export const overThePage = 99;

/** What a phone's own back button does in place of leaving the page, as long as it `isDue`. */
export function onBackButton(isDue: () => unknown, act: () => void, priority = overThePage): void {
  inject(Platform)
    .backButton.pipe(takeUntilDestroyed())
    .subscribe(({ register }) => isDue() && register(priority, act));
}
