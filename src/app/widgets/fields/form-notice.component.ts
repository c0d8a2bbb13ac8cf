import { Component, ElementRef, afterNextRender, inject, input } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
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

  private readonly banner: HTMLElement = inject(ElementRef).nativeElement;
  private readonly dialogs = inject(ModalController);

  constructor() {
    afterNextRender(() => void this.scrollIntoView());
  }

  private async scrollIntoView(): Promise<void> {
    // A dialog that closes gives the focus back to its button, and the page scrolls there with it.
    const dialog = await this.dialogs.getTop();
    if (!dialog?.contains(this.banner)) await dialog?.onDidDismiss();
    this.banner.scrollIntoView?.({ block: 'nearest' });
  }
}
