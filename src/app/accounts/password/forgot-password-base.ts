/*
 * Holds the request for a reset mail on behalf of the component that extends it: the form, the
 * outcome as signals, and the submit. The form is null until the authentication state reports that
 * nobody is signed in, or until a subclass sets one. The submit passes the address to the app's
 * actions and hands the result to one of two methods, which a subclass may override.
 */
import { Directive, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { filter } from 'rxjs';
import { failureText } from '../../core/http/failure-text';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { SingleRequest } from '../../widgets/busy/single-request';
import { FormService } from '../../widgets/forms/form.service';

type ForgotPasswordForm = FormGroup<{ emailaddress: FormControl<string | null> }>;

/** Asks for the mail with which a guest resets a forgotten password. */
@Directive()
export abstract class ForgotPasswordBase {
  protected readonly appStateActions = inject(AppStateActions);
  protected readonly formService = inject(FormService);
  private readonly selectors = inject(AppStateSelectors);

  protected readonly authentication = toSignal(this.selectors.authentication);
  protected readonly forgotPasswordForm = signal<ForgotPasswordForm | null>(null);
  protected readonly forgotPasswordSuccess = signal(false);
  protected readonly forgotPasswordError = signal<string | null>(null);
  private readonly forgotRequest = new SingleRequest();
  protected readonly forgotBusy = this.forgotRequest.isPending;

  /**
   * takeUntilDestroyed needs an injection context, which the constructor provides. Each report
   * without a guest puts a new, empty form in place, so an address typed before it is dropped.
   */
  constructor() {
    this.selectors.authentication
      .pipe(
        filter((guest) => !guest),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.forgotPasswordForm.set(this.createForgotPasswordForm()));
  }

  protected createForgotPasswordForm(): ForgotPasswordForm {
    const rules = [Validators.required, Validators.email, Validators.maxLength(60)];
    return new FormGroup({ emailaddress: new FormControl<string | null>(null, rules) });
  }

  protected async submit(event: Event): Promise<void> {
    // Without this the browser could submit the form itself and reload the page.
    event.preventDefault();
    const form = this.forgotPasswordForm();
    if (!form) return;
    if (form.invalid) return this.formService.dirtyForm(form);

    await this.forgotRequest.run(async () => {
      this.forgotPasswordError.set(null);
      this.forgotPasswordSuccess.set(false);
      try {
        // The control may hold null by its type, though `required` has already turned that away.
        await this.appStateActions.forgotPassword(form.controls.emailaddress.value ?? '');
        this.onPasswordSuccess();
      } catch (failure) {
        this.onPasswordError(failure);
      }
    });
  }

  protected onPasswordSuccess(): void {
    this.forgotPasswordSuccess.set(true);
  }

  protected onPasswordError(failure: unknown): void {
    // A body of plain text is shown as it is: { error: 'Unknown address' } reads "Unknown
    // address". An empty text, an object or a ProgressEvent goes on to failureText.
    const error = (failure as { error?: unknown } | null)?.error;
    this.forgotPasswordError.set(error && typeof error === 'string' ? error : failureText(failure));
  }
}
