import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { metadataValue } from '../../core/models/menu/metadata';
import { FoodComponent } from '../../widgets/food.component';
import { IconComponent } from '../../widgets/icon.component';
import { CustomQuantitySelectorComponent } from '../../widgets/quantity-selector/custom-quantity-selector.component';
import { GroupNode, type OptionNode } from '../product-form/form-nodes';
import { supportsChoiceQuantities } from '../product-form/rules/group-rules';
import { CheckboxCardBase } from './checkbox-card-base';
import { labelId, optionInputId } from './option-names';

export const defaultOptionImage = '/assets/images/default/modifier-default.png';

/** One choice of the product page: a size, a row, or a card that stands for a group in a dialog. */
@Component({
  selector: 'app-custom-checkbox-card-pdp',
  imports: [NgTemplateOutlet, FoodComponent, IconComponent, CustomQuantitySelectorComponent],
  templateUrl: './custom-checkbox-card-pdp.component.html',
  styleUrl: './custom-checkbox-card-pdp.component.css',
})
export class CustomCheckboxCardPdpComponent extends CheckboxCardBase {
  /** A size shows the product; all other layouts show the option. */
  readonly image = input<string | null>();
  readonly secondSublabel = input<string | null>();
  readonly cost = input<string | null>();
  readonly cals = input<number | null>();
  /** 0 is small, 1 medium, 2 large. */
  readonly pillSizeIndex = input(2);
  /** Whether the accordion that holds the row is open. */
  readonly expanded = input<boolean>();

  protected readonly layouts = {
    pill: 'pillLayout',
    childrenModal: 'renderChildrenModalLayout',
    accordion: 'accordionLayout',
    modalOption: 'modalOptionLayout',
  };
  protected readonly defaultImage = defaultOptionImage;
  protected readonly labelId = computed(() => labelId(this.label()));
  protected readonly isAccordion = computed(() =>
    [this.layouts.accordion, this.layouts.modalOption].includes(this.layout()),
  );
  protected readonly isInputDisabled = computed(() => {
    if (!this.isAccordion()) return this.isBlocked();
    return this.isRadioButton() ? this.disabled() : this.isGroupFull();
  });
  /** The backend refuses a quantity in a group that doesn't count its options. */
  protected readonly hasStepper = computed(() => {
    const option = this.option()?.value;
    if (!option || !supportsChoiceQuantities(option)) return false;
    const needsSeveral = option.minchoicequantity > 1 || option.minaggregatequantity > 1;
    const offersSeveral = option.maxselects !== 1 || needsSeveral;
    return offersSeveral && this.isChecked() && !this.isAccordion() && !this.hideQuantitySelector();
  });
  /** Arrow keys choose among radio buttons of one name; one that opens a dialog stays out of their way. */
  protected readonly inputName = computed(() => {
    const option = this.option()?.value;
    return this.enableModalClick() ? `option-${option?.id}` : `group-${option?.optiongroup_id}`;
  });

  handleUniqueId(control: OptionNode): string | undefined {
    return optionInputId(control.value);
  }

  override toggle(event?: Event): void {
    if (this.isBlocked()) {
      event?.preventDefault();
      event?.stopPropagation();
    } else if (!this.option() || this.option()?.value.maxaggregatequantity) {
      super.toggle(event);
    }
  }

  enterControl(event: Event): void {
    this.option()?.controls.selected.setValue(true);
    event.preventDefault();
    event.stopPropagation();
  }

  protected clickRow(event: Event): void {
    const isUnticking = this.isAccordion() && !this.isRadioButton() && this.isChecked();
    if (this.enableModalClick() && !isUnticking && !this.isBlocked()) this.modalClick(event);
    else this.toggle(event);
  }

  /** Browsers make no click of the space bar on a chosen radio button, which here reopens the dialog. */
  protected reopenByKey(event: Event): void {
    if (this.isRadioButton() && this.isChecked()) this.modalClick(event);
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly single = input(false);
  readonly priceAndCalModifier = input<unknown>();
  readonly parentControl = input<unknown>();

  /** For a group with a discount and one chosen option: that option's price before the discount. */
  findOriginalPrice(): number | '' | undefined {
    const group = this.control();
    if (!(group instanceof GroupNode)) return '';
    const discount = metadataValue(group.value.metadata, 'discount');
    const chosen = group.value.options.filter(({ selected }) => selected);
    return discount && chosen.length === 1 ? parseInt(discount, 10) + chosen[0].cost : undefined;
  }
}
