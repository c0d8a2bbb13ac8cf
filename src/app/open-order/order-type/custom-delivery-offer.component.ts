import { Component, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** The line at the foot of a step that offers delivery in place of pickup. */
@Component({
  selector: 'app-custom-delivery-offer',
  template: `
    {{ 'Common.Labels.looking_for_delivery' | translate }}
    <button class="btn btn--text" type="button" (click)="accepted.emit()">
      {{ 'Common.Labels.switch_to_delivery' | translate }}
    </button>
  `,
  styles: `
    .btn {
      flex: none;
    }
    @media (max-width: 19em) {
      :host {
        flex-wrap: wrap;
        row-gap: 0;
      }
    }
  `,
  imports: [TranslatePipe],
  host: { class: 'form__row' },
})
export class CustomDeliveryOfferComponent {
  readonly accepted = output();
}
