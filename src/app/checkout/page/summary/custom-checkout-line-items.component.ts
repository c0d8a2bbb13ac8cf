/*
 * Feeds the basket's costs to the shared cost table and opens a popover when a row's note is asked
 * for. The rows follow the basket input, and the event that the table emits brings both the click
 * and the note's text to presentPopover.
 */
import { Component, computed, inject, input } from '@angular/core';
import { PopoverController } from '@ionic/angular/popover-controller';
import { TranslateService } from '@ngx-translate/core';
import type { Basket } from '../../../core/models/basket/basket';
import { CostRowsComponent } from '../../../widgets/cost-rows.component';
import { checkoutCostRows } from './cost-rows';
import { CustomTooltipComponent } from './custom-tooltip.component';

/** The sums of the basket at the checkout. A fee explains itself in a popover. */
@Component({
  selector: 'app-checkout-page-line-item',
  template: '<app-cost-rows [rows]="rows()" (noteRequested)="presentPopover($event.event, $event.note)" />',
  providers: [PopoverController],
  imports: [CostRowsComponent],
})
export class CheckoutPageLineItemComponent {
  readonly basket = input<Basket>();

  private readonly translate = inject(TranslateService);
  private readonly popovers = inject(PopoverController);

  /**
   * The input is optional, so there are no rows until a basket is set.
   */
  protected readonly rows = computed(() => {
    const basket = this.basket();
    return basket ? checkoutCostRows(basket, (key) => this.translate.instant(key)) : [];
  });

  protected async presentPopover(event: Event, message: string): Promise<void> {
    // Ionic places the popover by the event's target. The message is both the body and the
    // accessible name of the dialog.
    const popover = await this.popovers.create({
      component: CustomTooltipComponent,
      componentProps: { message },
      event,
      arrow: true,
      side: 'right',
      // Ionic draws the arrow at the middle of the popover, wherever the button is.
      alignment: 'center',
      showBackdrop: false,
      mode: 'ios',
      cssClass: 'checkout-line-item-tooltip',
      htmlAttributes: { role: 'dialog', 'aria-label': message },
    });
    await popover.present();
    // Resolves only once the popover has closed, so this method stays pending while it is open.
    const { role } = await popover.onDidDismiss();
    console.log('onDidDismiss resolved with role', role);
  }
}
