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

/** Makes the markers' elements: buttons, where a press does something. */
@Injectable({ providedIn: 'root' })
export class MapPins {
  private readonly app = inject(ApplicationRef);
  private readonly document = inject(DOCUMENT);

  create(store: Restaurant, style: MarkerStyle, press?: () => void): ComponentRef<MapPinComponent> {
    const element = press ? this.button(store, press) : this.document.createElement('div');
    dress(element, style);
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

  /** Loads what pins can change to, or they would vanish for a moment. */
  fetchPictures(): void {
    for (const address of Object.values(environment.mapPins ?? {})) new Image().src = address;
  }

  private button({ name, hoursLabelToday }: Restaurant, press: () => void): HTMLButtonElement {
    const button = this.document.createElement('button');
    button.type = 'button';
    // The ring says the hours to the eye only.
    button.setAttribute('aria-label', [name, hoursLabelToday].filter(Boolean).join(', '));
    button.addEventListener('click', () => {
      // The map keeps a click from doing so; whatever opens gives the focus back to here.
      button.focus();
      press();
    });
    return button;
  }
}

function dress(element: HTMLElement, { onHover, ...style }: MarkerStyle): void {
  Object.assign(element.style, style);
  if (!onHover) return;
  const usual = Object.fromEntries(Object.keys(onHover).map((property) => [property, style[property] ?? '']));
  element.addEventListener('pointerenter', () => Object.assign(element.style, onHover));
  element.addEventListener('pointerleave', () => Object.assign(element.style, usual));
}
