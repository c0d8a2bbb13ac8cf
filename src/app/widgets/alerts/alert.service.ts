import { inject, Injectable, type Type } from '@angular/core';
import { loadPart } from '../../core/load-part';
import { ModalOptions, type AlertContent } from '../../core/models/screen';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { type Closing, Sheets } from '../sheets/sheets';

/** Shows alerts. To ask the guest something, use `ask`. */
@Injectable({ providedIn: 'root' })
export class AlertService {
  private readonly sheets = inject(Sheets);
  private readonly appStateActions = inject(AppStateActions);
  private readonly selectors = inject(AppStateSelectors);

  /** Gives how the alert was closed; an empty text when it could not be shown. */
  async constructKitModal(
    content: AlertContent,
    view?: Type<unknown>,
    options = new ModalOptions(),
  ): Promise<string> {
    // The caller may open the next alert before this one begins to close, and that one must stay open.
    let isOpen = true;
    const watch = this.selectors.openAlert.subscribe((open) => (isOpen &&= !!open));
    const end = await this.show(content, view, options);
    watch.unsubscribe();

    content.callback?.(end?.data || end);
    if (isOpen) this.appStateActions.closeAlertModal();
    if (!end) return '';
    return end.data ? `Closed with: ${end.data}` : `Dismissed ${this.getDismissReasonKit(end.role)}`;
  }

  getDismissReasonKit(role?: string): string {
    if (role === 'escape') return 'by pressing ESC';
    return role === 'backdrop' ? 'by clicking on a backdrop' : `with: ${role}`;
  }

  private async show(
    { cssClass, backdropDismiss, canDismiss }: AlertContent,
    ownView: Type<unknown> | undefined,
    options: ModalOptions,
  ): Promise<Closing | null> {
    const own = { id: 'alertModal', cssClass: cssClass || 'global-alert', backdropDismiss, canDismiss };
    try {
      const view = ownView ?? (await loadPart(() => import('./alert.component'))).AlertComponent;
      return await this.sheets.open(view, own, options);
    } catch {
      // Without a connection the view's code may be missing: the alert then counts as not shown.
      return null;
    }
  }
}
