/*
 * Turns an order into labelled amounts for the shared cost table. The rows are computed from the
 * inputs, so a new order or a changed `skipZero` rebuilds them. Nothing is added up here: the
 * total is the order's own.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { Order } from '../../core/models/order/order';
import { type CostRow, CostRowsComponent } from '../../widgets/cost-rows.component';

/** The sums of a placed order, down to its total. */
@Component({
  selector: 'app-order-costs',
  imports: [CostRowsComponent],
  template: '<app-cost-rows [rows]="rows()" />',
  styles: ':host { display: block }',
})
export class OrderCostsComponent {
  readonly order = input.required<Order>();
  /** Leaves out every row of $0.00. A tip or a delivery fee of nothing never shows. */
  readonly skipZero = input(false);

  private readonly translate = inject(TranslateService);

  /**
   * With `skipZero`, this also drops a total of 0.
   */
  protected readonly rows = computed(() =>
    this.rowsOf(this.order()).filter(({ amount }) => amount || !this.skipZero()),
  );

  private rowsOf(order: Order): CostRow[] {
    const { subtotal, discounts, salestax, fees, customerhandoffcharge, tip, total } = order;
    // Null or undefined gives no row, while 0 gives one: a tax of 0 shows as $0.00 unless zeros
    // are skipped.
    const row = (key: string, amount: number | null): CostRow[] =>
      amount == null ? [] : [{ label: this.translate.instant(key), amount: Number(amount) }];
    // Turns 0 into null first, so a tip of 0 yields no row whatever `skipZero` says.
    const charged = (key: string, amount: number | null) => row(key, Number(amount) || null);
    return [
      ...row('Common.Labels.Subtotal', subtotal),
      ...(discounts ?? []).map(({ description, amount }) => ({
        label: description ?? '',
        sign: '-',
        amount,
      })),
      ...row('Common.Labels.Tax', salestax),
      ...(fees ?? []).map(({ description, amount }) => ({ label: description ?? '', amount })),
      ...charged('Common.Labels.delivery_fee', order.isDelivery() ? customerhandoffcharge : null),
      ...charged('Common.Labels.Tip', tip),
      { label: this.translate.instant('Common.Labels.order_total'), amount: total ?? 0, isTotal: true },
    ];
  }
}
