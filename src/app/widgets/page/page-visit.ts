import { ChangeDetectorRef, DestroyRef, Injectable, computed, inject, signal } from '@angular/core';
import { type Observable, Subscription } from 'rxjs';

/** For each thing that pages share, the visit that claimed it last. */
const claims = new WeakMap<object, Subscription>();

/**
 * The time from a page's entering to its leaving; Ionic keeps pages alive, so one page has many visits. List it in the
 * page's `providers`, call `begin` in `ionViewWillEnter` and `end` in `ionViewDidLeave`. Destruction ends a visit too.
 */
@Injectable()
export class PageVisit {
  private readonly view = inject(ChangeDetectorRef);

  /** Holds the teardowns of the visit under way. Between visits it is the closed `Subscription.EMPTY`. */
  private readonly teardowns = signal(Subscription.EMPTY);

  readonly isActive = computed(() => this.teardowns() !== Subscription.EMPTY);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.tearDown());
  }

  /** False when a visit is under way already, so a page may call it in both `ngOnInit` and `ionViewWillEnter`. */
  begin(): boolean {
    if (this.isActive()) return false;
    this.teardowns.set(new Subscription());
    return true;
  }

  /**
   * Runs the teardowns in the order in which they were added, then redraws the page. Ionic doesn't redraw a hidden page,
   * so what stands under `@if (visit.isActive())` would stay.
   */
  end(): void {
    if (!this.isActive()) return;
    this.tearDown();
    this.view.detectChanges();
  }

  /** Subscribes until the visit ends, and not at all between visits. With `timer` it is a timeout that leaving cancels. */
  follow<T>(values: Observable<T>, react: (value: T) => void): void {
    if (this.isActive()) this.teardowns().add(values.subscribe(react));
  }

  /** Runs `cleanUp` when the visit ends; between visits, at once. For what other pages use too, see `claim`. */
  onEnd(cleanUp: () => void): void {
    this.teardowns().add(cleanUp);
  }

  /**
   * Like `onEnd`, for state that pages share, named by any object that they all know (such as its service). The next page
   * enters before the last one has left, so `release` is skipped while a later visit holds a claim on `shared`.
   */
  claim(shared: object, release: () => void): void {
    if (!this.isActive()) return;
    claims.set(shared, this.teardowns());
    this.onEnd(() => {
      if (claims.get(shared)?.closed) release();
    });
  }

  /** Take it before an `await` and ask it afterwards. A visit that has ended stays so when the guest comes back. */
  current(): { hasEnded: () => boolean } {
    const teardowns = this.teardowns();
    return { hasEnded: () => teardowns.closed };
  }

  private tearDown(): void {
    const teardowns = this.teardowns();
    this.teardowns.set(Subscription.EMPTY);
    teardowns.unsubscribe();
  }
}
