/*
 * Lets a guest send one message about a placed order and shows whether the restaurant has it.
 * Whether the order is in manual fire mode decides the texts, the test for what the restaurant
 * knows and the request that goes out. A press runs that request through SingleRequest. Success
 * records the order's id, which flips restaurantKnows and swaps the button for the notice; failure
 * puts an error in place of the prompt and leaves the button for another try.
 */
import { Component, type ElementRef, computed, inject, input, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { extractErrorMessage } from '../../core/http/failures';
import { Order } from '../../core/models/order/order';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { SingleRequest } from '../../widgets/busy/single-request';
import { IconComponent } from '../../widgets/icon.component';

const curbsideTexts = {
  prompt: 'Arrival.curbside_prompt',
  button: 'Arrival.curbside_button',
  done: 'Arrival.curbside_done',
};
const heldTexts = { prompt: 'Arrival.held_prompt', button: 'Arrival.held_button', done: 'Arrival.held_done' };

/** Tells the restaurant that the guest waits outside, or that it shall start on an order that it holds. */
@Component({
  selector: 'app-custom-curbside-notifications',
  imports: [IconComponent, TranslatePipe],
  template: `
    <div #outcome role="status" tabindex="-1">
      @if (restaurantKnows()) {
        <p class="notice">
          <svg type="check-circle-filled"></svg>
          {{ texts().done | translate }}
        </p>
      }
    </div>
    @if (!restaurantKnows()) {
      @if (failure(); as text) {
        <p class="notice notice--error" role="alert">
          <svg type="warning"></svg>
          {{ text }}
        </p>
      } @else {
        <p class="soft">{{ texts().prompt | translate }}</p>
      }
      <button
        class="btn btn--primary btn--wide"
        type="button"
        [attr.aria-busy]="request.isPending()"
        (click)="notifyRestaurant()"
      >
        {{ texts().button | translate }}
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    [role='status'] {
      outline: none;
    }
    .notice {
      font-weight: 600;
    }
    .notice .icon {
      width: var(--icon-16);
      height: 1lh;
    }
    [role='status'] .icon {
      color: var(--color-open);
    }
    .btn {
      margin-top: var(--space-8);
    }
  `,
})
export class CustomCurbsideNotificationsComponent {
  readonly orderResponse = input.required<Order>();
  readonly location = input<Restaurant | null>();

  private readonly actions = inject(AppStateActions);
  private readonly translate = inject(TranslateService);
  /**
   * Undefined until the selector has emitted, which restaurantKnows has to allow for.
   */
  private readonly arrivals = toSignal(inject(AppStateSelectors).curbsideArrivalOrders);
  /**
   * The element stands outside the template's conditions, so the required query finds it in either
   * state, and it can take the focus before the notice is in it.
   */
  private readonly outcome = viewChild.required<ElementRef<HTMLElement>>('outcome');
  /** The order shows its new state only once it has been read again. */
  private readonly notifiedOrderId = signal<string | null | undefined>(undefined);

  protected readonly request = new SingleRequest();
  protected readonly failure = signal<string | null>(null);
  protected readonly texts = computed(() =>
    this.orderResponse().inManualFireMode() ? heldTexts : curbsideTexts,
  );
  /**
   * The id recorded here comes first, because the order's own fields lag behind. A held order then
   * counts as known at exactly 'In Progress', and the arrivals are not consulted for it. For other
   * orders 'Arrived' in any letter case will do, or an arrival with the same oloid.
   */
  protected readonly restaurantKnows = computed(() => {
    const order = this.orderResponse();
    if (order.id === this.notifiedOrderId()) return true;
    if (order.inManualFireMode()) return order.status === 'In Progress';
    return (
      order.arrivalstatus?.toLowerCase() === 'arrived' ||
      !!this.arrivals()?.some(({ oloid }) => oloid === order.oloid)
    );
  });

  protected async notifyRestaurant(): Promise<void> {
    // Read once, so that the id recorded after the wait belongs to the order that was sent, even
    // if the input has changed meanwhile.
    const order = this.orderResponse();
    await this.request.run(async () => {
      try {
        await this.send(order);
        // An earlier error stays on show during a new attempt and goes once that has succeeded.
        this.failure.set(null);
        this.notifiedOrderId.set(order.id);
        // The button goes, and would take the focus with it.
        this.outcome().nativeElement.focus({ preventScroll: true });
      } catch (failure) {
        this.failure.set(extractErrorMessage(failure) ?? this.translate.instant('Arrival.not_sent'));
        // The restaurant may know all the same, which the order will show. If this read fails too, the button stays.
        this.actions.getRecentOrders(true).catch(() => {});
      }
    });
  }

  private send(order: Order): Promise<unknown> {
    if (!order.inManualFireMode()) return this.actions.sendCurbsideArrivalEventToAPI(order);
    // The request depends on the restaurant, which a checkout's answer comes without.
    const restaurant = order.restaurant ?? this.location();
    // The copy takes the restaurant and leaves the input's object as it is. It starts from a new
    // Order because a plain object spread would lose the class's methods.
    return this.actions.submitManualFire(Object.assign(new Order(), order, { restaurant }));
  }
}
