import { Injectable } from '@angular/core';
import type { PreloadingStrategy, Route } from '@angular/router';
import { EMPTY, type Observable, switchMap, timer } from 'rxjs';

/** Loads the other sections once the shown page is done, so that a press on a tab answers at once. */
@Injectable({ providedIn: 'root' })
export class QuietPreloading implements PreloadingStrategy {
  preload({ path }: Route, load: () => Observable<unknown>): Observable<unknown> {
    const { connection } = navigator as { connection?: { saveData: boolean } };
    return path === 'dev' || connection?.saveData ? EMPTY : timer(3000).pipe(switchMap(load));
  }
}
