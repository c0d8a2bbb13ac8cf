import { Component, computed, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { HoursRingComponent } from '../../open-order/hours-ring.component';
import { IconComponent } from '../../widgets/icon.component';
import { FavoriteDirective } from './favorite.directive';
import { LocationCardBase } from './location-card-base';

/** The order of the handoff modes in the picker layout, which differs from the page's. */
const pickerModes = ['pickup', 'delivery', 'drivethru', 'curbside'];

let count = 0;

/** One restaurant in a list: on the finder's page, in a dialog's finder ("finder-select"), or anywhere else. */
@Component({
  selector: 'app-custom-location-card',
  templateUrl: './custom-location-card.component.html',
  imports: [FavoriteDirective, HoursRingComponent, IconComponent, TranslatePipe],
  host: {
    class: 'restaurant',
    '[class]': 'customCss()',
    '[class.restaurant--closed]': 'facts()?.isOpen === false',
  },
})
export class CustomLocationCardComponent extends LocationCardBase {
  readonly locationSelected = output<Restaurant>();

  /** A restaurant may stand in several lists of a page. */
  protected readonly nameId = `restaurant-name-${count++}`;

  protected readonly isOnPage = computed(() => this.layout() === 'locationPageLayout');
  protected readonly isPicker = computed(() => this.layout() === 'finder-select');

  protected readonly modes = computed(() => {
    const { modes } = this.facts()!;
    return this.isPicker() ? pickerModes.flatMap((id) => modes.filter((mode) => mode.id === id)) : modes;
  });
}
