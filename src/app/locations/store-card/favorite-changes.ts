import { Injectable, inject, signal } from '@angular/core';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { environment } from '../../core/settings/environment';
import { AppStateActions } from '../../state/app/app-state-actions';
import { Alerts } from '../../widgets/alerts/alerts';

/**
 * Makes a restaurant the guest's favourite, or no longer. There is one for all cards: a restaurant may stand in
 * several lists and in the drawer above them, and each of its hearts can be pressed.
 */
@Injectable({ providedIn: 'root' })
export class FavoriteChanges {
  private readonly appStateActions = inject(AppStateActions);
  private readonly alerts = inject(Alerts);
  /** The restaurants with a change under way, and whether it awaits the guest's confirmation or the backend. */
  private readonly waiting = signal<ReadonlyMap<Restaurant['id'], 'guest' | 'backend'>>(new Map());

  isSent(store?: Restaurant | null): boolean {
    return !!store && this.waiting().get(store.id) === 'backend';
  }

  /** True when the change was made. A second press while one is under way does nothing. */
  async make(store: Restaurant, isRemoval: boolean): Promise<boolean> {
    if (this.waiting().has(store.id)) return false;
    try {
      this.waitFor(store, 'guest');
      if (!isRemoval && environment.singleFavoriteOnly && !(await this.isConfirmed(store))) return false;
      this.waitFor(store, 'backend');
      if (isRemoval) await this.appStateActions.deleteFavoriteLocation(store);
      else await this.appStateActions.addFavoriteLocation(store);
      return true;
    } catch (failure) {
      this.alerts.tellFailure(failure, 'Error.something_went_wrong');
      return false;
    } finally {
      this.waitFor(store);
    }
  }

  private waitFor({ id }: Restaurant, whom?: 'guest' | 'backend'): void {
    this.waiting.update((waiting) => {
      const others = [...waiting].filter(([other]) => other !== id);
      return new Map(whom ? [...others, [id, whom]] : others);
    });
  }

  private isConfirmed({ name }: Restaurant): Promise<boolean> {
    return this.alerts.confirm({
      title: 'Location.favorite_location',
      description: 'Alert_Action.update_fav_location_single_location',
      button: 'Common.Labels.Confirm',
      closeButton: 'Common.Labels.Cancel',
      values: { location: name },
    });
  }
}
