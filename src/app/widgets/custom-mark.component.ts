import { Component } from '@angular/core';

/** The brand's mark: `<svg app-custom-mark></svg>`. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the mark is the svg element itself
  selector: 'svg[app-custom-mark]',
  template: '<svg:path d="M0 0h11.2L16 15.6 20.8 0H32L21.4 28H10.6z" />',
  host: { class: 'mark', viewBox: '0 0 32 28' },
})
export class CustomMarkComponent {}
