import { Directive, input } from '@angular/core';

/** Makes a button the heart of a restaurant. It holds both hearts, and shows the one that applies. */
@Directive({
  selector: 'button[appFavorite]',
  host: {
    class: 'btn btn--favorite',
    type: 'button',
    '[class.active]': 'appFavorite()',
    '[style.visibility]': "appFavorite() === undefined ? 'hidden' : null",
    '[attr.aria-current]': 'appFavorite() || null',
    '[attr.aria-busy]': 'isChanging() || null',
    '[attr.aria-label]':
      "appFavorite() ? 'Favorite location, click to remove from Favorites' : 'Favorite this location'",
  },
})
export class FavoriteDirective {
  /** Without an answer there is no heart: an empty one would say that the restaurant is no favourite. */
  readonly appFavorite = input.required<boolean | undefined>();
  /** Waits for the backend's answer. */
  readonly isChanging = input(false);
}
