import { Injectable, computed, inject, signal } from '@angular/core';
import { PunchhGiftCard } from '../../core/models/loyalty/loyalty';
import { PaymentCard } from '../../core/models/payment/wallet';
import { sameGuest } from '../../state/app/same-guest';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { RootStore } from '../../state/root-state';
import { reloadCardOf } from '../payment-rules';
import { PaymentsService } from '../payments.service';
import { WalletWrites } from '../wallet-writes';

/** The auto-reload switch. It shows the guest's flip while that is carried out, and otherwise what the wallet says. */
@Injectable()
export class AutoReload {
  private readonly payments = inject(PaymentsService);
  private readonly writes = inject(WalletWrites);
  private readonly localActions = inject(LocalAppStateActions);
  private readonly store = inject(RootStore);

  private readonly chargedCard = computed(() =>
    reloadCardOf(this.payments.glimmets(), this.payments.creditCards()),
  );
  private readonly pendingFlip = signal<{ isOn: boolean } | null>(null);
  private lastFlip: Promise<void> = Promise.resolve();

  readonly isOn = computed(() => this.pendingFlip()?.isOn ?? !!this.chargedCard());
  readonly selectedGlimmetsReloadCard = computed(() => (this.isOn() ? this.chargedCard() : undefined));

  /**
   * Flips take turns, and one that a later flip has overtaken is dropped. So is switching on, which opens a dialog, when
   * the guest has moved on by the time of its turn. Never rejects.
   */
  flip(isOn: boolean, hasMovedOn = () => false): Promise<void> {
    const flip = { isOn };
    const isSameGuest = sameGuest(this.store);
    const isLatest = () => this.pendingFlip() === flip;
    this.pendingFlip.set(flip);
    this.lastFlip = this.lastFlip.then(async () => {
      const card = this.payments.glimmets();
      const isWanted = isLatest() && isSameGuest() && !(isOn && hasMovedOn());
      if (card && isWanted && isOn !== !!this.chargedCard()) {
        const result = await (isOn ? this.switchOn(card) : this.writes.setAutoReload(card, null)).catch(
          (failure: unknown) => failure,
        );
        if (isSameGuest()) this.adopt(result);
      }
      if (isLatest()) this.pendingFlip.set(null);
    });
    return this.lastFlip;
  }

  /** Gives the result of the last dialog. A guest without a saved card adds one first. */
  private async switchOn(card: PunchhGiftCard): Promise<unknown> {
    if (!this.payments.creditCards().length) {
      const { data } = await this.payments.creditDebitModal(true);
      if (!(data instanceof PaymentCard)) return data;
    }
    return (await this.payments.selectReloadGlimmetsCard(card)).data;
  }

  private adopt(result: unknown): void {
    if (result instanceof PunchhGiftCard) this.localActions.setGlimmetsInfo(result);
    else if (result) this.payments.handleErrorResponse(result);
  }
}
