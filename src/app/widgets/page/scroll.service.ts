import { Injectable } from '@angular/core';
import { BehaviorSubject, type Observable } from 'rxjs';

/** Carries the wish to scroll somewhere to the page that can. */
@Injectable({ providedIn: 'root' })
export class ScrollService {
  private readonly target = new BehaviorSubject<unknown>(null);

  scrollTo(target: unknown): void {
    this.target.next(target);
  }

  /** The latest wish first; null before there is one. */
  scrollSubscription(): Observable<unknown> {
    return this.target.asObservable();
  }
}
