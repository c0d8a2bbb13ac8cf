import { Injector, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { concat, delay, exhaustMap, filter, fromEvent, merge, take, takeWhile } from 'rxjs';
import { EventLog } from '../../analytics/event-log';
import { loadPart } from '../../core/load-part';

/** Without a press, tracking loads this many milliseconds after the first page, so that every visit is counted. */
const delayAfterFirstView = 4000;
/** After a press it waits this long, so that the work the press started runs first. */
const delayAfterFirstPress = 300;

/** Keeps the events from now on, and loads the tracking code once the guest does something. */
export function startTrackingLater(): void {
  const injector = inject(Injector);
  const press = merge(fromEvent(window, 'pointerdown'), fromEvent(window, 'keydown'));
  const view = inject(Router).events.pipe(filter((event) => event instanceof NavigationEnd));
  const firstChance = merge(
    press.pipe(delay(delayAfterFirstPress)),
    view.pipe(delay(delayAfterFirstView)),
  ).pipe(take(1));
  const start = () =>
    loadPart(() => import('./tracking')).then(
      (part) => part.startTracking(injector),
      // Offline, or blocked by the browser: the next event asks again.
      () => 'missing',
    );
  concat(firstChance, inject(EventLog).added)
    .pipe(
      exhaustMap(start),
      takeWhile((outcome) => outcome === 'missing'),
    )
    .subscribe();
}
