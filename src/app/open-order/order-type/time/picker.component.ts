import { Component, inject, input, output } from '@angular/core';
import { environment } from '../../../core/settings/environment';
import { SingleRequest } from '../../../widgets/busy/single-request';
import { IconComponent } from '../../../widgets/icon.component';
import { Sheets } from '../../../widgets/sheets/sheets';
import { WheelComponent } from '../../../widgets/sheets/wheel.component';

/** A line for choosing one of several texts: a drop-down list on the web, a wheel in the phone app. */
@Component({
  selector: 'app-picker',
  template: `
    @if (useWheelPicker) {
      <button type="button" aria-haspopup="dialog" [class.empty-choice]="index() < 0" (click)="openPicker()">
        @if (index() >= 0) {
          <span class="sr-only">{{ label() }}:</span>
        }
        {{ index() < 0 ? label() : options()[index()] }}
      </button>
    } @else {
      <select
        #list
        [attr.aria-label]="label()"
        [class.empty-choice]="index() < 0"
        (change)="picked.emit(+list.value)"
      >
        @if (index() < 0) {
          <option disabled selected>{{ label() }}</option>
        }
        @for (option of options(); track option) {
          <option [value]="$index" [selected]="$index === index()">{{ option }}</option>
        }
      </select>
    }
    <svg class="icon--20" type="caret-down"></svg>
  `,
  styleUrl: './picker.component.css',
  imports: [IconComponent],
})
export class PickerComponent {
  /** Also stands in the line while nothing is chosen. */
  readonly label = input.required<string>();
  readonly options = input.required<string[]>();
  /** The position of the chosen option, or -1. */
  readonly index = input.required<number>();
  readonly picked = output<number>();

  private readonly sheets = inject(Sheets);
  /** A double tap opens one wheel. */
  private readonly opening = new SingleRequest();
  protected readonly useWheelPicker = environment.isMobileApp;

  protected async openPicker(): Promise<void> {
    const componentProps = { label: this.label(), options: this.options(), index: Math.max(this.index(), 0) };
    const closing = await this.opening.run(() =>
      this.sheets.open<number>(WheelComponent, { cssClass: 'wheel-modal', componentProps }),
    );
    if (closing?.data !== undefined) this.picked.emit(closing.data);
  }
}
