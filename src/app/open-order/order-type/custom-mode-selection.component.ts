/*
 * Leads the guest through the order-type dialog and decides which step follows which. The base
 * class holds the current step and the saving of the handoff mode, while the time and curbside
 * components save their own parts. Each forward move waits for its save, and one shared `saving`
 * guard blocks going back meanwhile. The dialog closes with true after the time step, or after the
 * car questions for a curbside order.
 */
import { Component, type ElementRef, computed, inject, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Basket } from '../../core/models/basket/basket';
import { customFieldsComplete } from '../../core/ordering/curbside-fields';
import { BusyDirective } from '../../widgets/busy/busy.directive';
import { SingleRequest } from '../../widgets/busy/single-request';
import { DishComponent } from '../../widgets/dish.component';
import { IconComponent } from '../../widgets/icon.component';
import { ignoreStrayClicks } from '../../widgets/ignore-stray-clicks';
import { SheetCloseComponent } from '../../widgets/sheets/sheet-close.component';
import { addressLine } from '../address-line';
import { HoursRingComponent } from '../hours-ring.component';
import { CustomCurbsideInfoComponent } from './curbside/custom-curbside-info.component';
import { CustomDeliveryOfferComponent } from './custom-delivery-offer.component';
import { CustomHandoffSelectionComponent } from './handoff/custom-handoff-selection.component';
import { HandoffAvailabilityService } from './handoff/handoff-availability.service';
import { ModeSelectionBase, type OrderTypeStep } from './mode-selection-base';
import { CustomTimeSelectionComponent } from './time/custom-time-selection.component';

/** The order-type dialog in three steps: handoff, time and, for curbside, the car. Each is saved before the next shows. */
@Component({
  selector: 'app-custom-mode-selection',
  templateUrl: './custom-mode-selection.component.html',
  styleUrl: './custom-mode-selection.component.css',
  imports: [
    BusyDirective,
    CustomCurbsideInfoComponent,
    CustomDeliveryOfferComponent,
    CustomHandoffSelectionComponent,
    CustomTimeSelectionComponent,
    DishComponent,
    HoursRingComponent,
    IconComponent,
    SheetCloseComponent,
    TranslatePipe,
  ],
})
export class CustomModeSelectionComponent extends ModeSelectionBase {
  private readonly handoffAvailabilityService = inject(HandoffAvailabilityService);
  private readonly title = viewChild<ElementRef<HTMLElement>>('title');

  protected readonly addressLine = addressLine;
  protected readonly saving = new SingleRequest();
  /** The side from which the step slides in; the first one comes with the sheet. */
  protected readonly direction = signal<'forward' | 'back' | null>(null);

  /**
   * Both later steps can offer the way back, but not for a delivery order, nor when the service
   * reports an unavailable handoff mode for the basket.
   */
  readonly showBackButton = computed(() => {
    const basket = this.basket();
    return (
      this.currentMode() !== 'handoff' &&
      !basket?.isDelivery() &&
      !this.handoffAvailabilityService.hasUnavailableHandoffMode(basket)
    );
  });
  protected readonly storeAddress = computed(() => addressLine(this.selectedLocation() ?? {}));

  constructor() {
    super();
    ignoreStrayClicks();
  }

  /**
   * Moves on only when the save gives a truthy result. After a refusal the step stays, showing the
   * reason and the stored mode.
   */
  override async setHandoffInBasket(): Promise<void> {
    if (await this.saving.run(() => this.saveHandoff())) this.showStep('time', 'forward');
  }

  async updateOrderTimeInBasket(): Promise<void> {
    // If the time component isn't rendered, the optional call gives undefined and the dialog stays
    // where it is.
    if (!(await this.saving.run(async () => this.timeSelectionComponent()?.save()))) return;
    // The basket is read after the save, so the choice of the next step rests on the stored order.
    if (this.basket()?.isCurbside()) this.showStep('curbside-info', 'forward');
    else this.dismissModal(true);
  }

  /**
   * Ignored during a save, which would otherwise finish later and push the guest forward again
   * from the step just reopened.
   */
  previousSlide(step: OrderTypeStep): void {
    if (!this.saving.isPending()) this.showStep(step, 'back');
  }

  /**
   * The dialog closes with false before anything else opens. A pickup order then gets the question
   * about delivery, and an order in another mode goes to the pickup page.
   */
  dismissAndSwitchHandoffMode(basket: Basket): void {
    this.dismissModal(false);
    void (basket.isPickup()
      ? this.confirmSwitchToDelivery()
      : this.router.navigateByUrl('/order/actions/pickup'));
  }

  /**
   * Keeps the kind of order and changes the place: pickup leads to the pickup page, every other
   * mode to the delivery page.
   */
  dismissAndChangeLocation(basket: Basket): void {
    this.dismissModal(false);
    void this.router.navigateByUrl(`/order/actions/${basket.isPickup() ? 'pickup' : 'delivery'}`);
  }

  confirmSwitchToDelivery(): Promise<void> {
    return this.alerts.confirmSwitchToDelivery();
  }

  /**
   * Both signals are set in the same turn, so the new step renders with its direction already
   * known.
   */
  private showStep(step: OrderTypeStep, direction: 'forward' | 'back'): void {
    this.direction.set(direction);
    this.currentMode.set(step);
    // The button that had the focus goes with its step.
    this.title()?.nativeElement.focus();
  }

  // The platform's interface: nothing in this app uses what follows.

  customFieldsComplete(): boolean {
    return customFieldsComplete(this.basket());
  }
}
