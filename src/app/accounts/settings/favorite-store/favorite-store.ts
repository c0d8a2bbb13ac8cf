import { Injectable, computed, inject, signal } from '@angular/core';
import { ZenmurLocationService } from '../../../core/clients/location-client';
import { ProfileForm } from '../../../core/models/account/profile-form';
import { PunchhUser } from '../../../core/models/loyalty/loyalty';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import { AppStateActions } from '../../../state/app/app-state-actions';
import { AppStateSelectors } from '../../../state/app/app-state-selectors';
import { PageVisit } from '../../../widgets/page/page-visit';
import { addToFavorites } from '../../complete-profile/add-to-favorites';
import { SavedItems } from '../saved-items/saved-items';
import { SettingsOperations } from '../settings-operations';

/** The store number of the profile's favourite, and how far its lookup has come. */
interface Lookup {
  number?: string;
  store?: Restaurant;
  hasFailed?: boolean;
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

  private readonly lookup = signal<Lookup>({});
  /** The guest's choice while it is being saved. */
  private readonly choice = signal<Restaurant | null>(null);

  readonly punchhFavLocation = computed(() => {
    const { store, hasFailed } = this.lookup();
    return this.choice() ?? (hasFailed ? this.savedItems.favoriteLocations()?.[0] : store);
  });
  readonly isLoading = computed(() => {
    const { number, store, hasFailed } = this.lookup();
    return !!number && !store && !hasFailed;
  });

  beginVisit(): void {
    this.choice.set(null);
    this.visit.follow(this.selectors.punchhUser, (user) => {
      const number = user?.favourite_store_numbers?.split(',').at(-1)?.trim();
      if (number !== this.lookup().number || this.lookup().hasFailed) void this.lookUp(number);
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
        this.lookup.update(({ number }) => ({ number, store }));
        void addToFavorites(this.actions, store);
      }
      return isSaved;
    });
    if (this.choice() === store) this.choice.set(null);
  }

  private async lookUp(number?: string): Promise<void> {
    const begun: Lookup = { number };
    this.lookup.set(begun);
    if (!number) return;
    const store = await this.locationService.locationByRef(number).catch(() => undefined);
    if (this.lookup() === begun) this.lookup.set({ number, store, hasFailed: !store });
  }
}
