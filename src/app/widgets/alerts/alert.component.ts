import { Component, computed, inject } from '@angular/core';
import { CmsDataDirective } from '../cms-data.directive';
import { IconComponent } from '../icon.component';
import { Breakpoint } from '../page/breakpoint';
import { WindowWidth } from '../page/window-width';
import { SheetCloseComponent } from '../sheets/sheet-close.component';
import { AlertModalBase } from './alert-modal-base';
import { AlertTextComponent } from './alert-text.component';

/** The alert's view for brands without one of their own. */
@Component({
  selector: 'app-alert',
  templateUrl: './alert.component.html',
  styleUrl: './alert.component.css',
  imports: [AlertTextComponent, CmsDataDirective, IconComponent, SheetCloseComponent],
})
export class AlertComponent extends AlertModalBase {
  private readonly windowWidth = inject(WindowWidth);

  /** The poster brings one text for wide windows and one for narrow ones. */
  protected readonly posterText = computed(() => {
    const [wide, narrow] = this.content()?.description ?? [];
    return this.windowWidth.pixels() < Breakpoint.md ? narrow : wide;
  });
}
