import { afterNextRender, Component, DestroyRef, ElementRef, inject, input } from '@angular/core';
import { loadPart } from '../core/load-part';

/** Plays a vector animation of assets/animations, over and over. The player loads on first use. */
@Component({
  selector: 'app-animation',
  template: '',
  host: { 'aria-hidden': 'true' },
})
export class AnimationComponent {
  /** The file's name, such as "map-pin.json". */
  readonly file = input.required<string>();

  private readonly container: HTMLElement = inject(ElementRef).nativeElement;

  private readonly destroyRef = inject(DestroyRef);

  constructor() {
    afterNextRender(() => void this.play());
  }

  private async play() {
    // Offline the page does without: an animation only accompanies words.
    const player = await loadPart(() => import('lottie-web/build/player/lottie_light')).catch(() => null);
    if (!player || this.destroyRef.destroyed) return;
    const animation = player.default.loadAnimation({
      container: this.container,
      path: `assets/animations/${this.file()}`,
      autoplay: !matchMedia('(prefers-reduced-motion: reduce)').matches,
    });
    this.destroyRef.onDestroy(() => animation.destroy());
  }
}
