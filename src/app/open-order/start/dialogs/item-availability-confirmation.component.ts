import { Component } from '@angular/core';
import { ButtonComponent } from '../../../widgets/button/button.component';
import { SheetCloseComponent } from '../../../widgets/sheets/sheet-close.component';
import { ItemAvailabilityConfirmationBase } from './item-availability-confirmation-base';

/** For brands without a view of their own. */
@Component({
  selector: 'app-item-availability-confirmation',
  template: `
    <section
      class="sheet"
      role="dialog"
      aria-modal="true"
      aria-labelledby="unavailable-title"
      aria-describedby="unavailable-text"
    >
      <header class="head">
        <button appSheetClose aria-label="Close" (click)="dismissModal()"></button>
        <h2 class="head__title head__title--long" id="unavailable-title">Some Item(s) Are Unavailable</h2>
      </header>
      <div class="sheet__body" id="unavailable-text">
        <p class="lead">The following item(s) are unavailable at this location for the time you selected</p>
        <ul class="lines">
          @for (line of invalids(); track $index) {
            <li>• {{ displayUnavailableItemNames(line.categoryProduct?.name) }}</li>
          }
        </ul>
        <p class="lead">Are you sure you want to make this change?</p>
      </div>
      <footer class="sheet__foot">
        <app-button (clicked)="submitDecision(true)">Yes</app-button>
        <app-button [type]="ButtonType.secondary" (clicked)="submitDecision(false)">No</app-button>
      </footer>
    </section>
  `,
  styleUrl: './item-availability-confirmation.css',
  imports: [ButtonComponent, SheetCloseComponent],
})
export class ItemAvailabilityConfirmationComponent extends ItemAvailabilityConfirmationBase {}
