import { Injectable, inject } from '@angular/core';
import { ZenmurLocationService } from '../../../core/clients/location-client';
import { OloOrderingService } from '../../../core/clients/ordering-client';
import { extractErrorMessage, isRefusedForGood } from '../../../core/http/failures';
import { injectPart } from '../../../core/load-part';
import type { Basket } from '../../../core/models/basket/basket';
import { sameId } from '../../../core/models/ids';
import { environment } from '../../../core/settings/environment';
import { atMost } from '../../../core/time/at-most';
import { RootStore } from '../../root-state';
import type { AppAction } from '../../store-actions';
import { bodyOf, logFailure, reportsClosedBasket } from '../failure-details';
import { FlowFailures } from '../flow-failures';
import { FlowState } from '../flow-state';
import { LocationFlow } from '../locations/location-flow';
import { BasketTurns, type Turn } from './basket-turns';
import { HeldBasket } from './held-basket';

/** How long a write waits for the read that follows it. A later answer is still published. */
const readAfterWriteMs = 5000;

/** Reads the open basket. A read takes no turn and holds no write back; one that is overtaken is dropped. */
@Injectable({ providedIn: 'root' })
export class BasketReads {
  private readonly state = inject(FlowState);
  private readonly failures = inject(FlowFailures);
  private readonly ordering = inject(OloOrderingService);
  private readonly locationService = inject(ZenmurLocationService);
  private readonly turns = inject(BasketTurns);
  private readonly held = inject(HeldBasket);
  private readonly locations = inject(LocationFlow);
  private readonly loadNotice = injectPart(
    () => import('../../notices/change-notice'),
    (part) => part.ChangeNotice,
  );

  /** Counts the starts of reads and the changes of the basket, to tell which came first. */
  private ticks = 0;
  /** The tick as of which the basket in the store is up to date. */
  private heldAsOf = 0;

  constructor() {
    inject(RootStore)
      .select(({ appState }) => appState.basket)
      .subscribe(() => (this.heldAsOf = ++this.ticks));
  }

  /** Never fails: a basket that the backend refuses for good is cleared, and after any other failure it is kept. */
  getBasket(force = false): Promise<AppAction<'SET_BASKET'> | void> {
    return this.read(force).catch(logReadFailure);
  }

  /** Reads the basket again and chooses its restaurant. */
  refreshBasket(): Promise<void> {
    return this.refresh();
  }

  /**
   * The read after an accepted add, whose own reply is the result when the read fails or is slow. It fails only when
   * the basket, and the new lines with it, had to be given up.
   */
  async readAfterAdd(): Promise<AppAction<'SET_BASKET'>> {
    const { basket } = this.state.current;
    await atMost(readAfterWriteMs, this.read(false)).catch((failure) => {
      logReadFailure(failure);
      if (!this.state.current.basket && isRefusedForGood(failure) && !this.held.isPaid(basket))
        throw bodyOf(failure);
    });
    return this.held.asAction();
  }

  /** `refreshBasket` inside a turn, where a write may have been applied in part. Never fails, and never waits long. */
  async catchUp(): Promise<void> {
    await atMost(readAfterWriteMs, this.refresh(this.turns.current)).catch((failure) =>
      logFailure('The basket could not be refreshed: ', failure),
    );
  }

  /** Inside a turn: reads the lines of a basket that was restored from storage, which comes without them. */
  async loadLines(): Promise<void> {
    if (!this.state.current.basket?.products) await this.read(true, this.turns.current);
  }

  /** `turn` is the one that the read is part of, if any. */
  private async read(force: boolean, turn?: Turn): Promise<AppAction<'SET_BASKET'> | void> {
    const { basket } = this.state.current;
    if (!basket) return;
    const startedAt = ++this.ticks;
    const isOvertaken = () => this.heldAsOf > startedAt || !this.held.isHeld(basket);
    const isSameGuest = this.state.watchGuest();

    const reply = await this.ordering.getBasket(basket, force).catch(async (failure) => {
      // During another operation, such as the submit that closes the basket, a refusal is left to that operation.
      if (isRefusedForGood(failure) && !isOvertaken() && !this.isOtherTurnRunning(turn))
        await this.giveUpBasket(basket, failure, isSameGuest);
      throw failure;
    });
    if (isOvertaken()) return this.held.asAction();
    if (reply?.id !== basket.id) {
      if (force) throw new Error('Unknown error occurred');
      if (!isProduction()) console.warn('getBasket successfully returned undefined, retrying with force');
      return this.read(true, turn);
    }
    const action = this.state.dispatch('SET_BASKET', reply);
    // A read that began later may still replace this one.
    this.heldAsOf = startedAt;
    return action;
  }

  private async refresh(turn?: Turn): Promise<void> {
    await this.read(true, turn).catch(logReadFailure);
    const vendorid = this.state.current.basket?.vendorid;
    if (!vendorid) return;
    await this.chooseOwnRestaurant(vendorid, turn);
    this.state.dispatch('SET_REFRESHED', true);
  }

  /** Does nothing when the guest chooses a restaurant meanwhile, or the basket has left this one or may be leaving. */
  private async chooseOwnRestaurant(vendorid: Basket['vendorid'], turn?: Turn): Promise<void> {
    const chosenBefore = this.state.current.selectedLocation;
    const store = await this.locationService.location(vendorid);
    const { selectedLocation, basket } = this.state.current;
    const mayBeLeaving = selectedLocation && this.isOtherTurnRunning(turn);
    if (store && selectedLocation === chosenBefore && sameId(basket?.vendorid, vendorid) && !mayBeLeaving) {
      await this.locations.setLocation(store);
    }
  }

  private isOtherTurnRunning(own?: Turn): boolean {
    return !!this.turns.current && this.turns.current !== own;
  }

  private async giveUpBasket(basket: Basket, failure: unknown, isSameGuest: () => boolean): Promise<void> {
    const wasSubmitted = this.held.isPaid() || this.state.current.pendingSubmit?.basket.id === basket.id;
    this.state.dispatch('SET_BASKET', null);
    if (wasSubmitted) return;
    this.failures.record(failure, isSameGuest);
    // Only a closed basket's reason is meant for the guest.
    const reason = reportsClosedBasket(failure) ? extractErrorMessage(failure) : null;
    await this.loadNotice().then(
      (notice) => notice.tellLoss(basket, reason),
      () => {},
    );
  }
}

const isProduction = () => environment.envName.includes('prod');

function logReadFailure(failure: unknown): void {
  if (!isProduction()) logFailure('error fetching basket information: ', failure);
}
