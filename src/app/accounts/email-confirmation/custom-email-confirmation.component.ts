import { Component, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { failureText } from '../../core/http/failure-text';
import { LocalApiHelperService } from '../../state/wallet/local-api-helper.service';
import { SingleRequest } from '../../widgets/busy/single-request';
import { ButtonComponent } from '../../widgets/button/button.component';
import { FormNoticeComponent } from '../../widgets/fields/form-notice.component';
import { injectDismiss } from '../../widgets/sheets/inject-dismiss';
import { SheetCloseComponent } from '../../widgets/sheets/sheet-close.component';

/** Asks the guest to verify the e-mail address and sign in again, and offers to send the mail once more. */
@Component({
  selector: 'app-custom-email-confirmation',
  templateUrl: './custom-email-confirmation.component.html',
  styleUrl: './custom-email-confirmation.component.css',
  imports: [ButtonComponent, FormNoticeComponent, SheetCloseComponent, TranslatePipe],
})
export class CustomEmailConfirmationComponent {
  /** The guest's loyalty token, which authorises the mail. */
  readonly access_token = input<string | null>();

  private readonly api = inject(LocalApiHelperService);
  private readonly description = viewChild.required<ElementRef<HTMLElement>>('description');

  protected readonly dismiss = injectDismiss();
  protected readonly request = new SingleRequest();
  protected readonly emailSent = signal(false);
  protected readonly error = signal<string | null>(null);

  protected resend(): Promise<void> {
    return this.request.run(async () => {
      this.error.set(null);
      try {
        await firstValueFrom(this.api.sendVerificationEmail(this.access_token()));
        this.emailSent.set(true);
        // The button that has the focus is about to go.
        this.description().nativeElement.focus();
      } catch (failure) {
        this.error.set(failureText(failure));
      }
    });
  }
}
