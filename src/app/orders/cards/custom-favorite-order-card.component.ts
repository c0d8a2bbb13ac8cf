import { Component, computed } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../../widgets/icon.component';
import { AddressLinkComponent } from '../parts/address-link.component';
import { OrderHeartComponent } from '../parts/order-heart.component';
import { withoutUtensils } from './card-lines';
import { FavoriteOrderCardBase } from './favorite-order-card-base';
import { OrderCardComponent } from './order-card.component';

@Component({
  selector: 'app-custom-favorite-order-card',
  templateUrl: './custom-favorite-order-card.component.html',
  imports: [AddressLinkComponent, IconComponent, OrderCardComponent, OrderHeartComponent, TranslatePipe],
})
export class CustomFavoriteOrderCardComponent extends FavoriteOrderCardBase {
  protected readonly lines = computed(() => withoutUtensils(this.favoriteOrder().products));
}
