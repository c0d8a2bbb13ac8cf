import { Injectable } from '@angular/core';
import { BehaviorSubject, type Observable } from 'rxjs';

/** Carries the wish to scroll somewhere to the page that can. */
@Injectable({ providedIn: 'root' })
export class ScrollService {
  private readonly target = new BehaviorSubject<any>(null);

  scrollTo(target: any): void {
    this.target.next(target);
  }

  /** The latest wish first; null before there is one. */
  scrollSubscription(): Observable<any> {
    return this.target.asObservable();
  }
}
