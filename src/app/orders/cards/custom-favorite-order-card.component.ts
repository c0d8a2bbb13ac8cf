/*
 * Lists the products of a favourite against the menu of the restaurant on the card, while
 * reordering and deleting come from the base class.
 */
import { Component, computed } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { listedLines } from '../../core/models/basket/listed-lines';
import { IconComponent } from '../../widgets/icon.component';
import { AddressLinkComponent } from '../parts/address-link.component';
import { OrderHeartComponent } from '../parts/order-heart.component';
import { FavoriteOrderCardBase } from './favorite-order-card-base';
import { OrderCardComponent } from './order-card.component';

@Component({
  selector: 'app-custom-favorite-order-card',
  templateUrl: './custom-favorite-order-card.component.html',
  imports: [AddressLinkComponent, IconComponent, OrderCardComponent, OrderHeartComponent, TranslatePipe],
})
export class CustomFavoriteOrderCardComponent extends FavoriteOrderCardBase {
  /**
   * Worked out again when the favourite or the restaurant changes. Without a restaurant,
   * listedLines gets an undefined menu.
   */
  protected readonly lines = computed(() =>
    listedLines(this.favoriteOrder().products, this.storeInfo()?.menu),
  );
}
