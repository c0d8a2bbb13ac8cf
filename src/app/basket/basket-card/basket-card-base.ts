/*
 * Gives the cards of basket and order lines their menu look-ups, pictures and changes of quantity.
 * A new quantity goes from `changeQuantity` to `LineChanges`, which does the writing; one of zero
 * or less takes the way through `deleteProduct`, where the guest must confirm. Nothing here alters
 * a line in place: the rows change when the `order` input does. The class is abstract, and its
 * subclasses bring the template.
 */
import { Directive, inject, input, output, signal } from '@angular/core';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { Basket } from '../../core/models/basket/basket';
import { BasketProduct } from '../../core/models/basket/basket-product';
import type { Menu } from '../../core/models/menu/menu';
import { imageAddress } from '../../core/models/menu/menu-images';
import { findProductByProperty, findProductCategoryById } from '../../core/models/menu/menu-search';
import type { Order } from '../../core/models/order/order';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { environment } from '../../core/settings/environment';
import { removeLines } from '../../open-order/availability/remove-lines';
import { AppStateActions } from '../../state/app/app-state-actions';
import { Alerts } from '../../widgets/alerts/alerts';
import type { QuantityChange } from '../../widgets/quantity-selector/quantity-selector-base';
import { LineChanges } from './line-changes';

/** The lines of a basket or a placed order; in the bag also their quantities and their removal. */
@Directive()
export abstract class BasketCardBase {
  readonly order = input<Basket | Order | null>();
  readonly menu = input<Menu | null>();
  /** Gives the edit link its restaurant. */
  readonly location = input<Restaurant | null>();
  readonly quantitySelector = input(false);
  /** Shows the edit link in place of the quantity as text. */
  readonly editable = input(false);
  readonly showImage = input(true);
  /** The guest has confirmed a removal: the row, and the focus in it, are about to go. */
  readonly removing = output<BasketProduct>();

  protected readonly lineChanges = inject(LineChanges);
  private readonly alerts = inject(Alerts);

  /**
   * True while the question about a removal is open. It is shared by all lines of the card, so a
   * second press, on whichever line, is ignored until the first is answered.
   */
  private isAsking = false;

  getMenuProduct({ productId }: BasketProduct) {
    return findProductByProperty('id', productId, this.menu());
  }

  getMenuCategory({ productId }: BasketProduct) {
    return findProductCategoryById('id', productId, this.menu());
  }

  /**
   * A product that has left the menu, or has no picture there, gets the general one.
   */
  getProductImage(line: BasketProduct): string {
    const file = this.getMenuProduct(line)?.imagefilename;
    return imageAddress(this.menu()?.imagepath, file) ?? environment.emptyProductImage;
  }

  /**
   * The wanted quantity travels in a copy. Going from 2 to 3 hands on a new line with 3, while the
   * line from the input keeps its 2 until the order itself changes.
   */
  changeQuantity(line: BasketProduct, { value }: QuantityChange): Promise<void> {
    return value > 0
      ? this.updateProduct(new BasketProduct({ ...line, quantity: value }))
      : this.deleteProduct(line);
  }

  /**
   * Reads the wanted quantity from the line it is given, so the caller must pass a line that
   * already carries the new number.
   */
  updateProduct(line: BasketProduct): Promise<void> {
    return this.lineChanges.setQuantity(line, Number(line.quantity));
  }

  /** Asks first. */
  async deleteProduct(line: BasketProduct): Promise<void> {
    if (this.isAsking) return;
    // Must be set before the wait, or a second press in the meantime would open another question.
    this.isAsking = true;
    const isConfirmed = await this.alerts.confirm({
      title: 'Alert_Action.remove_product.title',
      subTitle: 'Alert_Action.remove_product.subtitle',
      description: 'Alert_Action.remove_product.description',
      button: 'Alert_Action.remove_product.buttonLabel',
      closeButton: 'Alert_Action.remove_product.closeButton',
      picture: this.getProductImage(line),
      values: { productName: line.name },
    });
    this.isAsking = false;
    if (!isConfirmed) return;
    // Goes out before the write begins, so that a listener can still find the row and move the
    // focus away from it.
    this.removing.emit(line);
    // Quantity 0 is how `LineChanges` is told to remove a line.
    await this.lineChanges.setQuantity(line, 0);
  }

  /** One product can stand in two lines. */
  trackByBasketProduct(index: number, line: BasketProduct) {
    // The key is therefore the line's own id, not that of its product; the position serves where a
    // line has none.
    return line.id ?? index;
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly total = input<number | null>();
  readonly showSummary = input(false);
  readonly showTotal = input(true);

  private readonly actions = inject(AppStateActions);
  private readonly translate = inject(TranslateService);
  /**
   * Read once, when the card is created, so the two page flags below don't follow a later
   * navigation. It has to stand above them, since fields are initialized in order.
   */
  private readonly url = inject(Router).url;

  readonly isOrderDetailsPage = this.url.includes('order-details');
  readonly isTargetPage = this.isOrderDetailsPage || this.url.includes('confirmation');
  readonly showFeesDropdown = signal(false);

  /** Removes the lines of a basket whose product has left the menu, and says so. */
  async validateProductsStillExist(): Promise<void> {
    const order = this.order();
    // A placed order is left alone. Without a menu no line could be matched, and the whole bag
    // would look as if it had left the menu.
    if (!(order instanceof Basket) || !this.menu()) return;
    const orphans = order.products?.filter((line) => !this.getMenuProduct(line)) ?? [];
    const names = await removeLines(this.actions, orphans);
    // Speaks up only if `removeLines` reports names, so a bag with nothing to remove stays silent.
    if (names.length) this.showDeleteError(names);
  }

  /**
   * The names follow the translated text, joined by bare commas, as in "Tea,Cake" after the colon.
   */
  showDeleteError(names: string[]): void {
    const text = this.translate.instant('Error.item_unavailable.description');
    void this.alerts.ask({
      title: "Sorry, something's wrong",
      description: `${text}: ${names.join(',')}`,
      button: 'Okay',
    });
  }

  getCateringThreshold(): number {
    return environment.cateringThreshold;
  }

  toggleFeesDropdown(): void {
    this.showFeesDropdown.update((isShown) => !isShown);
  }
}
