import { Component, DestroyRef, ElementRef, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../icon.component';
import { SingleRequest } from './single-request';

/** Stands in place of a part of a page that couldn't be read. */
@Component({
  selector: 'app-retry-notice',
  template: `
    <p class="notice notice--error" role="alert"><svg type="warning"></svg>{{ text() }}</p>
    <button
      class="btn btn--secondary"
      type="button"
      [attr.aria-busy]="request.isPending()"
      (click)="tryAgain()"
    >
      {{ 'Common.Labels.try_again' | translate }}
    </button>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-12);
      max-width: 36em;
    }
    .icon {
      height: 1lh;
    }
    @media (min-width: 1024px) {
      .btn {
        justify-self: start;
      }
    }
  `,
  imports: [IconComponent, TranslatePipe],
})
export class RetryNoticeComponent {
  readonly text = input.required<string>();
  /** Reads again. The button is busy until the promise that it may return has settled. */
  readonly retry = input.required<() => unknown>();

  protected readonly request = new SingleRequest();
  private readonly host: HTMLElement = inject(ElementRef).nativeElement;
  private place: HTMLElement | null = null;

  constructor() {
    // The pressed button goes with the notice. The keyboard goes on from what takes their place.
    inject(DestroyRef).onDestroy(() => {
      if (document.activeElement === document.body) this.place?.focus({ preventScroll: true });
    });
  }

  protected tryAgain(): void {
    this.place = this.host.closest('section');
    this.place?.setAttribute('tabindex', '-1');
    void this.request.run(async () => this.retry()());
  }
}
