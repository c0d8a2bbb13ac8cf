import { Directive, input, model, output } from '@angular/core';
import type { SavedDeliveryAddress } from '../../core/models/account/saved-address';

/** One of the guest's addresses, which can be chosen and confirmed for the delivery. */
@Directive()
export abstract class DeliveryAddressCardBase {
  readonly address = input.required<SavedDeliveryAddress>();
  readonly active = model(false);
  /** Without it there is no button. */
  readonly selectButtonText = input<string>();

  /** The chosen address, or none. */
  readonly activeAddressChange = output<SavedDeliveryAddress | undefined>();
  readonly activeAddressConfirmed = output<SavedDeliveryAddress>();

  toggleActive(): void {
    this.active.update((active) => !active);
    this.activeAddressChange.emit(this.active() ? this.address() : undefined);
  }

  useAddress(): void {
    this.activeAddressConfirmed.emit(this.address());
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly selectButtonCallback = input<() => void>();
}
