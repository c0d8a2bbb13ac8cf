import { inject, signal } from '@angular/core';
import { OloOrderingService } from '../../core/clients/ordering-client';
import { timeLimits } from '../../core/http/time-limits';
import { CardValidationResult, type CardVaultToken } from '../../core/models/payment/payment-parts';
import { environment } from '../../core/settings/environment';
import { TemplateService } from '../../device/script-loader';
import {
  type CardFields,
  type CardFormValues,
  type CardPaymentFields,
  type CardProvider,
  InvalidCardFields,
  requireValid,
} from './card-provider';
import {
  type InlineVault,
  type ValidationReport,
  type VaultSuccess,
  outsideScripts,
} from './outside-scripts';
import { ScriptAnswers } from './script-answers';

/** The card vault's inline fields, which turn the typed card into aliases. */
export class VaultFields implements CardProvider {
  /** The aliases of the card that was checked last. */
  readonly tokenizedTransaction = signal<CardVaultToken | null>(null);
  readonly transactionData = signal<CardValidationResult | null>(null);

  private readonly scripts = inject(TemplateService);
  private readonly ordering = inject(OloOrderingService);
  private readonly transactions = new ScriptAnswers<VaultSuccess>();
  private vault?: InlineVault;

  async setUp({ cardHostId, cvvHostId, look }: CardFields, signal: AbortSignal): Promise<void> {
    await this.scripts.loadScript(environment.pciProxyJs);
    // The vault serves one pair of fields at a time: an entry that has gone must not take it from the next.
    signal.throwIfAborted();
    const vault = outsideScripts.Inline;
    if (!vault) throw new Error("The card vault's script did not load.");

    const readiness = new ScriptAnswers<void>();
    await readiness.ask(() => {
      vault.initTokenize(environment.pciProxyMerchantId, {
        cardNumber: { placeholderElementId: cardHostId, inputType: 'tel' },
        cvv: { placeholderElementId: cvvHostId, inputType: 'tel' },
      });
      vault.on('ready', () => readiness.resolve());
    }, timeLimits.request);

    for (const [target, css] of Object.entries(look.vault.styles)) vault.setStyle(target, css);
    for (const [field, text] of Object.entries(look.vault.placeholders)) vault.setPlaceholder(field, text);
    vault.on('validate', (report) => report.hasErrors && this.transactions.reject(invalidFieldsOf(report)));
    vault.on('success', (success) => this.transactions.resolve(success));
    this.vault = vault;
  }

  /** The vault checks its fields before the form counts, so that the guest sees all messages at once. */
  async tokenize(form: CardFormValues): Promise<CardPaymentFields> {
    const success = await this.transactions.ask(() => this.vault!.submit(), timeLimits.request);
    requireValid(form);
    const { transactionId } = success;
    const tokens = transactionId ? await this.ordering.getTokenizedTransaction(transactionId) : [];
    const token = tokens.find((each) => each.transactionId === transactionId);
    if (!token) throw new CardNotTokenized();

    this.tokenizedTransaction.set(token);
    this.transactionData.set(new CardValidationResult(success));
    return { cardnumber: token.aliasCC, cvv: token.aliasCVV };
  }
}

/** The vault answered without aliases. There is no message, so the guest reads the general one. */
class CardNotTokenized extends Error {}

const invalidFieldsOf = ({ fields }: ValidationReport) =>
  new InvalidCardFields(Object.keys(fields).filter((name) => !fields[name].valid));
