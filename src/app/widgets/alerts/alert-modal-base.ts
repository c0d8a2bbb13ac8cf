import { PlatformLocation } from '@angular/common';
import {
  computed,
  Directive,
  type ElementRef,
  inject,
  type OnDestroy,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ModalController } from '@ionic/angular/modal-controller';
import { filter, skipWhile, take, takeWhile } from 'rxjs';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { dismissTop } from '../sheets/inject-dismiss';

const maxNameLength = 24;

/** What every view of the global alert does with its content. The answers are told to the store and to the asker. */
@Directive({ host: { '(document:ionBackButton)': 'discardOnBack()' } })
export abstract class AlertModalBase implements OnDestroy {
  private readonly appStateActions = inject(AppStateActions);
  private readonly dialogs = inject(ModalController);
  private readonly selectors = inject(AppStateSelectors);
  /** True once the store has closed this alert. It is still sliding out, and must not show the next one's content. */
  private isOver = false;

  /** A new alert that is asked for meanwhile takes the place of the one on show. */
  readonly content = toSignal(this.selectors.alertContent.pipe(takeWhile(() => !this.isOver)));
  /** One field doesn't need the forms library, which would load with every first page. */
  readonly favoriteForm = { name: signal('') };
  /** True from the first try to send the form. */
  readonly alertState = signal(false);

  private readonly field = viewChild<ElementRef<HTMLElement>>('name');
  private readonly stopListening = inject(PlatformLocation).onPopState(() => {
    if (this.isOver) return;
    this.appStateActions.discardAlert();
    this.appStateActions.closeAlertModal();
  });

  constructor() {
    this.selectors.openAlert
      .pipe(
        skipWhile((isOpen) => !isOpen),
        filter((isOpen) => !isOpen),
        take(1),
        takeUntilDestroyed(),
      )
      .subscribe(() => (this.isOver = true));
  }

  ngOnDestroy(): void {
    this.stopListening();
  }

  agreeWithRules(): void {
    if (this.isOver || !this.submitForm()) return;
    this.appStateActions.confirmAlert();
    this.answer(true);
  }

  close(): void {
    if (this.isOver) return;
    this.appStateActions.discardAlert();
    this.answer(false);
  }

  /** Keeps the typed name. False when it cannot be taken; the alert then stays, with the reason. */
  submitForm(): boolean {
    if (!this.content()?.hasFormField) return true;
    this.alertState.set(true);
    const isValid = !this.nameError();
    this.appStateActions.setFavoriteName(isValid ? this.favoriteForm.name() : '');
    if (!isValid) this.field()?.nativeElement.focus();
    return isValid;
  }

  async dismissModal(data?: unknown): Promise<void> {
    await dismissTop(this.dialogs, data);
  }

  /** Why the name cannot be taken, once the guest tried. */
  protected readonly nameError = computed(() => {
    const { length } = this.favoriteForm.name().trim();
    if (!this.alertState() || (length && length <= maxNameLength)) return undefined;
    return length ? 'maxlength' : 'required';
  });

  /** The back button, a phone's or the browser's, has Ionic close the alert; the store learns here that it was discarded. */
  protected discardOnBack(): void {
    if (!this.isOver) this.appStateActions.discardAlert();
  }

  private answer(isConfirmed: boolean): void {
    const { callback } = this.content() ?? {};
    this.appStateActions.closeAlertModal();
    void this.dismissModal(false);
    callback?.(isConfirmed);
  }
}
