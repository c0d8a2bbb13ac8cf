/*
 * Lists the products of one category with a stepper each and keeps their quantities in the basket.
 * The basket input is the only source of the quantities shown; a step is turned into a delete, an
 * update or an add, and the result comes back through that input. A failed write resets the
 * stepper and is shown to the guest.
 */
import { Component, inject, input } from '@angular/core';
import type { Basket } from '../../core/models/basket/basket';
import { BasketProduct } from '../../core/models/basket/basket-product';
import { sameId } from '../../core/models/ids';
import type { Category } from '../../core/models/menu/category';
import type { CategoryProduct } from '../../core/models/menu/category-product';
import { AppStateActions } from '../../state/app/app-state-actions';
import { IconComponent } from '../../widgets/icon.component';
import { CustomQuantitySelectorComponent } from '../../widgets/quantity-selector/custom-quantity-selector.component';
import type { QuantityChange } from '../../widgets/quantity-selector/quantity-selector-base';
import { BagService } from '../bag.service';

/** One stepper for each kind of utensil. */
@Component({
  selector: 'app-utensils',
  template: `
    @for (product of utensilsCategory().products; track product.id) {
      <div class="form__row">
        <svg type="order"></svg>
        <h3 class="order-line__name">{{ product.name }}</h3>
        <app-custom-quantity-selector
          #stepper
          [value]="getQuantityInBasket(product)"
          [min]="product.minimumquantity"
          [max]="product.maximumquantity"
          [smallSelector]="true"
          (valueChanged)="onStep(product, $event, stepper)"
        />
      </div>
    }
  `,
  styles: 'h3 { flex: 1 }',
  imports: [CustomQuantitySelectorComponent, IconComponent],
  host: { class: 'form' },
})
export class UtensilsComponent {
  readonly utensilsCategory = input.required<Category>();
  readonly basket = input.required<Basket>();

  private readonly actions = inject(AppStateActions);
  private readonly bagService = inject(BagService);

  /**
   * A product without a line in the basket counts as 0.
   */
  getQuantityInBasket(product: CategoryProduct): number {
    return this.findLine(product)?.quantity ?? 0;
  }

  /**
   * The line decides the case: with one, 0 deletes it and another number updates it; without one,
   * 1 adds the product. A line of 3 stepped to 4 is sent as a copy with quantity 4, so the
   * basket's own object stays untouched.
   */
  async changeQuantity(product: CategoryProduct, { value: quantity }: QuantityChange): Promise<void> {
    const line = this.findLine(product);
    if (line && quantity === 0) await this.actions.deleteFromBasket(line);
    else if (line) await this.actions.updateInBasket([new BasketProduct({ ...line, quantity })]);
    else if (quantity === 1)
      await this.actions.addToBasket([
        new BasketProduct({ id: product.id, productid: product.id, quantity }),
      ]);
  }

  protected onStep(
    product: CategoryProduct,
    change: QuantityChange,
    stepper: CustomQuantitySelectorComponent,
  ) {
    // As `changeQuantity` is async, an error thrown anywhere in it ends up in this catch.
    this.changeQuantity(product, change).catch((failure) => {
      // After a failure the bound quantity is what it was, so the binding alone would not move the
      // stepper back.
      stepper.reset();
      this.bagService.showFailure(failure);
    });
  }

  /**
   * Compares the product's id, not the line's own, and returns the first match if several lines
   * hold the product.
   */
  private findLine({ id }: CategoryProduct) {
    return this.basket().products?.find(({ productId }) => sameId(productId, id));
  }
}
