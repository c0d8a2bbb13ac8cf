/*
 * Gives the handoff template a phone link and a translated distance text for a placed order. Both
 * are computed from the `location` input, so they follow when the parent passes another
 * restaurant. The distance also draws on the selected location in the app state, as a second
 * source when the given restaurant has no distance.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { sameId } from '../../core/models/ids';
import type { Order } from '../../core/models/order/order';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { formatMiles } from '../../locations/distance';
import { phoneLink } from '../../locations/phone-link';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { ChipComponent } from '../../widgets/chip.component';
import { IconComponent } from '../../widgets/icon.component';
import { AddressLinkComponent } from '../parts/address-link.component';

/**
 * From here on the exact figure is dropped: 99 miles are formatted, while 100 and 250 both give
 * the text for beyond 100.
 */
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
  /**
   * Undefined until the selector emits, so readers need the optional chaining.
   */
  private readonly selected = toSignal(inject(AppStateSelectors).selectedLocation);

  protected readonly phone = computed(() => phoneLink(this.location().telephone));

  /** A restaurant that was read by its id comes with a distance of 0; the selected one has the finder's. */
  protected readonly distance = computed(() => {
    const { id, distance } = this.location();
    const selected = this.selected();
    // The ids must match, or the guest would see the distance to another restaurant that happens
    // to be selected.
    const miles = distance || (sameId(selected?.id, id) ? selected?.distance : null);
    // A 0 from either source counts as unknown, not as being there.
    if (!miles) return undefined;
    return miles < farMiles
      ? this.translate.instant('Confirmation.miles', { miles: formatMiles(miles) })
      : this.translate.instant('Confirmation.beyond_miles', { miles: farMiles });
  });
}
