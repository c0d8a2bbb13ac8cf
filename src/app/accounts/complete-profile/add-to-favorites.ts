import { loggable } from '../../core/http/without-tokens';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import type { AppStateActions } from '../../state/app/app-state-actions';

/** Gives the loyalty profile's favourite its heart in the finder too. A failure is only logged: the profile is saved. */
export async function addToFavorites(actions: AppStateActions, store: Restaurant): Promise<void> {
  try {
    await actions.addFavoriteLocation(store);
  } catch (failure) {
    console.error('err adding loc to olo faves', loggable(failure));
  }
}
