/*
 * Extends the shared nested-options dialog with what its own view shows: slide titles, a running
 * quantity and a running price. The base class owns the slide stack and the working copies; here
 * computed signals turn them into one list of slides, pick the shown one and total the options of
 * its only group. Signals that read node values also read the form's revision, so an edit
 * refreshes them. The button's disabled state and the test for options that open a slide are
 * decided here as well.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { toUSD } from '../../core/models/numbers';
import { ButtonType } from '../../widgets/button/button-type';
import { ButtonComponent } from '../../widgets/button/button.component';
import { CarouselDirective, CarouselSlideDirective } from '../../widgets/carousel/carousel.directive';
import { FoodComponent } from '../../widgets/food.component';
import { IconComponent } from '../../widgets/icon.component';
import { SheetCloseComponent } from '../../widgets/sheets/sheet-close.component';
import {
  CustomCheckboxCardPdpComponent,
  defaultOptionImage,
} from '../option-cards/custom-checkbox-card-pdp.component';
import { CustomPdpService } from '../option-cards/custom-pdp.service';
import { splitLabel, splitSubLabel } from '../option-cards/option-names';
import { findShownLimit } from '../option-cards/shown-limit';
import { GroupNode, OptionNode } from '../product-form/form-nodes';
import type { OptionValue } from '../product-form/rules/form-values';
import { findMaxAvailable, isHalfAndHalf, isRequired } from '../product-form/rules/group-rules';
import { AdditionalSidesBase } from './additional-sides-base';
import type { EditedNode } from './slide-stack';

const nameOf = (node: EditedNode) => (node instanceof OptionNode ? node.value.name : node.value.description);

/** The brand's dialog for nested choices: it counts and prices what is chosen. */
@Component({
  selector: 'app-custom-additional-sides',
  imports: [
    CurrencyPipe,
    SheetCloseComponent,
    TranslatePipe,
    ButtonComponent,
    CarouselDirective,
    CarouselSlideDirective,
    FoodComponent,
    IconComponent,
    CustomCheckboxCardPdpComponent,
  ],
  templateUrl: './custom-additional-sides.component.html',
  styleUrl: './custom-additional-sides.component.css',
})
export class CustomAdditionalSidesComponent extends AdditionalSidesBase {
  private readonly customPdpService = inject(CustomPdpService);

  protected readonly ButtonType = ButtonType;
  protected readonly defaultImage = defaultOptionImage;
  protected readonly findShownLimit = findShownLimit;
  readonly splitLabel = splitLabel;
  readonly splitSubLabel = splitSubLabel;

  protected readonly slides = computed(() => {
    this.productForm().revision();
    // The dialog's own node goes first, so activeIndex can index this list directly, without the
    // -1 that the nested slides alone would need.
    return [this.data(), ...this.nestedSlides()].map((node, index) => {
      const groups = this.listShownGroups(node);
      const onlyGroup = groups.length === 1 ? groups[0] : undefined;
      // A nested slide with a single group takes that group's description, otherwise the name of
      // its node. The first slide prefers displayName, and an empty one falls through to the
      // node's name.
      const name = index ? nameOf(onlyGroup ?? node) : this.displayName() || nameOf(node);
      return { node, groups, onlyGroup, name };
    });
  });
  protected readonly shownSlide = computed(() => this.slides()[this.activeIndex()]);

  /** The group that the summary line and the button's price are about. */
  protected readonly countedGroup = computed(() => this.shownSlide().onlyGroup);
  private readonly countedOptions = computed(() => {
    // An edit can leave countedGroup returning the same node, which notifies nothing; reading the
    // revision here makes the options be fetched again.
    this.productForm().revision();
    return this.countedGroup()?.value.options ?? [];
  });
  /**
   * Both reducers are passed unbound, so they must not use `this`. Without a counted group the
   * list is empty and the totals start and end at 0.
   */
  readonly currentAggregateQuantity = computed(() => this.countedOptions().reduce(this.aggregateQuantity, 0));
  readonly currentSelectionsCost = computed(() => toUSD(this.countedOptions().reduce(this.aggregateCost, 0)));

  /**
   * The base asks whether the dialog's first group is answered, whichever slide is shown; here
   * only the slide's own node counts, so a nested slide isn't held back by the first one.
   */
  override getDisabledForGroup(node: EditedNode): boolean {
    return this.hasErrors(node) || this.isUnanswered(node);
  }

  protected opensSlide(option: OptionNode): boolean {
    // In the only group of the first slide, having any groups is enough; elsewhere the form
    // decides. If that slide has several groups, onlyGroup is undefined and the form decides for
    // all options.
    return option.group === this.slides()[0].onlyGroup
      ? this.hasNest(option)
      : this.hasNestedModifiers(option);
  }

  basicCalorieAndPriceInfo(option: OptionNode): string {
    return this.customPdpService.basicCalorieAndPriceInfo(option);
  }

  hasNest(option: OptionNode): boolean {
    return option.groups.length > 0;
  }

  aggregateQuantity(sum: number, { quantity }: OptionValue): number {
    return sum + quantity;
  }

  /**
   * Quantity 2 at cost 50 adds 100 to the sum; toUSD is applied once, to the finished total.
   */
  aggregateCost(sum: number, { quantity, cost }: OptionValue): number {
    return sum + quantity * cost;
  }

  // The platform's interface: nothing in this app uses what follows.

  hasNestedOptionSelected(option: OptionNode): boolean {
    return this.hasNestedModifiers(option) && option.groups.some((group) => this.oneOptionSelected(group));
  }

  renderLabel({ value: { options, metadata } }: GroupNode): number | false {
    const layouts = ['render-children-modal', 'render-nested-options-as-sibling'];
    // Gives the number of options, or false when there are none or when a metadata value names one
    // of these layouts.
    return !metadata.some(({ value }) => layouts.includes(value ?? '')) && (options.length || false);
  }

  howManyCanBeSelectedLabel({ value }: GroupNode, ignoreExplanation = false): string | undefined {
    if (value.explanationtext && !ignoreExplanation) return value.explanationtext;
    if (isHalfAndHalf(value)) return undefined;
    const most = findMaxAvailable(value);
    // A required group is exact when its maximum is below 2 or equals its minimum: 2 of 2 drops
    // the "up to", while a minimum of 1 with a maximum of 3 reads "up to 3".
    const isExact = isRequired(value) && (most < 2 || most === value.minselects);
    return `${isExact ? '' : 'up to'} ${most}`;
  }
}
