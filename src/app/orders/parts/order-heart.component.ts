import { Component, input } from '@angular/core';
import { IconComponent } from '../../widgets/icon.component';

/** Makes a button the heart of an order: `<button [orderHeart]="isFavorite()" (click)="…"></button>`. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the heart is the button element itself
  selector: 'button[orderHeart]',
  imports: [IconComponent],
  template: '<svg type="heart-inactive-24"></svg><svg type="heart-active-24"></svg>',
  host: {
    class: 'btn btn--favorite',
    type: 'button',
    '[class.active]': 'orderHeart()',
    '[style.visibility]': "orderHeart() === undefined ? 'hidden' : null",
    '[attr.aria-current]': 'orderHeart() || null',
    '[attr.aria-label]': 'orderHeart() ? removeLabel() : saveLabel()',
  },
})
export class OrderHeartComponent {
  /** Whether it is filled. It doesn't show while nobody knows. */
  readonly orderHeart = input.required<boolean | undefined>();
  readonly saveLabel = input('Click to favorite this order');
  readonly removeLabel = input('Click to unfavorite this order');
}
