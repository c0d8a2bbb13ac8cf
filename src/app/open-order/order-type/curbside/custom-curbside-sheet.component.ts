/*
 * Frames the curbside form as a modal sheet with a title and a close button. The form closes the
 * sheet itself, with true once every field is written and with false when a write fails, so the
 * template binds none of its outputs.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { injectDismiss } from '../../../widgets/sheets/inject-dismiss';
import { SheetCloseComponent } from '../../../widgets/sheets/sheet-close.component';
import { CustomCurbsideInfoComponent } from './custom-curbside-info.component';

/** The curbside form as a sheet of its own, for an order that reaches the checkout with open questions. */
@Component({
  selector: 'app-custom-curbside-sheet',
  template: `
    <section class="sheet" role="dialog" aria-modal="true" aria-labelledby="curbside-title">
      <header class="head">
        <button appSheetClose aria-label="Close dialog" (click)="dismiss(false)"></button>
        <h2 class="head__title" id="curbside-title">{{ 'Common.Labels.describe_your_car' | translate }}</h2>
      </header>
      <app-custom-curbside-info />
    </section>
  `,
  styles: `
    .sheet > app-custom-curbside-info {
      flex: 1 0 auto;
      padding-top: var(--space-12);
    }
  `,
  imports: [CustomCurbsideInfoComponent, SheetCloseComponent, TranslatePipe],
})
export class CustomCurbsideSheetComponent {
  /**
   * Serves the close button alone and reports false, as nothing was saved; the form holds its own
   * dismiss function.
   */
  protected readonly dismiss = injectDismiss();
}
