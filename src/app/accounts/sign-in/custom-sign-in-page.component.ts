import { HttpErrorResponse } from '@angular/common/http';
import { Component, type ElementRef, inject, signal, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { isOutage } from '../../core/http/failures';
import { Login } from '../../core/models/account/account';
import { AppStateActions } from '../../state/app/app-state-actions';
import { LocalApiHelperService, type LoyaltyLoginReply } from '../../state/wallet/local-api-helper.service';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { SingleRequest } from '../../widgets/busy/single-request';
import { DishComponent } from '../../widgets/dish.component';
import { CustomFooterComponent } from '../../widgets/footer/custom-footer.component';
import { PageVisit } from '../../widgets/page/page-visit';
import { EmailConfirmationDialog } from '../email-confirmation/custom-email-confirmation-dialog';
import {
  CustomLoyaltyMigrationComponent,
  type Migration,
} from '../migration/custom-loyalty-migration.component';
import { migrationFailureText } from '../migration/migration-failure';
import { CustomSignInComponent } from './custom-sign-in.component';
import type { EmailLogin } from './sign-in-base';
import { awaitsMigration } from './sign-in-failure';
import { SignInPageBase } from './sign-in-page-base';

/**
 * Looks an account up before it signs the guest in. An unverified address gets a verification mail instead, and an
 * account of the brand's former app is moved first. An answer that comes after the guest has left shows nothing.
 */
@Component({
  selector: 'app-custom-sign-in-page',
  templateUrl: './custom-sign-in-page.component.html',
  styleUrl: './custom-sign-in-page.component.css',
  imports: [
    BusyDirective,
    CustomFooterComponent,
    CustomLoyaltyMigrationComponent,
    CustomSignInComponent,
    DishComponent,
    IonContent,
    TranslatePipe,
  ],
  providers: [PageVisit],
})
export class CustomSignInPageComponent extends SignInPageBase {
  private readonly api = inject(LocalApiHelperService);
  private readonly appStateActions = inject(AppStateActions);
  private readonly emailConfirmation = inject(EmailConfirmationDialog);
  private readonly heading = viewChild.required<ElementRef<HTMLElement>>('heading');
  private readonly signInForm = viewChild(CustomSignInComponent);
  /** Pending until the flow's dialog closes, so that Enter can't submit again while the dialog opens. */
  private readonly flow = new SingleRequest();
  /** Whether a request to move the account has failed without being refused. */
  private mayHaveMoved = false;

  protected readonly loading = signal<Promise<unknown> | null>(null);
  /** What the form last submitted in this visit. The migration uses its address. */
  protected readonly login = signal<EmailLogin | null>(null);
  protected readonly isLoyaltyMigrationStep = signal(false);
  protected readonly migrationErrorMessage = signal('');

  override ionViewDidLeave(): void {
    this.setLoginData(null);
    this.hideLoyaltyMigrationStep();
    super.ionViewDidLeave();
  }

  protected startLoginFlow(login: EmailLogin, form: CustomSignInComponent): Promise<void> {
    const visit = this.visit.current();
    return this.flow.run(async () => {
      this.setLoginData(login);
      try {
        const unverifiedToken = await this.showBusy(this.signInOrSendVerification(login, form));
        if (unverifiedToken && !visit.hasEnded()) await this.openEmailConfirmationModal(unverifiedToken);
      } catch (failure) {
        if (visit.hasEnded()) return;
        const body = bodyOf(failure);
        if (awaitsMigration(body)) this.showLoyaltyMigrationStep();
        else void form.handleError(body);
      }
    });
  }

  protected migrateUser(email: string, migration: Migration): Promise<void> {
    const visit = this.visit.current();
    return this.flow.run(async () => {
      this.resetErrors();
      try {
        const { access_token } = await this.showBusy(this.moveAccount(email, migration));
        if (visit.hasEnded()) return;
        // The dialog gives the focus back to where it was, and by then the step's fields are gone.
        this.heading().nativeElement.focus({ preventScroll: true });
        await this.openEmailConfirmationModal(access_token.token);
      } catch (failure) {
        this.migrationErrorMessage.set(migrationFailureText(failure));
      }
    });
  }

  private setLoginData(login: EmailLogin | null): void {
    this.login.set(login);
  }

  private showBusy<T>(work: Promise<T>): Promise<T> {
    this.loading.set(work);
    return work;
  }

  /** For an unverified address, gives the token that authorises further verification mails. It is never stored. */
  private async signInOrSendVerification(
    login: EmailLogin,
    form: CustomSignInComponent,
  ): Promise<string | null> {
    const requireNewest = this.appStateActions.beginSignIn();
    const { user, access_token } = await firstValueFrom(this.api.loginUser(login));
    requireNewest();
    if (user.email_verified) {
      await this.authenticate(login, form);
      return null;
    }
    await this.sendVerificationEmail(access_token.token);
    return access_token.token;
  }

  private async authenticate({ email, password }: EmailLogin, form: CustomSignInComponent): Promise<void> {
    await this.appStateActions.authenticate(new Login({ login: email, password }), form.getCaptchaValue());
    // A guest who has left and come back meanwhile has a new form, and must not be left in front of it.
    (this.signInForm() ?? form).hanleSuccess();
  }

  private sendVerificationEmail(token: string): Promise<unknown> {
    return firstValueFrom(this.api.sendVerificationEmail(token));
  }

  private async openEmailConfirmationModal(token: string): Promise<void> {
    await this.emailConfirmation.open(token);
    this.hideLoyaltyMigrationStep();
  }

  /** After a lost answer the account may have moved, and a repeat is refused. Then the new password opens it. */
  private async moveAccount(email: string, migration: Migration): Promise<LoyaltyLoginReply> {
    try {
      return await firstValueFrom(this.api.migrateUser({ email, ...migration }));
    } catch (failure) {
      this.mayHaveMoved ||= isOutage(failure);
      if (!this.mayHaveMoved) throw failure;
      const lookup = this.api.loginUser({ email, password: migration.password });
      return firstValueFrom(lookup).catch(() => Promise.reject(failure));
    }
  }

  private showLoyaltyMigrationStep(): void {
    this.mayHaveMoved = false;
    this.resetErrors();
    this.isLoyaltyMigrationStep.set(true);
  }

  private hideLoyaltyMigrationStep(): void {
    this.isLoyaltyMigrationStep.set(false);
  }

  private resetErrors(): void {
    this.migrationErrorMessage.set('');
  }
}

/**
 * The loyalty requests fail with the HTTP failure; `authenticate` fails with its body already. Without its status, the
 * message of a failed server would read like a refusal.
 */
const bodyOf = (failure: unknown): unknown =>
  failure instanceof HttpErrorResponse && failure.status < 500 ? failure.error : failure;
