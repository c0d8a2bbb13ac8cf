import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import type { Order } from '../../core/models/order/order';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { phoneLink } from '../../locations/phone-link';
import { ChipComponent } from '../../widgets/chip.component';
import { IconComponent } from '../../widgets/icon.component';
import { AddressLinkComponent } from '../parts/address-link.component';

const farMiles = 100;

/** Where a placed order comes from and, when it is delivered, where it goes. */
@Component({
  selector: 'app-custom-handoff-facts',
  templateUrl: './custom-handoff-facts.component.html',
  imports: [AddressLinkComponent, ChipComponent, IconComponent, TranslatePipe],
  styles: `
    h3,
    .tags {
      margin-top: var(--space-12);
    }
    section + section h3 {
      margin-top: var(--space-24);
    }
    .notice {
      margin-top: var(--space-4);
      overflow-wrap: anywhere;
    }
  `,
})
export class CustomHandoffFactsComponent {
  readonly order = input.required<Order>();
  readonly location = input.required<Restaurant>();

  private readonly translate = inject(TranslateService);

  protected readonly phone = computed(() => phoneLink(this.location().telephone));

  /** A restaurant that no search has found comes with a distance of 0. */
  protected readonly distance = computed(() => {
    const miles = this.location().distance;
    if (!miles) return undefined;
    return miles < farMiles
      ? this.translate.instant('Confirmation.miles', { miles })
      : this.translate.instant('Confirmation.beyond_miles', { miles: farMiles });
  });
}
