import { Component, input } from '@angular/core';
import { CheckboxCardBase } from '../../../menu/option-cards/checkbox-card-base';
import { FoodComponent } from '../../../widgets/food.component';

/** A card that can be chosen. What is put inside stands below its label, and a click there doesn't toggle it. */
@Component({
  selector: 'app-custom-checkbox-card-box',
  template: `
    <label class="choice__main">
      <input
        [type]="type()"
        [name]="name()"
        [value]="value()"
        [checked]="isChecked()"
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
export class CustomCheckboxCardBoxComponent extends CheckboxCardBase {
  readonly image = input<string | null>(null);

  /** The card decides what its input shows: left to the browser, a radio button could never be unchosen. */
  protected activate(event: Event): void {
    event.preventDefault();
    this.option()?.controls.selected.setValue(!this.isChecked());
    this.toggle(event);
  }
}
