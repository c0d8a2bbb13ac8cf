import {
  ApplicationRef,
  type ComponentRef,
  DOCUMENT,
  Injectable,
  createComponent,
  inject,
  inputBinding,
} from '@angular/core';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { environment } from '../../core/settings/environment';
import { MapPinComponent } from './map-pin.component';
import type { MarkerStyle } from '../../core/providers/map-provider';

/** Creates the markers' elements: a button when there is a press handler, else a plain element. */
@Injectable({ providedIn: 'root' })
export class MapPins {
  private readonly app = inject(ApplicationRef);
  private readonly document = inject(DOCUMENT);

  create(store: Restaurant, style: MarkerStyle, press?: () => void): ComponentRef<MapPinComponent> {
    const element = press ? this.createButton(store, press) : this.document.createElement('div');
    applyStyle(element, style);
    const pin = createComponent(MapPinComponent, {
      hostElement: element,
      environmentInjector: this.app.injector,
      bindings: [inputBinding('store', () => store)],
    });
    this.app.attachView(pin.hostView);
    // At once, or markers that are placed anew would flicker.
    pin.changeDetectorRef.detectChanges();
    return pin;
  }

  /** Preloads the pins' hover and selected pictures, or a pin would vanish for a moment when it changes. */
  fetchPictures(): void {
    for (const address of Object.values(environment.mapPins ?? {})) new Image().src = address;
  }

  private createButton({ name, hoursLabelToday }: Restaurant, press: () => void): HTMLButtonElement {
    const button = this.document.createElement('button');
    button.type = 'button';
    // Screen readers can't read the hours from the ring.
    button.setAttribute('aria-label', [name, hoursLabelToday].filter(Boolean).join(', '));
    button.addEventListener('click', () => {
      // The map keeps a click from focusing the button, and the drawer returns the focus to it on closing.
      button.focus();
      press();
    });
    return button;
  }
}

function applyStyle(element: HTMLElement, { onHover, ...style }: MarkerStyle): void {
  Object.assign(element.style, style);
  if (!onHover) return;
  const usual = Object.fromEntries(Object.keys(onHover).map((property) => [property, style[property] ?? '']));
  element.addEventListener('pointerenter', () => Object.assign(element.style, onHover));
  element.addEventListener('pointerleave', () => Object.assign(element.style, usual));
}
