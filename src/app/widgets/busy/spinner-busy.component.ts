import { Component } from '@angular/core';

/** Two dots that run round a square, one half a turn behind the other. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the name of whatever view the overlay draws
  selector: 'default-busy',
  template: '<div class="busy-dots"><i></i><i></i></div>',
})
export class SpinnerBusyComponent {}
