import { Injectable, inject } from '@angular/core';
import { provesNothing } from '../../core/http/failures';
import { sameId } from '../../core/models/ids';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { AppStateActions } from '../../state/app/app-state-actions';
import { ChangeNotice } from '../../state/notices/change-notice';
import { dropStartNote, keepStartNote } from '../../state/persistence/start-note';
import { RootStore } from '../../state/root-state';
import { StartOver } from './start-over';

/** Takes the guest's order to the restaurant that a link names. */
@Injectable({ providedIn: 'root' })
export class LinkedOrder {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly notice = inject(ChangeNotice);
  private readonly startOver = inject(StartOver);

  /** Gives the restaurant that has the order afterwards, which the guest may have kept where it was; undefined for a dead link. */
  async follow(slugOrId: string | number): Promise<Restaurant | undefined> {
    const found = await this.actions.getLocation(slugOrId, false);
    return found instanceof Restaurant && found.id ? this.takeOrderTo(found) : undefined;
  }

  async takeOrderTo(restaurant: Restaurant): Promise<Restaurant> {
    // A change that is still under way belongs to the order as it was.
    await this.actions.waitForBasketTurns();
    const { basket: before } = this.state;
    if (before?.hasLines() && !sameId(before.vendorid, restaurant.id)) {
      keepStartNote(before);
      try {
        await this.move(restaurant);
        this.notice.tellMove(before);
      } catch (failure) {
        this.notice.tellChanges(before, this.state.basket);
        throw failure;
      } finally {
        dropStartNote();
      }
    } else await this.actions.getLocation(restaurant.id!);
    return this.state.selectedLocation ?? restaurant;
  }

  private async move(restaurant: Restaurant): Promise<void> {
    try {
      if (restaurant.supportsbaskettransfers) return void (await this.actions.transferBasket(restaurant));
    } catch (failure) {
      if (provesNothing(failure) || !restaurant.supportsonlineordering) throw failure;
    }
    if (await this.startOver.isWantedAt(restaurant)) await this.actions.createBasket(restaurant);
  }

  private get state() {
    return this.store.getValue().appState;
  }
}
