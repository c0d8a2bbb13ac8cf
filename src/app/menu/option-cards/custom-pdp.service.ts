import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { hasMetadata } from '../../core/models/menu/metadata';
import { ProductService } from '../../core/ordering/product.service';
import type { GroupNode, OptionNode } from '../product-form/form-nodes';
import type { OptionValue } from '../product-form/rules/form-values';

/** The price and calorie lines of options, and questions about the groups nested in them. */
@Injectable({ providedIn: 'root' })
export class CustomPdpService {
  /** "+$1.50 | 120 Cal", of the option alone. */
  basicCalorieAndPriceInfo(option?: OptionNode | null): string {
    const { cost = 0, basecalories } = option?.value ?? {};
    return [cost > 0 && `+$${cost.toFixed(2)}`, basecalories && `${basecalories} Cal`]
      .filter(Boolean)
      .join(' | ');
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly translate = inject(TranslateService);
  private readonly productService = inject(ProductService);

  /** "+$2.25, adds 120 cal.", with what is chosen below the option; the calories less those of `comparison`. */
  customGetSubLabel(option: OptionNode, comparison?: OptionNode): string {
    const { cost, basecalories, maxcalories } = option.value;
    const pieces: string[] = [];
    if (cost) {
      const symbol = this.translate.instant('Common.Labels.currencySymbol');
      pieces.push((cost > 0 ? '+' : '-') + symbol + Math.abs(this.getChildTotalCost(option)).toFixed(2));
    }
    if (basecalories > 0 || maxcalories > 0) {
      const caloriesOf = (node: OptionNode) => Math.trunc(this.productService.getChildCalories(node));
      const calories = caloriesOf(option) - (comparison ? caloriesOf(comparison) : 0);
      const words = this.productService.getSubLabel(option, true)!.split(' ');
      pieces.push(words.with(1, String(calories)).join(' '));
    }
    return pieces.join(', ');
  }

  getChildTotalCost(option: OptionNode): number {
    return sumCosts(option.value);
  }

  /** The position of the first selected option that has nested groups, or -1. */
  modifierSelectedOptionIndex(group: GroupNode): number {
    return group.value.options.findIndex(({ selected, modifiers }) => selected && modifiers.length);
  }

  firstSideNotSelected(group?: GroupNode | null): boolean {
    return !!group && this.modifierSelectedOptionIndex(group) === -1;
  }

  /** The groups nested in the selected options, or in all while none is selected; of each name the first. */
  findChildGroupings(group: GroupNode, onlySelected = false): GroupNode[] {
    const selected = group.options.filter(({ value }) => value.selected);
    const nested = (onlySelected || selected.length ? selected : group.options)
      .flatMap(({ groups }) => groups)
      .filter(({ value }) => !hasMetadata(value.metadata, 'layout', 'render-option-as-child'));
    return nested.filter(
      (child) => child === nested.find(({ value }) => value.description === child.value.description),
    );
  }
}

// The platform's interface: nothing in this app uses what follows.

/** An option's cost with those chosen below it, each once. Groups that open in a dialog don't count. */
function sumCosts({ cost, modifiers }: OptionValue): number {
  return modifiers
    .filter(({ metadata }) => !metadata.some(({ value }) => value === 'render-children-modal'))
    .flatMap(({ options }) => options.filter(({ selected }) => selected))
    .reduce((sum, option) => sum + sumCosts(option), cost);
}
