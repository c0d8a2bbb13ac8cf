import { Injectable, inject } from '@angular/core';
import { filter, firstValueFrom, map, merge, takeUntil, timer } from 'rxjs';
import type { Basket } from '../../../core/models/basket/basket';
import { isOnline } from '../../../native/network';
import { RootStore } from '../../root-state';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { UnconfirmedChange } from '../basket-change';
import { BasketReads } from './basket-reads';
import { BasketSuccession } from './basket-succession';
import { HeldBasket } from './held-basket';

const looksAfterMs = [1000, 3000];
const givesUpAfterMs = 4000;

/** Finds out what became of a change of the open basket that nobody answered. */
@Injectable({ providedIn: 'root' })
export class LateAnswers {
  private readonly store = inject(RootStore);
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly held = inject(HeldBasket);
  private readonly reads = inject(BasketReads);
  private readonly succession = inject(BasketSuccession);

  /**
   * Waits for a late answer, outside the change's turn, so that only its caller waits. A failure is recorded once it is
   * certain, or at once with `mayWait: false`: then the change is a step of something larger that deals with failures
   * itself. A change that proves done gives the basket, as the operations do whose result is used.
   */
  async settle<T>(change: () => Promise<T>, { mayWait = true } = {}): Promise<T> {
    const isSameGuest = this.state.watchGuest();
    try {
      return await change();
    } catch (failure) {
      if (!(failure instanceof UnconfirmedChange)) throw failure;
      if (mayWait && (await this.isDoneSoon(failure))) return this.held.asAction() as T;
      failure.change.onGivenUp?.();
      throw this.failures.record(failure.cause, isSameGuest);
    }
  }

  /** Looks at every basket that is published meanwhile, by whichever operation. */
  private async isDoneSoon({ basketId, change }: UnconfirmedChange): Promise<boolean> {
    if (!(await isOnline())) return false;
    const isChanged = (basket?: Basket | null) =>
      !!basket?.products && basket.id === this.succession.presentBasketId(basketId) && change.isDone(basket);
    const looks = merge(...looksAfterMs.map((ms) => timer(ms))).subscribe(
      () => void this.reads.getBasket(true),
    );
    const isDone = this.store
      .select(({ appState }) => appState.basket)
      .pipe(
        filter(isChanged),
        map(() => true),
        takeUntil(timer(givesUpAfterMs)),
      );
    return firstValueFrom(isDone, { defaultValue: false }).finally(() => looks.unsubscribe());
  }
}
