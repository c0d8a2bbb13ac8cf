import { Component, input, model, output } from '@angular/core';
import { FoodComponent } from '../../../widgets/food.component';
import type { CardSelection } from './time-selection-base';

/** A card that can be chosen. What is put inside stands below its label, and a click there doesn't toggle it. */
@Component({
  selector: 'app-custom-checkbox-card-box',
  template: `
    <label class="choice__main">
      <input
        [type]="type()"
        [name]="name()"
        [value]="value()"
        [checked]="checked()"
        [disabled]="disabled()"
        (click)="activate($event)"
      />
      <span class="choice__text">
        <b>{{ label() }}</b>
        {{ sublabel() }} {{ description() }}
      </span>
      @if (image()) {
        <app-food [src]="image()" />
      }
    </label>
    <div class="content"><ng-content /></div>
  `,
  styles: `
    :host {
      --food: var(--size-touch);
      display: block;
      padding: 0;
    }
    label {
      min-height: calc(var(--size-control) + var(--space-16));
      padding: var(--space-8) var(--space-16);
      cursor: pointer;
    }
    .content {
      margin-inline: calc(var(--space-16) + var(--space-24) + var(--space-12)) var(--space-16);
    }
    /* A long date needs the whole width of a small phone */
    @media (max-width: 22.4em) {
      .content {
        margin-inline-start: var(--space-16);
      }
    }
    :host(.disabled) {
      box-shadow: inset 0 0 0 1px var(--color-line);
    }
    :host(.disabled) :is(label, b) {
      color: var(--color-text-quiet);
      cursor: default;
    }
  `,
  imports: [FoodComponent],
  host: { class: 'choice', '[class.disabled]': 'disabled()', '[class.later]': 'name() === "laterCheckbox"' },
})
export class CustomCheckboxCardBoxComponent {
  readonly type = input('checkbox');
  readonly name = input('checkbox');
  readonly value = input('checkbox');
  readonly label = input<string | null>(null);
  readonly sublabel = input<string | null>(null);
  readonly description = input<string | null>(null);
  readonly image = input<string | null>(null);
  readonly disabled = input(false);
  /** A model, so that a host can set it again after the card has flipped itself. */
  readonly checked = model(false);

  readonly selected = output<CardSelection>();

  /** The card decides what its input shows: left to the browser, a radio button could never be unchosen. */
  protected activate(event: Event): void {
    event.preventDefault();
    this.checked.update((isChecked) => !isChecked);
    this.selected.emit({ value: this.value(), checked: this.checked() });
  }
}
