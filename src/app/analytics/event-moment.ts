import { Injectable, inject } from '@angular/core';
import { BehaviorSubject, distinctUntilChanged, map } from 'rxjs';
import { EventLog, type Moment } from './event-log';

/**
 * The moment of the event that is being delivered. Providers and builders read basket, guest and address here and never
 * from the store, which may be far ahead of an event that had to wait.
 */
@Injectable({ providedIn: 'root' })
export class EventMoment extends BehaviorSubject<Moment> {
  /** The signed-in guest's record, and each one that replaces it. */
  readonly authentication = this.pipe(
    map(({ authentication }) => authentication),
    distinctUntilChanged(),
  );

  constructor() {
    const log = inject(EventLog);
    super(log.entries[0]?.moment ?? log.readMoment());
  }

  get userId(): string | undefined {
    return this.value.authentication?.userguid;
  }
}
