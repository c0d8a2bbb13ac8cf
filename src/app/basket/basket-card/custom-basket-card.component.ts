/*
 * Turns an order's products into card rows, each pairing a line with its menu product, image,
 * option text and edit link. Order, menu and location come from the base class, and a tap on a
 * stepper goes back through its `changeQuantity`.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { BasketProduct } from '../../core/models/basket/basket-product';
import { listedLines } from '../../core/models/basket/listed-lines';
import { menuRoute } from '../../core/ordering/menu-route';
import { FoodComponent } from '../../widgets/food.component';
import { CustomQuantitySelectorComponent } from '../../widgets/quantity-selector/custom-quantity-selector.component';
import type { QuantityChange } from '../../widgets/quantity-selector/quantity-selector-base';
import { BasketCardBase } from './basket-card-base';
import { displaySuboptions } from './line-texts';

@Component({
  selector: 'app-custom-basket-card',
  templateUrl: './custom-basket-card.component.html',
  styleUrl: './custom-basket-card.component.css',
  imports: [CurrencyPipe, CustomQuantitySelectorComponent, FoodComponent, RouterLink, TranslatePipe],
})
export class CustomBasketCardComponent extends BasketCardBase {
  /** The compact look of summaries: name and options beside cost and quantity. */
  readonly condensed = input(false);

  /**
   * `toRow` runs inside this computed, so signals it reads are dependencies too, and it must not
   * write any.
   */
  protected readonly rows = computed(() =>
    listedLines(this.order()?.products, this.menu()).map((line) => this.toRow(line)),
  );

  /** A step to 0 is only a question, so the stepper keeps its value whatever the answer. */
  protected onStep(line: BasketProduct, change: QuantityChange, stepper: CustomQuantitySelectorComponent) {
    // A line at 1 that is stepped down arrives with 0: the stepper is reset first, then 0 is still
    // passed on. From 2 to 1 there is no reset.
    if (change.value <= 0) stepper.reset();
    void this.changeQuantity(line, change);
  }

  private toRow(line: BasketProduct) {
    // Without a menu product the row gets no edit link; a missing category alone doesn't prevent
    // one.
    const product = this.getMenuProduct(line);
    const category = this.getMenuCategory(line);
    return {
      line,
      product,
      image: this.getProductImage(line),
      options: displaySuboptions(line.displayChoices),
      editLink: product && menuRoute(this.location(), category?.slug, product.slug, String(line.id)),
    };
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly isFavoritePage = input(false);
}
