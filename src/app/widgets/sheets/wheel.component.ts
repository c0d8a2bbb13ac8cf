/*
 * Lets the guest pick one entry of a list and hands back its position, not its text. The caller's
 * `index` sets where the wheel stands at first; each turn of the wheel writes the new position
 * into the same signal, and Done passes on what it then holds. Ionic's value may be missing or a
 * string, so the handler falls back to 0 and turns it into a number.
 */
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
  styleUrl: './wheel.component.css',
  imports: [IonPicker, IonPickerColumn, IonPickerColumnOption, TranslatePipe],
})
export class WheelComponent {
  /**
   * Serves as the name of the dialog, its visible title and the name of the wheel.
   */
  readonly label = input.required<string>();
  /**
   * Their order gives the result its meaning. Entries are told apart by position, so two with the
   * same text stay separate choices.
   */
  readonly options = input.required<string[]>();
  /**
   * Counted from zero: with three options and 1 the wheel starts on the second, and turning it to
   * the last makes this 2. A two-way binding hears of every turn, even if Cancel follows.
   */
  readonly index = model.required<number>();

  /**
   * Cancel calls this with nothing and Done with a position that may be 0, so a caller must not
   * test the result for truthiness.
   */
  protected readonly dismiss = injectDismiss();
}
