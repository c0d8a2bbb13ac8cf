// The platform's interface: nothing in this app uses what follows.

import { Injectable } from '@angular/core';
import { BehaviorSubject, type Observable } from 'rxjs';

/** Passes scroll requests on to the page that owns the scrolling content. */
@Injectable({ providedIn: 'root' })
export class ScrollService {
  private readonly target = new BehaviorSubject<unknown>(null);

  scrollTo(target: unknown): void {
    this.target.next(target);
  }

  /** Starts with the latest target, or with null before the first request. */
  scrollSubscription(): Observable<unknown> {
    return this.target.asObservable();
  }
}
