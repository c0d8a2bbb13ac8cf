/*
 * Carries a card from the vault's page to the wallet or back to the opener. Once the view exists,
 * the page from `HostedContent` goes to `VaultFrame`, whose state decides what the dialog shows
 * and whose answers arrive in `takeAnswer`. An approved card is either saved through
 * `WalletChange`, which closes the dialog with the outcome, or returned as it is by
 * `dismissModal`. `VaultFrame` and `WalletChange` belong to one dialog, while `HostedContent` is
 * shared, so that a reopened dialog can reuse the page.
 */
import {
  type AfterViewInit,
  Component,
  type ElementRef,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { showKeyboardBar } from '../../native/screen/keyboard';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { FormNoticeComponent } from '../../widgets/fields/form-notice.component';
import { injectDismiss } from '../../widgets/sheets/inject-dismiss';
import { WalletChange } from '../dialogs/wallet-change';
import { WalletSheetComponent } from '../dialogs/wallet-sheet.component';
import { WalletWrites } from '../wallet-writes';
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
  imports: [FormNoticeComponent, TranslatePipe, WalletSheetComponent],
  providers: [VaultFrame, WalletChange],
})
export class AddScanCreditCardComponent implements AfterViewInit {
  /** Saves the card without asking. */
  readonly saveToPunchh = input<boolean | undefined>(false);
  readonly setToPreferred = input(true);

  private readonly content = inject(HostedContent);
  private readonly vault = inject(VaultFrame);
  private readonly change = inject(WalletChange);
  private readonly writes = inject(WalletWrites);
  private readonly authentication = toSignal(inject(AppStateSelectors).authentication);
  private readonly dismiss = injectDismiss();
  private readonly frame = viewChild.required<ElementRef<HTMLIFrameElement>>('frame');

  /**
   * A random suffix keeps the ids of two dialogs apart: "0.4fzyo82mvyr" loses its first seven
   * characters and leaves "82mvyr".
   */
  protected readonly frameId = `creditCardFormPlaceholder_${Math.random().toString(36).slice(7)}`;
  protected readonly iframeLoadBuffer = computed(() => this.vault.state() === 'loading');
  protected readonly showErrorState = computed(() => this.vault.state() === 'failed');
  protected readonly showSaveButton = computed(
    () => this.vault.state() === 'ready' && !this.saveToPunchh() && !!this.authentication(),
  );
  /**
   * Starts ticked, but counts only while the checkbox is shown, so a guest's card isn't saved
   * because of it.
   */
  protected readonly saveForm = signal(true);
  protected readonly isSaving = this.change.isSent;

  constructor() {
    showKeyboardBar();
    // `answers` replays nothing, so the subscription stands before the frame gets its page.
    this.vault.answers.pipe(takeUntilDestroyed()).subscribe((answer) => this.takeAnswer(answer));
  }

  ngAfterViewInit(): void {
    const frame = this.frame().nativeElement;
    // The page may arrive after the dialog has closed; `setFrame` then returns without touching
    // the frame.
    this.content.get().then(
      (content) => this.vault.setFrame(frame, content),
      () => this.vault.fail(),
    );
  }

  protected dismissModal(result?: unknown): void {
    this.vault.close();
    this.dismiss(result);
  }

  private takeAnswer(answer: VaultAnswer): void {
    // Comes before the check because a declined card uses the page up too. The frame goes on
    // listening after a decline, so another card can be tried.
    this.content.discardSoon();
    if (answer.response_text !== 'APPROVAL') return;
    // A second approval, after a double press, would save the card twice.
    this.vault.close();
    // Closing the vault leaves its state at "ready", so `showSaveButton()` still tells whether the
    // guest was asked.
    if (this.saveToPunchh() || (this.showSaveButton() && this.saveForm())) void this.saveCard(answer);
    else this.dismissModal(answer);
  }

  private saveCard({ one_time_token, card_holder_name }: VaultAnswer): Promise<void> {
    return this.change.send(() =>
      this.writes.addCard(one_time_token, card_holder_name, this.setToPreferred()),
    );
  }
}
