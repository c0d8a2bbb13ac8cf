/*
 * Picks the animation and the texts that fill the place of a dashboard list. The parent names the
 * list, which selects an entry of the table below, and passes the list's status, which sets the
 * host's class. Nothing is read from here: a wish to try again goes out to the parent as an event.
 */
import { Component, computed, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { AnimationComponent } from '../../widgets/animation.component';
import { CustomLocationErrorComponent } from '../../widgets/busy/custom-location-error.component';
import type { ListStatus } from '../../widgets/page/guest-list';
import { OrderCardComponent } from '../cards/order-card.component';

/**
 * The type of the `list` input comes from these keys, so a list without an entry here doesn't
 * compile. The texts are translation keys, not words to show.
 */
const looks = {
  recents: {
    animation: 'no-order.json',
    header: 'Common.Empty_State.recent_orders.header',
    message: 'Common.Empty_State.recent_orders.message',
    failure: 'My_Orders.orders_not_loaded',
  },
  favorites: {
    animation: 'no-favorite.json',
    header: 'Common.Empty_State.fav_orders.header',
    message: 'Common.Empty_State.fav_orders.message',
    failure: 'My_Orders.favorites_not_loaded',
  },
};

/** Stands in place of a list that is on its way, could not be read, or is empty. */
@Component({
  selector: 'app-custom-list-placeholder',
  templateUrl: './custom-list-placeholder.component.html',
  styles: `
    :host(.is-bare) {
      display: block;
      margin-inline: calc(-1 * var(--margin));
    }
    /* The animation's ground lies a little above its lower edge */
    app-animation {
      width: 160px;
      height: 128px;
      translate: 0 14px;
    }
  `,
  host: { '[class.is-bare]': "status() !== 'loading'" },
  imports: [AnimationComponent, CustomLocationErrorComponent, OrderCardComponent, RouterLink, TranslatePipe],
})
export class CustomListPlaceholderComponent {
  readonly list = input.required<keyof typeof looks>();
  /**
   * Every status but "loading" makes the host bare, which pulls it out over the page's side
   * margins.
   */
  readonly status = input.required<ListStatus>();
  readonly retry = output();

  protected readonly look = computed(() => looks[this.list()]);
}
