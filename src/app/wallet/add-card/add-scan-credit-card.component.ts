import {
  type AfterViewInit,
  Component,
  DestroyRef,
  type ElementRef,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { failureText } from '../../accounts/forms/failure-text';
import { FormNoticeComponent } from '../../accounts/forms/form-notice.component';
import { keyboard } from '../../native/screen/keyboard';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { LocalApiHelperService } from '../../state/wallet/local-api-helper.service';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { IconComponent } from '../../widgets/icon.component';
import { injectDismiss } from '../../widgets/sheets/inject-dismiss';
import { HostedContent } from './hosted-content';
import { VaultFrame } from './vault-frame';
import type { VaultAnswer } from './vault-messages';

/**
 * The dialog in which a guest types a card into the card vault's page. It closes with the `VaultAnswer` of a card that
 * is used once, the saved `PaymentCard`, the failure of saving it, or nothing.
 */
@Component({
  selector: 'app-add-scan-credit-card',
  templateUrl: './add-scan-credit-card.component.html',
  styleUrl: './add-scan-credit-card.component.css',
  imports: [BusyDirective, FormNoticeComponent, IconComponent, TranslatePipe],
  providers: [VaultFrame],
})
export class AddScanCreditCardComponent implements AfterViewInit {
  /** Saves the card without asking. */
  readonly saveToPunchh = input<boolean | undefined>(false);
  readonly setToPreferred = input(true);

  private readonly content = inject(HostedContent);
  private readonly vault = inject(VaultFrame);
  private readonly api = inject(LocalApiHelperService);
  private readonly appStateActions = inject(AppStateActions);
  private readonly localAppStateActions = inject(LocalAppStateActions);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly authentication = toSignal(inject(AppStateSelectors).authentication);
  private readonly dismiss = injectDismiss();
  private readonly frame = viewChild.required<ElementRef<HTMLIFrameElement>>('frame');
  private isClosed = false;

  protected readonly frameId = `creditCardFormPlaceholder_${Math.random().toString(36).slice(7)}`;
  protected readonly iframeLoadBuffer = computed(() => this.vault.state() === 'loading');
  protected readonly showErrorState = computed(() => this.vault.state() === 'failed');
  protected readonly showSaveButton = computed(
    () => this.vault.state() === 'ready' && !this.saveToPunchh() && !!this.authentication(),
  );
  protected readonly saveForm = signal(true);
  protected readonly isSaving = signal(false);

  constructor() {
    // Only iOS has the bar with the keyboard's "Done" button.
    keyboard.setAccessoryBarVisible({ isVisible: true }).catch(() => {});
    this.vault.answers.pipe(takeUntilDestroyed()).subscribe((answer) => this.takeAnswer(answer));
  }

  ngAfterViewInit(): void {
    const frame = this.frame().nativeElement;
    this.content.get().then(
      (content) => this.vault.setFrame(frame, content),
      () => this.vault.fail(),
    );
  }

  protected dismissModal(result?: unknown): void {
    this.isClosed = true;
    this.vault.close();
    this.dismiss(result);
  }

  private takeAnswer(answer: VaultAnswer): void {
    this.content.discardSoon();
    if (answer.response_text !== 'APPROVAL') return;
    // A second approval, after a double press, would save the card twice.
    this.vault.close();
    if (this.saveToPunchh() || (this.showSaveButton() && this.saveForm())) void this.saveCard(answer);
    else this.dismissModal(answer);
  }

  /** When the guest closes the dialog meanwhile, the opener hears nothing; wallet and guest still learn the outcome. */
  private async saveCard({ one_time_token, card_holder_name }: VaultAnswer): Promise<void> {
    const isOpen = () => !this.isClosed && !this.destroyRef.destroyed;
    this.isSaving.set(true);
    try {
      const card = await this.api.addNewCreditCard(one_time_token, card_holder_name, this.setToPreferred());
      if (isOpen()) this.dismissModal(card);
      else await this.localAppStateActions.getPaymentMethods();
    } catch (failure) {
      if (isOpen()) this.dismissModal(failure);
      else this.showFailure(failure);
    }
  }

  private showFailure(failure: unknown): void {
    this.appStateActions.openAlertModalWith(
      this.translate.instant('Error.something_wrong'),
      failureText(failure),
      this.translate.instant('Common.Labels.close'),
    );
  }
}
