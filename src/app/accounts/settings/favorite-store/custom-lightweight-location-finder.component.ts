import { Component, inject } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslatePipe } from '@ngx-translate/core';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import { CustomEmbeddedLocationFinderComponent } from '../../../locations/embedded-finder/custom-embedded-location-finder.component';
import { IconComponent } from '../../../widgets/icon.component';

/** The dialog in which the guest picks a favourite restaurant. It closes with the restaurant, or with false. */
@Component({
  selector: 'app-custom-lightweight-location-finder',
  template: `
    <section class="sheet" role="dialog" aria-modal="true" aria-label="Add Favorite Location">
      <div class="head">
        <button
          class="btn btn--close32 sheet__close"
          type="button"
          aria-label="Close"
          (click)="dismissModal(false)"
        >
          <svg type="close"></svg>
        </button>
        <h2 class="head__title">{{ 'Location.add_fav_location' | translate }}</h2>
      </div>
      <app-custom-embedded-location-finder (locationSelected)="useThisLocation($event)" />
    </section>
  `,
  styles: '.sheet > app-custom-embedded-location-finder { flex: 1 1 auto; }',
  imports: [CustomEmbeddedLocationFinderComponent, IconComponent, TranslatePipe],
})
export class CustomLightweightLocationFinderComponent {
  private readonly dialogs = inject(ModalController);

  protected useThisLocation(store: Restaurant): Promise<void> {
    return this.dismissModal(store);
  }

  protected async dismissModal(result: Restaurant | false): Promise<void> {
    await this.dialogs.dismiss(result).catch(() => false);
  }
}
