import { Component, Input } from '@angular/core';

/** The body of the popover that explains a fee. */
@Component({
  selector: 'app-custom-tooltip',
  template: '<p>{{ message }}</p>',
  styles: `
    p {
      padding: var(--space-12) var(--space-16);
      font: var(--text-small);
    }
  `,
})
export class CustomTooltipComponent {
  /** Ionic assigns a popover's properties, so this can't be a signal input. */
  @Input() message?: string;
}
