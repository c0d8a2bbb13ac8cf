/*
 * Turns the basket and the chosen store, both handed in by the parent, into the texts of the strip
 * and the route for changing the location. Both results are computed signals, so a newly set
 * basket or store updates them.
 */
import { Component, computed, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { Basket } from '../../core/models/basket/basket';
import type { Category } from '../../core/models/menu/category';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { IconComponent } from '../../widgets/icon.component';
import { describeHandoff } from './describe-handoff';

/** Says how and where the order is handed over, and leads back to the finder or the main menu. */
@Component({
  selector: 'app-custom-order-info',
  templateUrl: './custom-order-info.component.html',
  styleUrl: './custom-order-info.component.css',
  imports: [IconComponent, RouterLink, TranslatePipe],
})
export class CustomOrderInfoComponent {
  readonly basket = input.required<Basket>();
  readonly selectedLocation = input.required<Restaurant>();
  readonly selectedCategory = input<Category>();
  readonly goToMainMenuEvent = output();

  /**
   * Undefined when describeHandoff has no label for the basket's mode, as for "dinein", so the
   * template has to allow for that.
   */
  protected readonly handoff = computed(() => describeHandoff(this.basket(), this.selectedLocation()));
  protected readonly changeLocationRoute = computed(() =>
    this.basket().isDelivery() ? '/order/actions/delivery' : '/order',
  );
}
