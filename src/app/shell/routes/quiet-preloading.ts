import { Injectable } from '@angular/core';
import type { PreloadingStrategy, Route } from '@angular/router';
import { EMPTY, type Observable, delay, filter, fromEvent, merge, shareReplay, switchMap, take } from 'rxjs';

const pauseBetweenSections = 50;

/**
 * Loads the other sections once the guest begins to do something, so that later presses on a tab answer at once and a
 * short look at the first page costs nothing more.
 */
@Injectable({ providedIn: 'root' })
export class QuietPreloading implements PreloadingStrategy {
  /** Emits a second after the guest's first input, so that the work which that input started runs first. */
  private readonly firstInput = merge(
    ...['pointerdown', 'keydown', 'wheel'].map((name) => fromEvent(window, name, { passive: true })),
  ).pipe(take(1), delay(1000), shareReplay(1));
  private lastTurn = Promise.resolve();

  preload({ path }: Route, load: () => Observable<unknown>): Observable<unknown> {
    const { connection } = navigator as { connection?: { saveData: boolean } };
    if (path === 'dev' || connection?.saveData) return EMPTY;
    return this.firstInput.pipe(
      switchMap(() => this.waitForTurn()),
      // A failed import is not retried until a reload, so nothing is preloaded while offline.
      filter(() => navigator.onLine),
      switchMap(load),
    );
  }

  /** Starting all sections in one task would hold up the guest's next tap. */
  private waitForTurn(): Promise<void> {
    const pause = () => new Promise<void>((resolve) => setTimeout(resolve, pauseBetweenSections));
    return (this.lastTurn = this.lastTurn.then(pause));
  }
}
