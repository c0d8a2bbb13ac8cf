import { Component, ElementRef, afterNextRender, inject, input } from '@angular/core';
import { IconComponent } from '../icon.component';

/**
 * The banner that tells how a request ended; place it inside an `@if`. It scrolls into view when it appears, since the
 * button may be far below it. Line breaks in its text are kept.
 */
@Component({
  selector: 'app-form-notice',
  template: `
    <svg [type]="kind() === 'error' ? 'warning' : 'check-circle'"></svg>
    <span>{{ text() }}</span>
  `,
  styles: `
    :host {
      scroll-margin-block: var(--space-24);
    }
    .icon {
      height: 1lh;
    }
    span {
      min-width: 0;
      white-space: pre-line;
    }
  `,
  imports: [IconComponent],
  host: {
    class: 'notice',
    '[class]': '"generic-alert--" + kind()',
    '[class.notice--error]': 'kind() === "error"',
    '[attr.role]': 'kind() === "error" ? "alert" : "status"',
  },
})
export class FormNoticeComponent {
  readonly text = input.required<string>();
  readonly kind = input<'error' | 'success'>('error');

  constructor() {
    const banner: HTMLElement = inject(ElementRef).nativeElement;
    afterNextRender(() => banner.scrollIntoView?.({ block: 'nearest' }));
  }
}
