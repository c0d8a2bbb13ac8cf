import { Component, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MapContainerId } from '../../core/models/enums';
import type { Restaurant } from '../../core/models/restaurant';
import { IconComponent } from '../../widgets/icon.component';
import { LocationFinderBase } from '../finder/location-finder-base';
import { RestaurantSkeletonsComponent } from '../finder/restaurant-skeletons.component';
import { CustomLocationSearchComponent } from '../search/custom-location-search.component';
import { CustomLocationCardComponent } from '../store-card/custom-location-card.component';

/** Lets the guest choose a restaurant inside a dialog, whose business the choice is. */
@Component({
  selector: 'app-custom-embedded-location-finder',
  templateUrl: './custom-embedded-location-finder.component.html',
  styleUrl: './custom-embedded-location-finder.component.css',
  imports: [
    CustomLocationCardComponent,
    CustomLocationSearchComponent,
    IconComponent,
    RestaurantSkeletonsComponent,
    TranslatePipe,
  ],
  host: { '[class.has-map]': 'mapExpanded()' },
})
export class CustomEmbeddedLocationFinderComponent extends LocationFinderBase {
  readonly locationSelected = output<Restaurant>();

  protected override readonly isInDialog = true;
  protected readonly mapboxModalContainer = MapContainerId.modal;

  /** The address of the page below is not about this finder. */
  protected override readRoute(): void {}
}
