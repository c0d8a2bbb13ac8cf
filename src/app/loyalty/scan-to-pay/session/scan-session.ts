import { computed, signal } from '@angular/core';
import { provesNothing } from '../../../core/http/failures';
import type { PunchhGiftCard } from '../../../core/models/loyalty/loyalty';
import { type PaymentCard, ScanPaymentType, type ScanToken } from '../../../core/models/payment/wallet';
import { type WalletPayment, canPay } from '../../../wallet/payment-rules';
import type { ScanRequest } from '../../../state/wallet/local-api-helper.service';
import { getScanPaymentRequestBody } from './scan-request';
import type { ScanReward } from '../scan-rewards';
import { TokenKeeper, type TokenSource, isLive } from './token-keeper';

/** What a session needs of the app. */
export interface ScanServices extends TokenSource {
  findPreferredPayment(): WalletPayment | null | undefined;
  reportFailure(): void;
  reloadRewards(): void;
  /** Reads the guest's rewards again. False also when they can't be read. */
  isUsedUp(reward: ScanReward): Promise<boolean>;
}

/**
 * One visit to the counter: whether the guest pays, with what, which tip and which reward, and the code that carries
 * all of it. No choice changes without the code following.
 */
export class ScanSession {
  private readonly paying = signal(false);
  private readonly payment = signal<WalletPayment | null>(null);
  private readonly tip = signal('0');
  private readonly reward = signal<ScanReward | null>(null);
  private readonly wallet = signal<WalletPayment[]>([]);
  private readonly walletRead = signal(false);
  private readonly hasWalletFailed = signal(false);
  private readonly needsToken = computed(() => this.paying() || !!this.reward());
  private readonly keeper: TokenKeeper;
  /** Set once the guest or a failure has moved the switch: a wallet that arrives later must not move it back. */
  private readonly isSwitchDecided = signal(false);
  private isPaymentChosen = false;
  private hasEnded = false;
  /** Whether the newest token was asked for by the session itself, since the last one had run out. */
  private isRenewal = false;

  readonly isScanToggled = this.paying.asReadonly();
  /** Until then the switch would say "off", and a moment later turn itself on. */
  readonly isSwitchKnown = computed(() => this.paying() || this.walletRead() || this.isSwitchDecided());
  readonly selectedPayment = this.payment.asReadonly();
  readonly selectedTip = this.tip.asReadonly();
  readonly selectedReward = this.reward.asReadonly();
  readonly hasScanPayment = computed(() => [...this.wallet(), this.payment()].some(canPay));
  readonly needsSetUp = computed(
    () => this.walletRead() && !this.hasWalletFailed() && !this.hasScanPayment(),
  );
  /** The guest may well have a way to pay, but the wallet couldn't be read. */
  readonly isWalletUnknown = computed(() => this.hasWalletFailed() && !this.hasScanPayment());
  readonly isBusy = computed(() => this.keeper.isPending());
  /** What the register reads; without it the page shows the guest's own code. */
  readonly code = computed(() => (this.needsToken() ? this.keeper.token()?.single_scan_code : undefined));

  /** A live token of an earlier visit shows at once. What it carries is unknown, so it is replaced right away. */
  constructor(
    private readonly services: ScanServices,
    keptToken?: ScanToken | null,
  ) {
    this.keeper = new TokenKeeper(
      { issue: (body) => this.issue(body), store: (token) => services.store(token) },
      { onExpired: () => this.handleExpiry(), onFailed: (failure) => this.handleFailure(failure) },
    );
    this.keeper.hold(isLive(keptToken) ? keptToken : null);
    if (isLive(keptToken) && keptToken.type !== ScanPaymentType.BANKED_CURRENCY) this.presetPaying(true);
  }

  /** The guest's own flip of the switch. */
  switchPaying(isOn: boolean): void {
    this.isSwitchDecided.set(true);
    this.setPaying(isOn);
    this.fitCode();
  }

  /** Moves the switch for the guest. Several such moves come in one go, so the code follows only the last. */
  presetPaying(isOn: boolean): void {
    this.setPaying(isOn);
    queueMicrotask(() => this.fitCode());
  }

  choosePayment(payment: WalletPayment): void {
    this.isPaymentChosen = true;
    this.payment.set(payment);
    this.generateNewScan();
  }

  /** Pays with a method that the guest has just added to the wallet. */
  payWithNew(payment: WalletPayment): void {
    this.isPaymentChosen = true;
    this.payment.set(this.findInWallet(payment) ?? payment);
    this.switchPaying(true);
  }

  chooseTip(dollars: string): void {
    this.tip.set(dollars);
    this.generateNewScan();
  }

  /** Null removes the reward. */
  chooseReward(reward: ScanReward | null): void {
    if (this.hasEnded || reward === this.reward()) return;
    this.reward.set(reward);
    this.services.reloadRewards();
    this.generateNewScan();
  }

  /**
   * Takes the wallet's newest records, which arrive part by part. Until the visit's own read is complete, each part picks
   * the preferred method anew. One that the guest has chosen gives way only when it is gone, or turns out to be spent.
   */
  followWallet(cards: PaymentCard[] | null, storedValueCard: PunchhGiftCard | null): void {
    this.wallet.set([...(cards ?? []), ...(storedValueCard?.uuid ? [storedValueCard] : [])]);
    const chosen = this.payment();
    const current = this.findInWallet(chosen) ?? null;
    const isSpent = canPay(chosen) && !canPay(current);
    const isOpen = !this.walletRead() && (!this.isPaymentChosen || isSpent);
    this.payment.set(current && !isOpen ? current : (this.services.findPreferredPayment() ?? null));
    const isFirstPick = !chosen && !this.isSwitchDecided();
    // The wallet arrives in two parts, and the first may be empty: that doesn't undo the guest's own flip.
    const mayPay = this.hasScanPayment() || (this.isSwitchDecided() && !this.walletRead());
    this.presetPaying(mayPay && (this.paying() || isFirstPick));
  }

  /** Once the wallet has answered, paying is on for a guest who has a way to pay; off when it couldn't be read. */
  finishWalletRead({ hasFailed }: { hasFailed: boolean }): void {
    this.walletRead.set(true);
    this.hasWalletFailed.set(hasFailed);
    if (!this.isSwitchDecided()) this.presetPaying(!hasFailed && this.hasScanPayment());
  }

  /** Renews a token that is missing or has expired; timers don't run while the app is in the background. */
  checkScanStillValid(): void {
    if (this.needsToken() && !this.keeper.isPending() && !isLive(this.keeper.token()))
      this.generateNewScan({ isRenewal: true });
  }

  /** Nothing is requested or stored afterwards. */
  end(): void {
    this.hasEnded = true;
    this.keeper.stop();
  }

  private setPaying(isOn: boolean): void {
    const isSwitchedOff = this.paying() && !isOn;
    this.paying.set(isOn);
    if (!isSwitchedOff || this.hasEnded) return;
    this.tip.set('0');
    // A code that pays must not stay on the screen, not even until the reward's own code arrives.
    this.keeper.clear();
  }

  /** Requests a token unless the newest one already carries the choices. */
  private fitCode(): void {
    if (this.needsToken() && !this.keeper.wasRequestedWith(this.requestBody())) this.generateNewScan();
  }

  private generateNewScan({ isRenewal = false } = {}): void {
    if (this.hasEnded) return;
    this.isRenewal = isRenewal;
    void this.keeper.request(this.requestBody());
  }

  /** A renewal is refused once the register has redeemed the reward. The code then goes on without it. */
  private async issue(body: ScanRequest): Promise<ScanToken> {
    const reward = this.isRenewal ? this.reward() : null;
    try {
      return await this.services.issue(body);
    } catch (failure) {
      const isUsedUp = reward && !provesNothing(failure) && (await this.services.isUsedUp(reward));
      if (isUsedUp && reward === this.reward()) this.dropReward();
      throw failure;
    }
  }

  /** Voids the request that is under way, and with it its failure. */
  private dropReward(): void {
    if (this.hasEnded) return;
    this.reward.set(null);
    this.keeper.clear();
    this.fitCode();
  }

  private requestBody() {
    return getScanPaymentRequestBody({
      isPaying: this.paying(),
      payment: this.payment(),
      tip: this.tip(),
      reward: this.reward(),
    });
  }

  private findInWallet(payment: WalletPayment | null): WalletPayment | undefined {
    return this.wallet().find(({ uuid }) => uuid === payment?.uuid);
  }

  private handleExpiry(): void {
    if (this.needsToken()) return this.checkScanStillValid();
    this.keeper.clear();
    this.services.reloadRewards();
  }

  /**
   * Paying goes off. A reward gets one more try by itself when there was a token until now; otherwise it is deselected,
   * since the guest's own code doesn't carry it. A renewal leaves it selected, for the guest hasn't touched anything:
   * the next return to the app asks again.
   */
  private handleFailure(failure: unknown): void {
    const { isRenewal } = this;
    const mayRetry = !!this.keeper.token() && !(isRenewal && provesNothing(failure));
    this.services.reportFailure();
    if (!mayRetry && !isRenewal) this.reward.set(null);
    this.keeper.clear();
    this.isSwitchDecided.set(true);
    this.setPaying(false);
    if (mayRetry && this.needsToken()) this.generateNewScan({ isRenewal });
  }
}
