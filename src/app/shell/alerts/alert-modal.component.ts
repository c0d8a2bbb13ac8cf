/*
 * Gives the alert its markup and spacing, plus two strings of CSS sizes for its header; its
 * behaviour is inherited from AlertModalBase. AlertPresenter hands this class to the alert
 * service, which opens it with the alert's content.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AlertModalBase } from '../../widgets/alerts/alert-modal-base';
import { AlertTextComponent } from '../../widgets/alerts/alert-text.component';
import { CustomMarkComponent } from '../../widgets/custom-mark.component';
import { IconComponent } from '../../widgets/icon.component';
import { SheetCloseComponent } from '../../widgets/sheets/sheet-close.component';

/** The alert as this brand shows it. */
@Component({
  selector: 'app-alert-modal',
  templateUrl: './alert-modal.component.html',
  styles: `
    #alert-text {
      display: grid;
      gap: var(--space-4);
    }
    .sheet__body {
      display: grid;
      align-content: start;
      gap: var(--space-16);
    }
  `,
  imports: [AlertTextComponent, CustomMarkComponent, IconComponent, SheetCloseComponent, TranslatePipe],
})
export class AlertModalComponent extends AlertModalBase {
  /**
   * The height follows the window up to a limit: 26vh of a 700px window is 182px, and from 800px
   * on 208px holds.
   */
  protected readonly headOfPicture = '--head: min(208px, 26vh)';
  /**
   * In a 600px window 21vh gives 126px, under the 144px limit. The title's measure leaves 88px
   * free.
   */
  protected readonly headOfMark = '--head: min(144px, 21vh); --title: calc(100% - 88px)';
}
