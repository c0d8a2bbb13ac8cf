/*
 * Equips the shared checkout base with this brand's submission, rules and widgets, and reports
 * payment choices as analytics events. Placing an order, the Apple Pay tap and the entering and
 * leaving of the page come from the base class. The providers sit on the component, so the page
 * and its child components share one set of services.
 */
import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { CustomBasketCardComponent } from '../../basket/basket-card/custom-basket-card.component';
import { menuRoute } from '../../core/ordering/menu-route';
import { showKeyboardBar } from '../../native/screen/keyboard';
import { EventStateActions } from '../../state/events/event-state-actions';
import { PaymentsService } from '../../wallet/payments.service';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { ButtonComponent } from '../../widgets/button/button.component';
import { DishComponent } from '../../widgets/dish.component';
import { FormNoticeComponent } from '../../widgets/fields/form-notice.component';
import { CustomFooterComponent } from '../../widgets/footer/custom-footer.component';
import { ProfanityFilter } from '../../widgets/forms/profanity-filter';
import { IconComponent } from '../../widgets/icon.component';
import { OrderTotalComponent } from '../../widgets/order-total.component';
import { paymentProviders } from '../payment/custom-payment-list';
import { isApplePaymentContainer } from '../payment/rules/billing-schemes';
import { CustomPaymentSectionComponent } from '../payment/section/custom-payment-section.component';
import { paymentSelectedEvent } from '../submit/checkout-events';
import { CustomOrderSubmission } from '../submit/custom-order-submission';
import { OrderSubmission } from '../submit/order-submission';
import { CheckoutBase, checkoutProviders } from './checkout-base';
import { CustomContactFieldsComponent } from './forms/custom-contact-fields.component';
import { CustomDeliveryInstructionsComponent } from './forms/custom-delivery-instructions.component';
import { InstructionRules } from './forms/delivery-form';
import { CustomCheckoutFactsComponent } from './summary/custom-checkout-facts.component';
import { CheckoutPageLineItemComponent } from './summary/custom-checkout-line-items.component';

/**
 * OrderSubmission and InstructionRules are tokens that shared code asks for; they are bound here
 * to what this brand uses.
 */
@Component({
  selector: 'app-custom-checkout',
  templateUrl: './custom-checkout.component.html',
  styleUrl: './custom-checkout.component.css',
  providers: [
    checkoutProviders,
    paymentProviders,
    { provide: OrderSubmission, useClass: CustomOrderSubmission },
    {
      provide: InstructionRules,
      // The factory runs in an injection context, which is what allows inject() inside it.
      // Delivery instructions may have 50 characters and must pass the profanity check.
      useFactory: () => ({ maxLength: 50, validators: [inject(ProfanityFilter).profanityValidator()] }),
    },
  ],
  imports: [
    BusyDirective,
    ButtonComponent,
    CheckoutPageLineItemComponent,
    OrderTotalComponent,
    CustomBasketCardComponent,
    CustomCheckoutFactsComponent,
    CustomContactFieldsComponent,
    CustomDeliveryInstructionsComponent,
    CustomFooterComponent,
    CustomPaymentSectionComponent,
    DishComponent,
    FormNoticeComponent,
    IconComponent,
    IonContent,
    RouterLink,
    TranslatePipe,
  ],
})
export class CustomCheckoutComponent extends CheckoutBase {
  private readonly events = inject(EventStateActions);
  private readonly paymentDialogs = inject(PaymentsService);

  /**
   * Follows the selected location, so the link changes along with it.
   */
  protected readonly menuLink = computed(() => menuRoute(this.selectedLocation()));
  /**
   * Empty as long as there is no Apple Pay, so the template can loop over it without a check of
   * its own.
   */
  protected readonly applePayContainers = computed(() =>
    this.payments.applePayExists() ? this.payments.paymentContainers().filter(isApplePaymentContainer) : [],
  );

  /**
   * takeUntilDestroyed() without an argument works only in an injection context, so the
   * subscription belongs here and not in a page hook.
   */
  constructor() {
    super();
    showKeyboardBar();
    this.payments.selections.pipe(takeUntilDestroyed()).subscribe(({ type }) => {
      // Read at the moment of the choice, since the basket can change during a visit. Without one
      // there is nothing to report.
      const basket = this.basket();
      if (basket) this.events.genericEvent(paymentSelectedEvent(basket, type));
    });
  }

  /**
   * Waits until the page has fully opened, so that loading the dialogs does not compete with its
   * transition.
   */
  ionViewDidEnter(): void {
    this.paymentDialogs.preloadDialogs();
  }
}
