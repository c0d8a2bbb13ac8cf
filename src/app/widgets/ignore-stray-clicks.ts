import { ElementRef, inject } from '@angular/core';

/**
 * For a component whose content changes at a press: the second click of a double press doesn't reach what has come
 * under the finger meanwhile. Call it in the constructor.
 */
export function ignoreStrayClicks(): void {
  const host: HTMLElement = inject(ElementRef).nativeElement;
  let pressed: Element | null = null;
  const watch = (click: MouseEvent) => {
    const control = (click.target as Element).closest('a, button');
    if (click.detail < 2) pressed = control;
    if (control === pressed) return;
    click.preventDefault();
    click.stopPropagation();
  };
  host.addEventListener('click', watch, { capture: true });
}
