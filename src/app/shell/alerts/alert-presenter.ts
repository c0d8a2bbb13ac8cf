import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';
import { type AlertContent, ModalOptions } from '../../core/models/screen';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { RootStore } from '../../state/root-state';
import { AlertService } from '../../widgets/alerts/alert.service';
import { sheetOf } from '../../widgets/sheets/sheets';
import { AlertModalComponent } from './alert-modal.component';

/** Shows the alert that the store asks for, wherever in the app it was opened. */
@Injectable({ providedIn: 'root' })
export class AlertPresenter {
  private readonly store = inject(RootStore);
  private readonly selectors = inject(AppStateSelectors);
  private readonly appStateActions = inject(AppStateActions);
  private readonly alertService = inject(AlertService);

  /** Called while a component is built, it watches the store for as long as that component lives. */
  getAlertState(): void {
    this.selectors.openAlert.pipe(filter(Boolean), takeUntilDestroyed()).subscribe(() => this.present());
  }

  private present(): void {
    const { alertContent: content, shownModals } = this.store.getValue().appState;
    if (!content) return;
    const { name, once } = content;
    // An alert that was already shown is closed in the store, or it would block every later one.
    if (name && shownModals?.includes(name)) return this.appStateActions.closeAlertModal();
    if (name && once) this.appStateActions.shownModal(name);
    const form = content.assetSrcPath ? sheetOf(0.6, 0.75, 1) : fittedSheet(content);
    void this.alertService.constructKitModal(content, AlertModalComponent, form);
  }
}

/** As high as its words: a sheet of the usual height would be mostly empty, or hide a list's end or a field. */
const fittedSheet = ({ cssClass }: AlertContent) =>
  new ModalOptions({ mobile: { breakpoints: [1], cssClass: `${cssClass || 'global-alert'} fitted-sheet` } });
