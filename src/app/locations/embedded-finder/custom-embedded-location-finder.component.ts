import { Component, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MapContainerId } from '../../core/models/enums';
import type { GeocodeResult } from '../../core/models/restaurant/places';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { BusyDirective } from '../../widgets/busy/busy.directive';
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
    BusyDirective,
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

  /** The map goes where the guest searches, or it would show none of what is listed. */
  override selectedLocationResult(place: GeocodeResult): void {
    this.locationStateActions.requestFlyToLocation(true);
    super.selectedLocationResult(place);
  }

  /** The address of the page below is not about this finder. */
  protected override readRoute(): void {}
}
