import { Component, input, model } from '@angular/core';
import { IonPicker } from '@ionic/angular/ion-picker';
import { IonPickerColumn } from '@ionic/angular/ion-picker-column';
import { IonPickerColumnOption } from '@ionic/angular/ion-picker-column-option';
import { TranslatePipe } from '@ngx-translate/core';
import { injectDismiss } from './inject-dismiss';

/** A sheet with one wheel. Done closes it with the position of the chosen option. */
@Component({
  selector: 'app-wheel',
  template: `
    <section class="sheet" role="dialog" aria-modal="true" [attr.aria-label]="label()">
      <header class="form__row">
        <button class="btn btn--text" type="button" (click)="dismiss()">
          {{ 'Common.Labels.Cancel' | translate }}
        </button>
        <h2 class="title">{{ label() }}</h2>
      </header>
      <ion-picker>
        <ion-picker-column
          [attr.aria-label]="label()"
          [value]="index()"
          (ionChange)="index.set(+($event.detail.value ?? 0))"
        >
          @for (option of options(); track $index) {
            <ion-picker-column-option [value]="$index">{{ option }}</ion-picker-column-option>
          }
        </ion-picker-column>
      </ion-picker>
      <footer class="sheet__foot">
        <button class="btn btn--primary" type="button" (click)="dismiss(index())">
          {{ 'Order_Type.done' | translate }}
        </button>
      </footer>
    </section>
  `,
  styles: `
    header {
      flex-direction: row-reverse;
      padding: var(--space-12) var(--margin);
      background: var(--color-head);
    }
    .btn--text {
      flex: none;
    }
    /* Ionic tints the whole column while it has the focus; a ring around the chosen row takes its place. */
    ion-picker-column {
      --ion-color-primary-rgb: none;
    }
    @media (any-hover: hover) {
      ion-picker:focus-within::after {
        content: '';
        position: absolute;
        inset: calc(50% - 17px) var(--space-8);
        border: 2px solid var(--color-focus);
        border-radius: var(--radius);
        pointer-events: none;
      }
    }
  `,
  imports: [IonPicker, IonPickerColumn, IonPickerColumnOption, TranslatePipe],
})
export class WheelComponent {
  readonly label = input.required<string>();
  readonly options = input.required<string[]>();
  readonly index = model.required<number>();

  protected readonly dismiss = injectDismiss();
}
