import { Component, DestroyRef, DOCUMENT, inject, signal } from '@angular/core';
import { AnimationComponent } from '../animation.component';

/** The brand's loader. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the name of whatever view the overlay draws
  selector: 'default-busy',
  imports: [AnimationComponent],
  template: `
    <div class="c-busy-loader">
      @if (lasting()) {
        <app-animation file="vl-loader.json" />
      }
    </div>
  `,
})
export class DefaultBusyComponent {
  /** A short wait shows no animation: it would only flicker, and cost the player's download. */
  protected readonly lasting = signal(false);

  constructor() {
    const document = inject(DOCUMENT);
    const wait = setTimeout(() => this.lasting.set(true), 300);
    inject(DestroyRef).onDestroy(() => clearTimeout(wait));
    // By now the icons of the page that was loading are drawn; they only repeat what words say.
    setTimeout(
      () => document.querySelectorAll('svg').forEach((svg) => svg.setAttribute('aria-hidden', 'true')),
      1500,
    );
  }
}
