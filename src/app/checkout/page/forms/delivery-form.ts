import { Injectable, InjectionToken, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { TranslateService } from '@ngx-translate/core';
import type { Basket } from '../../../core/models/basket/basket';
import { DeliveryAddress } from '../../../core/models/basket/basket-parts';
import { AppStateActions } from '../../../state/app/app-state-actions';
import { noAngleBracketsValidator } from '../../../widgets/forms/no-angle-brackets-validator';

/** What a brand asks of delivery instructions. */
export const InstructionRules = new InjectionToken<{ maxLength: number; validators: ValidatorFn[] }>(
  'InstructionRules',
  { factory: () => ({ maxLength: 128, validators: [] }) },
);

const buildingInstructionsLength = 128;

/** What the driver is told. */
@Injectable()
export class DeliveryForm {
  private readonly actions = inject(AppStateActions);
  private readonly translate = inject(TranslateService);
  private readonly rules = inject(InstructionRules);

  readonly specialInstructionsLength = this.rules.maxLength;
  readonly form = new FormGroup({
    building: new FormControl<string | null>(null, Validators.maxLength(buildingInstructionsLength)),
    specialInstructions: new FormControl<string | null>(null, [
      Validators.maxLength(this.specialInstructionsLength),
      noAngleBracketsValidator(),
      ...this.rules.validators,
    ]),
  });
  readonly instructions = toSignal(this.form.controls.specialInstructions.valueChanges);
  /** Whether the instructions ask for it, so that the driver hears what the screen shows. */
  readonly contactlessDelivery = computed(() => !!this.instructions()?.includes(this.contactlessRequest));
  /** Why the instructions could not be saved. */
  readonly error = signal<string | null>(null);

  fillIn({ deliveryaddress: address }: Basket): void {
    this.form.reset({ building: address?.building, specialInstructions: address?.specialinstructions });
    this.error.set(null);
  }

  /** Puts the request in front of the guest's own text, or takes it out again. */
  toggleContactlessDelivery(): void {
    const { specialInstructions } = this.form.controls;
    const text = specialInstructions.value ?? '';
    // Together they may be too long, which only an edited field says.
    specialInstructions.markAsDirty();
    specialInstructions.setValue(
      this.contactlessDelivery()
        ? text.replace(this.contactlessRequest, '').trim()
        : `${this.contactlessRequest} ${text}`.trim(),
    );
  }

  private get contactlessRequest(): string {
    return this.translate.instant('Common.Labels.delivery_contactless_message');
  }

  /** Only what the guest can see and correct holds an order back. */
  needsCorrection(basket: Basket): boolean {
    return basket.isDelivery() && this.form.controls.specialInstructions.invalid;
  }

  async save(basket: Basket): Promise<void> {
    if (!basket.isDelivery() || this.form.controls.specialInstructions.invalid) return;
    const { building, specialInstructions: specialinstructions } = this.form.getRawValue();
    await this.actions.setDeliveryInstructions(
      new DeliveryAddress({ ...basket.deliveryaddress, id: 0, building, specialinstructions }),
    );
  }
}
