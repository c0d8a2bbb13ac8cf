/*
 * Wraps the embedded restaurant finder in a modal sheet and hands the outcome to whoever opened
 * it. Both ways out go through dismissModal: the close button passes false and a selection passes
 * the restaurant, so the opener can tell a cancelled sheet from a choice by the value alone.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import { CustomEmbeddedLocationFinderComponent } from '../../../locations/embedded-finder/custom-embedded-location-finder.component';
import { injectDismiss } from '../../../widgets/sheets/inject-dismiss';
import { SheetCloseComponent } from '../../../widgets/sheets/sheet-close.component';

/** The dialog in which the guest picks a favourite restaurant. It closes with the restaurant, or with false. */
@Component({
  selector: 'app-custom-lightweight-location-finder',
  template: `
    <section class="sheet" role="dialog" aria-modal="true" aria-label="Add Favorite Location">
      <div class="head">
        <button appSheetClose aria-label="Close" (click)="dismissModal(false)"></button>
        <h2 class="head__title">{{ 'Location.add_fav_location' | translate }}</h2>
      </div>
      <app-custom-embedded-location-finder (locationSelected)="useThisLocation($event)" />
    </section>
  `,
  styles: '.sheet > app-custom-embedded-location-finder { flex: 1 1 auto; }',
  imports: [CustomEmbeddedLocationFinderComponent, SheetCloseComponent, TranslatePipe],
})
export class CustomLightweightLocationFinderComponent {
  protected readonly dismissModal = injectDismiss();

  /**
   * The finder's event payload becomes the sheet's result unchanged. Nothing is saved here, so the
   * choice has no lasting effect until the opener acts on it.
   */
  protected useThisLocation(store: Restaurant): void {
    this.dismissModal(store);
  }
}
