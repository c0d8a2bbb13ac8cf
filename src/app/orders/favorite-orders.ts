import { Injectable, inject, signal } from '@angular/core';
import { extractErrorMessage } from '../core/http/failures';
import { sameId } from '../core/models/ids';
import type { FavoriteOrder } from '../core/models/order/favorite-order';
import type { Order } from '../core/models/order/order';
import { environment } from '../core/settings/environment';
import { AppStateActions } from '../state/app/app-state-actions';
import { RootStore } from '../state/root-state';
import { type AlertTexts, Alerts } from '../widgets/alerts/alerts';
import { GuestOrders } from '../widgets/page/guest-orders';
import { findEqualFavorite } from './favorite-match';
import { RunningWork } from './running-work';

const nameQuestion: AlertTexts = {
  title: 'Alert_Action.open_fav_alert.title',
  description: 'Alert_Action.open_fav_alert.description',
  button: 'Alert_Action.open_fav_alert.buttonLabel',
  hasFormField: true,
};

const removalQuestion: AlertTexts = {
  title: 'Alert_Action.delete_fav_alert.title',
  description: 'Alert_Action.delete_fav_alert.description',
  button: 'Common.Labels.Remove',
  closeButton: 'Common.Labels.changed_my_mind',
};

/** The guest's favourite orders. They are told apart by their ids, since names can repeat. */
@Injectable({ providedIn: 'root' })
export class FavoriteOrders {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly alerts = inject(Alerts);
  readonly list = inject(GuestOrders).favorites;
  private readonly saves = new RunningWork<string | undefined>();
  private readonly removals = new RunningWork<true | undefined>();

  /** The favourite that each order was saved as. It leaves unavailable lines out, so it may not equal its order. */
  private readonly savedIds = signal<Record<string, FavoriteOrder['id'] | undefined>>({});

  /** The favourite that fills this order's heart. Reads signals, so a `computed` around it follows the favourites. */
  favoriteOf(order: Order): FavoriteOrder | undefined {
    return this.savedAs(order) ?? this.findEqual(order, this.list.entries());
  }

  /** Undefined until the favourites have been read. */
  isFavorite(order: Order): boolean | undefined {
    return !!this.favoriteOf(order) || (this.list.isKnown() ? false : undefined);
  }

  /** The favourite that this very order was saved as since the app started, while the guest still has it. Reads signals. */
  savedAs(order: Order): FavoriteOrder | undefined {
    const savedId = this.savedIds()[String(order.id)];
    return this.list.entries().find(({ id }) => sameId(id, savedId));
  }

  /** What a press on an order's heart does. Never fails: the guest has been told, and the heart stays as it was. */
  async toggleFavorite(order: Order): Promise<void> {
    const favorite = this.favoriteOf(order);
    await (favorite ? this.deleteFavoriteOrder(favorite) : this.favoriteThisOrder(order)).catch(() => {});
  }

  /** Asks for a name and saves the order under it. Gives the name, or nothing when the guest declines. */
  favoriteThisOrder(order: Order): Promise<string | undefined> {
    return this.saves.join(order.id, async () =>
      (await this.alerts.confirm(nameQuestion)) ? this.addToFavorite(order) : undefined,
    );
  }

  /** Saves the order under the name that the guest has just typed into the alert. */
  async addToFavorite(order: Order): Promise<string> {
    const name = this.state.favoriteName ?? '';
    try {
      await this.save(order, name);
      return name;
    } catch (failure) {
      const description = extractErrorMessage(failure);
      if (description)
        void this.alerts.ask({ title: 'Error.error_setting_fav', description, button: 'Common.Labels.Ok' });
      throw failure;
    }
  }

  /** `addToFavorite` with a given name, and with no other alert than that of the state. */
  async save(order: Order, name: string): Promise<void> {
    const { added } = await this.actions.addFavoriteOrder(order, name);
    this.savedIds.update((ids) => ({ ...ids, [String(order.id)]: added?.id }));
  }

  /** Asks first. True once it is gone, nothing when the guest declines; a failure is shown and then thrown. */
  deleteFavoriteOrder(favorite: FavoriteOrder, question = removalQuestion): Promise<true | undefined> {
    return this.removals.join(favorite.id, async () => {
      if (!(await this.alerts.confirm(question))) return undefined;
      await this.actions.deleteFavoriteOrder(favorite).catch((failure) => {
        this.alerts.tellFailure(failure, 'Order.favorite_not_removed');
        throw failure;
      });
      return true;
    });
  }

  private findEqual(order: Order, favorites?: FavoriteOrder[] | null): FavoriteOrder | undefined {
    return environment.searchForAssociatedFavorite ? findEqualFavorite(order, favorites ?? []) : undefined;
  }

  private get state() {
    return this.store.getValue().appState;
  }

  // The platform's interface: nothing in this app uses what follows.

  /** The name of the favourite that equals the order. */
  async findAssociatedFav(order: Order, favorites?: FavoriteOrder[] | null): Promise<string | undefined> {
    return this.findEqual(order, favorites ?? this.state.favoriteOrders)?.name ?? undefined;
  }
}
