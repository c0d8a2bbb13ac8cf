import { Component } from '@angular/core';
import { IconComponent } from '../icon.component';

/** The cross in a dialog's corner: `<button appSheetClose aria-label="Close" (click)="dismiss()"></button>`. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the cross is the button element itself
  selector: 'button[appSheetClose]',
  template: '<svg type="close" />',
  imports: [IconComponent],
  host: { class: 'btn btn--close32 sheet__close', type: 'button' },
})
export class SheetCloseComponent {}
