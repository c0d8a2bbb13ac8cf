import { Component, computed, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { AnimationComponent } from '../../widgets/animation.component';
import { IconComponent } from '../../widgets/icon.component';
import type { ListStatus } from '../../widgets/page/guest-list';
import { OrderCardComponent } from '../cards/order-card.component';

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
    .empty {
      padding: 0;
    }
    .empty > .icon {
      --icon: var(--icon-40);
      margin-block: var(--space-32) var(--space-12);
      color: var(--color-error);
    }
    /* The paper hangs from the tabs */
    .empty__stage {
      margin-bottom: var(--space-32);
      background: var(--color-head);
    }
    /* The animation's ground lies a little above its lower edge */
    app-animation {
      width: 160px;
      height: 128px;
      translate: 0 14px;
    }
  `,
  imports: [AnimationComponent, IconComponent, OrderCardComponent, RouterLink, TranslatePipe],
})
export class CustomListPlaceholderComponent {
  readonly list = input.required<keyof typeof looks>();
  readonly status = input.required<ListStatus>();
  readonly retry = output();

  protected readonly look = computed(() => looks[this.list()]);
}
