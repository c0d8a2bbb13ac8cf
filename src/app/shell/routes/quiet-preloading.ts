import { Injectable } from '@angular/core';
import type { PreloadingStrategy, Route } from '@angular/router';
import { EMPTY, type Observable, delay, filter, fromEvent, merge, shareReplay, switchMap, take } from 'rxjs';

/**
 * Loads the other sections once the guest begins to do something, so that later presses on a tab answer at once and a
 * short look at the first page costs nothing more.
 */
@Injectable({ providedIn: 'root' })
export class QuietPreloading implements PreloadingStrategy {
  /** What this first press asks for goes before. Without a connection, every section would count as lost. */
  private readonly firstAct = merge(
    ...['pointerdown', 'keydown', 'wheel'].map((name) => fromEvent(window, name, { passive: true })),
  ).pipe(
    take(1),
    delay(1000),
    filter(() => navigator.onLine),
    shareReplay(1),
  );

  preload({ path }: Route, load: () => Observable<unknown>): Observable<unknown> {
    const { connection } = navigator as { connection?: { saveData: boolean } };
    return path === 'dev' || connection?.saveData ? EMPTY : this.firstAct.pipe(switchMap(load));
  }
}
