/*
 * Turns a flag or a promise into a cover over the element, in two effects joined by the `busy`
 * signal. The first effect follows the input and sets the signal; the second creates the view when
 * the signal turns on and destroys it when it turns off.
 */
import {
  Directive,
  effect,
  ElementRef,
  inject,
  InjectionToken,
  input,
  signal,
  Type,
  untracked,
  ViewContainerRef,
} from '@angular/core';
import { SpinnerBusyComponent } from './spinner-busy.component';

/** The view that covers a busy region. */
export const BusyView = new InjectionToken<Type<unknown>>('BusyView', {
  factory: () => SpinnerBusyComponent,
});

/** Covers its element with the busy view while a flag is on or a promise is pending. */
@Directive({
  selector: '[appBusy]',
  host: { '[class.is-busy]': 'busy()', '[attr.aria-busy]': 'busy() || null' },
})
export class BusyDirective {
  readonly appBusy = input<Promise<unknown> | boolean | null>();

  private readonly region: HTMLElement = inject(ElementRef).nativeElement;
  private readonly views = inject(ViewContainerRef);
  private readonly view = inject(BusyView);
  protected readonly busy = signal(false);

  constructor() {
    effect((release) => {
      const work = this.appBusy();
      // Each run has its own flag, which the cleanup clears before the next run. If promise A is
      // replaced by B and then settles, its `end` finds false and leaves B's cover alone.
      let current = true;
      const end = () => current && this.busy.set(false);
      release(() => (current = false));
      this.busy.set(!!work);
      // A rejection ends the wait just as success does, and counts as handled here.
      if (work instanceof Promise) work.then(end, end);
    });
    effect((release) => {
      if (!this.busy()) return;
      // Signals that the view reads while it is created must not become dependencies, or their
      // changes would rebuild the cover.
      const cover = untracked(() => this.views.createComponent(this.view));
      // The container inserts the view beside the element, so it is moved inside.
      this.region.append(cover.location.nativeElement);
      release(() => cover.destroy());
    });
  }
}
