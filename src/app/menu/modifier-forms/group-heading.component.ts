/*
 * Draws the heading row of a modifier group from two inputs: the node supplies the title and the
 * rule data, while the parent says whether there is an error. The required rule is tested first,
 * so a required group keeps its translated label and gains a warning, whereas an optional one
 * swaps "Optional" for "Incomplete".
 */
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../../widgets/icon.component';
import type { GroupNode } from '../product-form/form-nodes';
import { isRequired } from '../product-form/rules/group-rules';

/** A group's name, and whether it needs an answer. */
@Component({
  selector: 'app-group-heading',
  imports: [IconComponent, TranslatePipe],
  template: `
    <h2 class="title">{{ group().value.description }}</h2>
    <span class="need" [class.error]="hasError()">
      @if (isRequired(group().value)) {
        @if (hasError()) {
          <svg type="warning"></svg>
          <span class="sr-only">Incomplete</span>
        }
        <strong class="group__need">{{ 'Common.Labels.Required' | translate }}</strong>
      } @else if (hasError()) {
        <!-- An option of it has a required group of its own -->
        <svg type="warning"></svg>
        <strong class="group__need">Incomplete</strong>
      } @else {
        <span class="group__need">Optional</span>
      }
    </span>
  `,
  styles: `
    .need {
      flex: none;
      font: inherit;
    }
    .error .icon {
      align-self: center;
    }
    .error .group__need {
      color: inherit;
    }
  `,
  host: { class: 'group__head' },
})
export class GroupHeadingComponent {
  readonly group = input.required<GroupNode>();
  readonly hasError = input(false);

  /**
   * A template reaches only members of its class, so the imported function is held in a field to
   * be callable there.
   */
  protected readonly isRequired = isRequired;
}
