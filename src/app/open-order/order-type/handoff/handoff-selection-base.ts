import { Directive, computed, inject, linkedSignal } from '@angular/core';
import { outputFromObservable, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { filter, map } from 'rxjs';
import type { Basket } from '../../../core/models/basket/basket';
import { AppStateSelectors } from '../../../state/app/app-state-selectors';

/** The handoff step. It only records the choice; the dialog writes it into the basket. */
@Directive()
export abstract class HandoffSelectionBase {
  readonly basket = toSignal(inject(AppStateSelectors).basket);
  readonly selectedLocation = computed(() => this.basket()?.restaurant);
  readonly supportedHandoffModes = computed(
    () => this.selectedLocation()?.getSupportedHandoffModes(false) ?? [],
  );
  private readonly preset = computed(() => presetFor(this.basket()));
  /** Only a basket with another mode replaces a choice that hasn't been confirmed. */
  readonly selectedHandoff = linkedSignal(() => this.preset());

  presetHandoffMode(): void {
    this.selectedHandoff.set(this.preset());
  }

  selectHandoffOption(mode: string | null): void {
    this.selectedHandoff.set(mode);
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly valueChanged = outputFromObservable(
    toObservable(this.selectedHandoff).pipe(
      filter(Boolean),
      map(() => true),
    ),
  );
}

/** A new basket is a pickup basket also where the restaurant has no pickup. */
function presetFor(basket: Basket | null | undefined): string | null {
  if (basket?.isInStorePickup() && basket.restaurant?.canpickup === false) return null;
  return basket?.getDeliveryMode() ?? null;
}
