import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { Subject } from 'rxjs';
import type { AppState } from '../state/app/app-state';
import type { EventState } from '../state/events/event-state';
import { RootStore } from '../state/root-state';

/** How things stood when an event was raised. */
export interface Moment extends Pick<AppState, 'basket' | 'authentication'> {
  /** The page's full address. */
  href: string;
  /** The router's address; the phone app has no other that means anything. */
  url: string;
}

export interface LogEntry {
  /** A slot of the event state, an event that screens report directly, or "guest" when the sign-in has changed. */
  name: keyof EventState | 'navigationTabClick' | 'share' | 'guest';
  payload: unknown;
  moment: Moment;
}

/** Tracking may be blocked for a whole visit, and each entry holds on to a basket. The oldest give way. */
export const mostEntries = 500;

/** Keeps every event, in order, until tracking takes it. This is all of tracking that the first page loads. */
@Injectable({ providedIn: 'root' })
export class EventLog {
  private readonly store = inject(RootStore);
  private readonly router = inject(Router);

  /** Oldest first. Whoever delivers an entry takes it out. */
  readonly entries: LogEntry[] = [];
  readonly added = new Subject<void>();

  constructor() {
    let last: Record<string, unknown> = {};
    // A subscription, because signals and effects would merge two events that are raised together.
    this.store
      .select((state) => state)
      .pipe(takeUntilDestroyed())
      .subscribe(({ appState, eventState }) => {
        const before = last;
        last = { guest: appState.authentication, ...eventState };
        for (const [name, payload] of Object.entries(last)) {
          if (payload !== before[name]) this.keep(name as LogEntry['name'], payload);
        }
      });
  }

  keep(name: LogEntry['name'], payload: unknown): void {
    this.entries.push({ name, payload, moment: this.readMoment() });
    if (this.entries.length > mostEntries) this.entries.shift();
    this.added.next();
  }

  readMoment(): Moment {
    const { basket, authentication } = this.store.getValue().appState;
    return { basket, authentication, href: location.href, url: this.router.url };
  }
}
