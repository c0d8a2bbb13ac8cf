import { DestroyRef, Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type Subscription, fromEvent, merge, of, take, takeWhile, timer } from 'rxjs';
import { sameGuest } from '../../state/app/same-guest';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { RootStore } from '../../state/root-state';

/** When the wallet is read again, in seconds after the failure. */
const laterReads = [3, 10, 30, 90];

/**
 * Finds out what became of a change that got no clear answer. One read isn't enough: the connection may still be down,
 * or the backend still at work, and an old balance on the screen invites a second charge.
 */
@Injectable({ providedIn: 'root' })
export class WalletRecheck {
  private readonly store = inject(RootStore);
  private readonly localActions = inject(LocalAppStateActions);
  private readonly destroyRef = inject(DestroyRef);
  private reads?: Subscription;

  /** Reads the wallet at once, a few more times, and when the device is back online. */
  start(): void {
    this.reads?.unsubscribe();
    const backOnline = fromEvent(window, 'online').pipe(take(1));
    this.reads = merge(of(0), backOnline, ...laterReads.map((seconds) => timer(seconds * 1000)))
      .pipe(takeWhile(sameGuest(this.store)), takeUntilDestroyed(this.destroyRef))
      .subscribe(() => void this.localActions.getPaymentMethods({ skipCache: true }));
  }
}
