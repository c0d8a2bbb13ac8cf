/*
 * Turns the favourite store number of the loyalty profile into a restaurant to show, and saves a
 * new choice. After beginVisit, each new number from the profile starts a lookup. What is shown is
 * the choice being saved, else the store found, else a substitute from the saved favourites.
 */
import { Injectable, computed, inject, signal } from '@angular/core';
import { ZenmurLocationService } from '../../../core/clients/location-client';
import { provesNothing } from '../../../core/http/failures';
import { ProfileForm } from '../../../core/models/account/profile-form';
import { PunchhUser } from '../../../core/models/loyalty/loyalty';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import { AppStateActions } from '../../../state/app/app-state-actions';
import { AppStateSelectors } from '../../../state/app/app-state-selectors';
import { PageVisit } from '../../../widgets/page/page-visit';
import { addToFavorites } from '../../complete-profile/add-to-favorites';
import { SavedItems } from '../saved-items/saved-items';
import { SettingsOperations } from '../settings-operations';

/** The store number of the profile's favourite, and how far its lookup has come. Nobody may know the number. */
interface Lookup {
  number?: string;
  store?: Restaurant;
  /**
   * A lookup is also 'known' when it ends without a store, or when there was no number to look up.
   */
  status: 'loading' | 'failed' | 'known';
}

/** The favourite restaurant of the loyalty profile. */
@Injectable()
export class FavoriteStore {
  private readonly visit = inject(PageVisit);
  private readonly actions = inject(AppStateActions);
  private readonly selectors = inject(AppStateSelectors);
  private readonly locationService = inject(ZenmurLocationService);
  private readonly operations = inject(SettingsOperations);
  private readonly savedItems = inject(SavedItems);

  private readonly lookup = signal<Lookup>({ status: 'known' });
  /** The guest's choice while it is being saved. */
  private readonly choice = signal<Restaurant | null>(null);

  /** The first of the ordering backend's favourites stands in for a store that nobody knows. */
  private readonly substitutes = computed(() => {
    const { number, store, status } = this.lookup();
    return number && !store && status === 'known' ? this.savedItems.favoriteLocations : null;
  });
  readonly punchhFavLocation = computed(
    () => this.choice() ?? this.lookup().store ?? this.substitutes()?.entries()[0],
  );
  readonly status = computed(() => this.substitutes()?.status() ?? this.lookup().status);

  readonly readAgain = async (): Promise<void> => {
    // While a substitute is in use, the saved favourites are loaded again; otherwise the lookup is
    // repeated with the same number.
    await (this.substitutes()?.load() ?? this.lookUp(this.lookup().number));
  };

  beginVisit(): void {
    this.choice.set(null);
    this.visit.follow(this.selectors.punchhUser, (user) => {
      // The last entry counts: "12, 34" gives "34". An empty list gives an empty string, which
      // lookUp treats as no number.
      const number = user?.favourite_store_numbers?.split(',').at(-1)?.trim();
      // A profile that arrives with the same number causes no second request, unless the last
      // lookup failed.
      if (number !== this.lookup().number || this.lookup().status === 'failed') void this.lookUp(number);
    });
  }

  /** Shows the restaurant at once, and the saved one again if the save fails. */
  async save(store: Restaurant): Promise<void> {
    const { extref } = store;
    if (!extref) return;
    this.choice.set(store);
    const update = new ProfileForm(new PunchhUser({ favourite_location_ids: extref }));
    await this.operations.saveInTurn(async () => {
      const isSaved = await this.operations.favorite.run(() => this.actions.updateUser(update));
      if (isSaved) {
        // The former number stays on purpose: a profile that still carries it won't trigger a
        // lookup that replaces the new store, while one with the new number will.
        this.lookup.update(({ number }) => ({ number, store, status: 'known' }));
        void addToFavorites(this.actions, store);
      }
      return isSaved;
    });
    // A later save may have put its own choice here meanwhile, and that one must stay visible
    // until its own turn ends.
    if (this.choice() === store) this.choice.set(null);
  }

  private async lookUp(number?: string): Promise<void> {
    const begun: Lookup = { number, status: number ? 'loading' : 'known' };
    this.lookup.set(begun);
    if (!number) return;
    const found = await this.locationService.locationByRef(number).then(
      (store): Lookup => ({ number, store, status: 'known' }),
      (failure): Lookup => ({ number, status: provesNothing(failure) ? 'failed' : 'known' }),
    );
    // Compared by identity: a newer lookup or a finished save has replaced the object, and this
    // late answer must not overwrite it.
    if (this.lookup() === begun) this.lookup.set(found);
  }
}
