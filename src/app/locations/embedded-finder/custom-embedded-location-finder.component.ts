/*
 * Adapts the shared finder of LocationFinderBase to a dialog. Searching and listing come from the
 * base class, and finderProviders gives each instance services of its own that go away with it. A
 * picked place first asks the map for a flight and then takes the base class's usual path, while a
 * chosen restaurant leaves through an output.
 */
import { Component, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MapContainerId } from '../../core/models/enums';
import type { GeocodeResult } from '../../core/models/restaurant/places';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { CustomLocationErrorComponent } from '../../widgets/busy/custom-location-error.component';
import { RetryNoticeComponent } from '../../widgets/busy/retry-notice.component';
import { IconComponent } from '../../widgets/icon.component';
import { LocationFinderBase, finderProviders } from '../finder/location-finder-base';
import { RestaurantSkeletonsComponent } from '../finder/restaurant-skeletons.component';
import { CustomLocationSearchComponent } from '../search/custom-location-search.component';
import { CustomLocationCardComponent } from '../store-card/custom-location-card.component';

/** Lets the guest choose a restaurant inside a dialog. It only reports the choice; the dialog acts on it. */
@Component({
  selector: 'app-custom-embedded-location-finder',
  templateUrl: './custom-embedded-location-finder.component.html',
  styleUrl: './custom-embedded-location-finder.component.css',
  imports: [
    BusyDirective,
    CustomLocationCardComponent,
    CustomLocationErrorComponent,
    CustomLocationSearchComponent,
    IconComponent,
    RestaurantSkeletonsComponent,
    RetryNoticeComponent,
    TranslatePipe,
  ],
  providers: finderProviders,
  host: { '[class.has-map]': 'map.mapExpanded()' },
})
export class CustomEmbeddedLocationFinderComponent extends LocationFinderBase {
  readonly locationSelected = output<Restaurant>();

  /**
   * Set only after the base class's constructor and field initialisers have run, so code there
   * does not see this value yet.
   */
  protected override readonly isInDialog = true;
  /**
   * A template can read only members of its class, so the enum's value needs one to be used there.
   */
  protected readonly mapboxModalContainer = MapContainerId.modal;

  /** Moves the map to the picked place, so that it shows the restaurants listed. */
  override selectedLocationResult(place: GeocodeResult): void {
    // Goes first, so that the request is already made when the base class starts to handle the
    // place.
    this.map.requestFlight();
    super.selectedLocationResult(place);
  }
}
