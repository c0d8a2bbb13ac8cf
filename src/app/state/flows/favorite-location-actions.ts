/*
 * Loads the guest's favourite restaurants and changes them through the ordering service. Each
 * change is followed by a forced reload, so the stored list comes from the service and is not
 * patched here. A favourite kept in a SessionM profile is put ahead of the others.
 */
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { environment } from '../../core/settings/environment';
import { LoyaltyActions } from './loyalty-actions';

/** The restaurants that the guest likes best. */
export abstract class FavoriteLocationActions extends LoyaltyActions {
  async getUserFavoriteLocations(force = false): Promise<void> {
    await this.readForGuest('USER_FAVORITE_LOCATIONS', async () => {
      const favorites = await this.oloOrderingService.favoriteLocations(this.guest, force);
      const external = await this.externalFavorite();
      return external ? [external, ...favorites] : favorites;
    });
  }

  addFavoriteLocation(store: Restaurant): Promise<void> {
    return this.recorded(async () => {
      await this.oloOrderingService.addFavoriteLocation(this.guest, store);
      await this.getUserFavoriteLocations(true);
    });
  }

  deleteFavoriteLocation(store: Restaurant): Promise<void> {
    return this.recorded(async () => {
      await this.oloOrderingService.deleteFavoriteLocation(this.guest, store);
      await this.getUserFavoriteLocations(true);
    });
  }

  /** The favourite that the guest named to a loyalty service with its own profile. */
  private async externalFavorite(): Promise<Restaurant | undefined> {
    // Without `sessionm` nothing is looked up. With SessionM as sign-in provider only, the profile
    // in the state decides. With SessionM as loyalty provider, a freshly read profile comes first
    // and the one in the state is the fallback.
    const { sessionm, ssoProvider, loyaltyProvider } = environment;
    if (!sessionm) return undefined;
    const known = ssoProvider === 'SESSIONM' && (await this.favoriteIn(this.appState.sessionmUser));
    if (loyaltyProvider !== 'SESSIONM') return known || undefined;
    // The lookup is chained to the profile request, so the `catch` below covers both, and a
    // failure of either still leaves `known`.
    const profile = this.getSessionMUser().then((user) => this.favoriteIn(user));
    return (await profile.catch(() => undefined)) ?? (known || undefined);
  }

  private async favoriteIn(profile: any): Promise<Restaurant | undefined> {
    // A profile that is missing or names no favourite ends in `undefined` without a location
    // request.
    const reference = profile?.user_profile?.favorite_location_1;
    const store = reference && (await this.zenmurLocationService.locationByRef(reference));
    if (store) store.externalFavorite = true;
    return store || undefined;
  }
}
