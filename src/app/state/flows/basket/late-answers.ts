import { Injectable, inject } from '@angular/core';
import { filter, firstValueFrom, ignoreElements, map, merge, take, tap, timer } from 'rxjs';
import type { Basket } from '../../../core/models/basket/basket';
import { network } from '../../../native/network';
import { RootStore } from '../../root-state';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { UnconfirmedChange } from '../basket-change';
import { BasketReads } from './basket-reads';
import { BasketSuccession } from './basket-succession';

const looksAfterMs = [1000, 3000];
const givesUpAfterMs = 4000;

/** Finds out what became of a change of the open basket that nobody answered. */
@Injectable({ providedIn: 'root' })
export class LateAnswers {
  private readonly store = inject(RootStore);
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly reads = inject(BasketReads);
  private readonly succession = inject(BasketSuccession);

  /**
   * Waits for a late answer, outside the change's turn, so that only its caller waits. The failure is recorded once it is
   * certain.
   */
  async settle<T>(change: () => Promise<T>): Promise<T | void> {
    const isSameGuest = this.state.watchGuest();
    try {
      return await change();
    } catch (failure) {
      if (!(failure instanceof UnconfirmedChange)) throw failure;
      if (!(await this.isDoneSoon(failure))) throw this.giveUp(failure, isSameGuest);
    }
  }

  /** For the steps of a larger operation, which deals with a failure itself. */
  async failAtOnce<T>(change: () => Promise<T>): Promise<T> {
    const isSameGuest = this.state.watchGuest();
    return change().catch((failure) => {
      throw failure instanceof UnconfirmedChange ? this.giveUp(failure, isSameGuest) : failure;
    });
  }

  /** Returns what to throw. */
  private giveUp({ cause, change }: UnconfirmedChange, isSameGuest: () => boolean): unknown {
    change.onGivenUp?.();
    return this.failures.record(cause, isSameGuest);
  }

  /** Looks at every basket that is published meanwhile, by whichever operation. */
  private async isDoneSoon({ basketId, change }: UnconfirmedChange): Promise<boolean> {
    const { connected } = await network.getStatus().catch(() => ({ connected: true }));
    if (!connected) return false;
    const isChanged = (basket?: Basket | null) =>
      !!basket?.products && basket.id === this.succession.presentBasketId(basketId) && change.isDone(basket);
    const looks = looksAfterMs.map((ms) => timer(ms).pipe(tap(() => void this.reads.getBasket(true))));
    return firstValueFrom(
      merge(
        this.store
          .select(({ appState }) => appState.basket)
          .pipe(
            filter(isChanged),
            map(() => true),
          ),
        merge(...looks).pipe(ignoreElements()),
        timer(givesUpAfterMs).pipe(map(() => false)),
      ).pipe(take(1)),
    );
  }
}
