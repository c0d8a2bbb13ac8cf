/*
 * Takes an order, its store and the texts for day and time from the parent, and adds only a phone
 * link of its own. It loads nothing and formats no dates, so the parent decides how the time
 * reads.
 */
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Order } from '../../core/models/order/order';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { phoneLink } from '../../locations/phone-link';
import { IconComponent } from '../../widgets/icon.component';

/** When and where an order is handed over, at the top of its sheet. */
@Component({
  selector: 'app-custom-sheet-facts',
  templateUrl: './custom-sheet-facts.component.html',
  styles: `
    :host {
      display: grid;
      gap: var(--space-16);
      padding-bottom: var(--space-16);
      box-shadow: inset 0 -1px 0 var(--color-edge);
    }
    .figures b {
      font: var(--text-label);
    }
    .figures + .soft {
      margin-top: var(--space-8);
    }
    .figures > :last-child {
      flex: none;
    }
    .place {
      display: flex;
      gap: var(--space-12);
    }
    h3 {
      font-weight: 700;
    }
    .place > .icon {
      width: var(--icon-16);
      height: 1lh;
    }
  `,
  imports: [IconComponent, TranslatePipe],
})
export class CustomSheetFactsComponent {
  readonly order = input.required<Order>();
  /**
   * Optional, unlike the others, so the sheet can show the order before its restaurant is known.
   */
  readonly store = input<Restaurant>();
  /**
   * Finished text, not a date. As a required input it must be bound, and reading it before that
   * throws.
   */
  readonly day = input.required<string>();
  readonly time = input.required<string>();

  /**
   * The missing store is passed over here, so `phoneLink` gets undefined until the restaurant
   * arrives.
   */
  protected readonly phone = computed(() => phoneLink(this.store()?.telephone));
}
