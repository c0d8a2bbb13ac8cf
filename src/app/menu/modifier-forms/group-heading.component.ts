import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { GroupNode } from '../product-form/form-nodes';
import { isRequired } from '../product-form/rules/group-rules';

/** A group's name, and whether it needs an answer. */
@Component({
  selector: 'app-group-heading',
  imports: [TranslatePipe],
  template: `
    <h2 class="title">{{ group().value.description }}</h2>
    @if (isRequired(group().value)) {
      <strong class="group__need">{{ 'Common.Labels.Required' | translate }}</strong>
    } @else {
      <span class="group__need">Optional</span>
    }
  `,
  host: { class: 'group__head' },
})
export class GroupHeadingComponent {
  readonly group = input.required<GroupNode>();

  protected readonly isRequired = isRequired;
}
