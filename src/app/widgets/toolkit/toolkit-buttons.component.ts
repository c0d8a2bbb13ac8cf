/*
 * Draws rows of sample buttons from a list of looks, each look being a type with its CSS classes.
 * `small` is read inside `classes`, which both computed values call, so switching it rebuilds the
 * rows and the round buttons together. A type whose text ends in "white" gets a dark row, where a
 * light button can be seen.
 */
import { Component, computed, input } from '@angular/core';
import { ButtonType } from '../button/button-type';
import { IconComponent } from '../icon.component';

/** Every look of the button in each of its states, in the large or the small form. */
@Component({
  selector: 'app-toolkit-buttons',
  imports: [IconComponent],
  template: `
    @for (look of looks(); track look.type) {
      <div class="toolkit__row" [class.toolkit__row--dark]="look.type.endsWith('white')">
        <button type="button" class="btn {{ look.classes }}">Button Text</button>
        <button type="button" class="btn {{ look.classes }}"><svg type="plus-12"></svg> Button Text</button>
        <button type="button" class="btn {{ look.classes }}" disabled aria-disabled="true">
          Button Text
        </button>
        <button type="button" class="btn {{ look.classes }}" disabled aria-disabled="true">
          <svg type="plus-12"></svg> Button Text
        </button>
        <button type="button" class="btn {{ look.classes }}">
          <svg type="loading-12" class="icon--turning"></svg> loading
        </button>
      </div>
    }
    <div class="toolkit__row">
      <button type="button" class="btn {{ round() }}" aria-label="Add">
        <svg [type]="small() ? 'plus-12' : 'plus-16'"></svg>
      </button>
      <button type="button" class="btn {{ round() }}" aria-label="Add" disabled aria-disabled="true">
        <svg [type]="small() ? 'plus-12' : 'plus-16'"></svg>
      </button>
    </div>
  `,
})
export class ToolkitButtonsComponent {
  readonly small = input(false);

  /**
   * The type is also the key by which the template tracks the rows, so each may be listed only
   * once.
   */
  protected readonly looks = computed(() =>
    [ButtonType.primary, ButtonType.secondary, ButtonType.primaryWhite, ButtonType.secondaryWhite].map(
      (type) => ({ type, classes: this.classes(type) }),
    ),
  );
  /**
   * Kept out of `looks` because a round button holds just a symbol: it has no text to show and
   * needs an `aria-label`.
   */
  protected readonly round = computed(() => this.classes(ButtonType.round));

  /**
   * The small form adds a class and doesn't replace the first one: a type "x" gives "btn--x" when
   * large and "btn--x btn--x--sm" when small.
   */
  private classes(type: ButtonType): string {
    return this.small() ? `btn--${type} btn--${type}--sm` : `btn--${type}`;
  }
}
