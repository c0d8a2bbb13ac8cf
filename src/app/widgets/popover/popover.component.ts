import { Component, input } from '@angular/core';
import { IconComponent } from '../icon.component';

/** A brief notice in the corner of the window. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the element name that the style kit knows
  selector: 'popover',
  imports: [IconComponent],
  host: { class: 'popover', role: 'status' },
  template: `
    @if (icon(); as icon) {
      <svg [type]="icon"></svg>
    }
    <div>
      <b>{{ title() }}</b>
      @if (message(); as message) {
        <p>{{ message }}</p>
      }
    </div>
  `,
})
export class PopoverComponent {
  readonly title = input<string>();
  readonly message = input<string>();
  readonly icon = input<string>();
}
