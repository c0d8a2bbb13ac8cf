import { DestroyRef, Directive, inject, input, output } from '@angular/core';
import { FormControl, FormRecord, Validators } from '@angular/forms';
import { TranslateService } from '@ngx-translate/core';
import { CustomField } from '../../../core/models/basket/basket-parts';
import { isCurbsideField } from '../../../core/ordering/curbside-fields';
import { environment } from '../../../core/settings/environment';
import { AppStateActions } from '../../../state/app/app-state-actions';
import { RootStore } from '../../../state/root-state';
import { SingleRequest } from '../../../widgets/busy/single-request';
import { FormService } from '../../../widgets/forms/form.service';
import { injectDismiss } from '../../../widgets/sheets/inject-dismiss';
import { OrderTypeAlerts } from '../order-type-alerts';

type Answer = FormControl<string | null>;

const controlName = (id: CustomField['id']) => `${id}Curb`;

/** The form with the restaurant's curbside questions. It starts from the answers that are saved when it is made. */
@Directive()
export abstract class CurbsideInfoBase {
  /** The form is a step of a dialog, not a sheet of its own. */
  readonly belongsToSlideGroup = input(false);
  readonly outputSuccess = output<boolean>();

  protected readonly alerts = inject(OrderTypeAlerts);
  protected readonly dismissSheet = injectDismiss();
  private readonly actions = inject(AppStateActions);
  private readonly formService = inject(FormService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly stateAtStart = inject(RootStore).getValue().appState;

  readonly basket = this.stateAtStart.basket;
  protected readonly questions = this.basket?.customfields?.filter(isCurbsideField) ?? [];
  readonly curbsideForm = this.createForm();
  protected readonly saving = new SingleRequest();

  getControl(id: CustomField['id']): Answer | undefined {
    return this.curbsideForm.controls[controlName(id)];
  }

  async submit(): Promise<void> {
    if (this.curbsideForm.invalid) return this.formService.dirtyForm(this.curbsideForm);
    await this.saving.run(() => this.save());
  }

  handleDismiss(result: boolean): void {
    if (!this.belongsToSlideGroup()) this.dismissSheet(result);
    else if (!this.destroyRef.destroyed) this.outputSuccess.emit(result);
  }

  private createForm(): FormRecord<Answer> {
    const controls = this.questions.map(({ id, value, isrequired }) => [
      controlName(id),
      new FormControl(value ?? '', isrequired ? Validators.required : null),
    ]);
    return new FormRecord<Answer>(Object.fromEntries(controls));
  }

  /** Every custom field of the basket with the form's answers. They are copies: what is refused stays out of the store. */
  private updateValues(): CustomField[] {
    return (this.basket?.customfields ?? []).map(
      (field) => new CustomField({ ...field, value: this.getControl(field.id)?.value ?? field.value }),
    );
  }

  private async save(): Promise<void> {
    if (!this.basket) return this.handleDismiss(false);
    try {
      for (const field of this.updateValues()) await this.actions.setCustomField(field, this.basket.id);
      this.handleDismiss(true);
    } catch (failure) {
      this.handleDismiss(false);
      void this.alerts.showFailure(failure);
    }
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly translate = inject(TranslateService);

  readonly selectedLocation = this.stateAtStart.selectedLocation;
  readonly buttonText = 'Save';

  /** Leaves without saving. An order with open questions goes back to pickup, unless the brand insists on curbside. */
  async dismissModal(): Promise<void> {
    const hasOpenQuestions = this.basket?.customfields?.some(({ value }) => !value);
    if (hasOpenQuestions && !environment.stronglySuggestCurbside) await this.actions.makePickup();
    this.handleDismiss(false);
  }

  /** What the restaurant tells guests about the handoff, else the app's own words. */
  findHandoffInstructions(): string | undefined {
    const { basket } = this;
    const labels = this.selectedLocation?.labels;
    if (!basket) return undefined;
    if (!labels?.length) {
      if (basket.isCurbside()) return this.translate.instant('Order.curbside_please_call');
      return this.translate.instant(
        `Order.handoff_instructions.${basket.isDelivery() ? 'delivery' : 'pickup'}`,
      );
    }
    return labels.find(
      ({ key }) =>
        key.includes(String(basket.deliverymode)) &&
        key.includes('instructions') &&
        (basket.isCurbside() || !key.includes('curbside')),
    )?.value;
  }
}
