import { Component, input } from '@angular/core';
import { IconComponent } from '../../widgets/icon.component';

/** The heart of a restaurant: `<button app-favorite-button [favorite]="saved()"></button>`. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the heart is the button element itself
  selector: 'button[app-favorite-button]',
  imports: [IconComponent],
  template: '<svg type="heart-inactive-24"></svg><svg type="heart-active-24"></svg>',
  host: {
    class: 'btn btn--favorite',
    type: 'button',
    '[attr.aria-pressed]': 'favorite()',
    '[attr.aria-label]':
      "favorite() ? 'Favorite location, click to remove from Favorites' : 'Favorite this location'",
  },
})
export class FavoriteButtonComponent {
  readonly favorite = input.required<boolean>();
}
