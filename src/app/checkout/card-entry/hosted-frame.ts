import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { OloOrderingService } from '../../core/clients/ordering-client';
import { HttpCache } from '../../core/http/cache/http-cache';
import { timeLimits } from '../../core/http/time-limits';
import { Order } from '../../core/models/order/order';
import type { PaymentData } from '../../core/models/payment/payment';
import type { CheckoutPaymentToken } from '../../core/models/payment/payment-parts';
import { environment } from '../../core/settings/environment';
import { TemplateService } from '../../device/script-loader';
import { RootStore } from '../../state/root-state';
import {
  type CardFields,
  type CardFormValues,
  type CardPaymentFields,
  type CardProvider,
  requireValid,
} from './card-provider';
import { type CheckoutFrame, type FrameError, outsideScripts } from './outside-scripts';
import { ScriptAnswers } from './script-answers';

const forcedFailure =
  'PCI forcedOloIframeFailure... this is a dummy test error for QA purposes. The forcedOloIframeFailure flag will be ignored in production and this message will not be rendered.';

/** The ordering provider's hosted checkout frame, which keeps the card and places the order itself. */
export class HostedFrame implements CardProvider {
  private readonly scripts = inject(TemplateService);
  private readonly ordering = inject(OloOrderingService);
  private readonly cache = inject(HttpCache);
  private readonly store = inject(RootStore);
  private readonly router = inject(Router);
  private readonly orders = new ScriptAnswers<object>();
  private access?: { basketId: string | null; token: CheckoutPaymentToken };
  private frame?: CheckoutFrame;

  /** Loads the script and asks for the basket's token; fails when the token is refused. */
  async authorize(): Promise<void> {
    await this.scripts.loadScript(environment.oloCheckoutJs);
    const { queryParamMap } = this.router.routerState.snapshot.root;
    if (!environment.production && queryParamMap.get('forcedOloIframeFailure') === 'true') {
      throw new Error(forcedFailure);
    }
    await this.getAccess();
  }

  async setUp({ cardHostId, cvvHostId, look }: CardFields): Promise<void> {
    const { Olo } = outsideScripts;
    if (!Olo) throw new Error("The hosted checkout's script did not load.");
    const { styles, placeholders, namesBasket } = look.frame;
    const frame = new Olo.CheckoutFrame({ cardElement: cardHostId, cvvElement: cvvHostId });

    const readiness = new ScriptAnswers<void>();
    await readiness.ask(() => {
      frame.initialize({
        brandAccessId: environment.oloCheckoutBrandAccessId,
        ...(namesBasket && { basketGuid: this.access?.basketId }),
        styles,
        cardNumber: { placeholder: placeholders.cardNumber },
        cvv: { placeholder: placeholders.cvv },
      });
      frame.on('ready', () => readiness.resolve());
    }, timeLimits.request);

    frame.on('success', (order) => this.orders.resolve(order));
    frame.on('error', (errors) => this.orders.reject(failureOf(errors)));
    this.frame = frame;
  }

  /** The frame checks the card itself when the order is placed. */
  async tokenize(form: CardFormValues): Promise<CardPaymentFields> {
    requireValid(form);
    return {};
  }

  /** Has no time limit of its own: the checkout still wants to hear of an order that is reported late. */
  async submitOrder(paymentData: PaymentData): Promise<Order> {
    const { basketId, token } = await this.getAccess();
    const order = { ...paymentData, id: basketId, accessToken: token.accesstoken };
    const reply = this.orders.ask(() => this.frame!.submit(order));
    // The frame's request passes none of our interceptors, yet an order changes balances and rewards.
    return new Order(await reply.finally(() => this.cache.expireAll()));
  }

  /** A token serves one basket, for two hours. */
  private async getAccess() {
    const { basket, authentication } = this.store.getValue().appState;
    if (!basket) throw new Error('There is no basket to pay for.');
    if (this.access?.basketId === basket.id && this.access.token.isValid()) return this.access;
    const token = await this.ordering.getOloCheckoutPaymentToken(basket, authentication?.authtoken);
    return (this.access = { basketId: basket.id, token });
  }
}

/**
 * A refusal carries the backend's code. An error without one leaves open whether the order was placed, so it gets the
 * status of a request without an answer.
 */
function failureOf(errors: FrameError[] | FrameError) {
  const { code, description }: FrameError = [errors].flat()[0] ?? {};
  const isRefusal = code !== undefined && code !== null;
  return { code, error: description, validationMessage: description, ...(!isRefusal && { status: 0 }) };
}
