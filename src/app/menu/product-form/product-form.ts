import { signal } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import type { TranslateService } from '@ngx-translate/core';
import { provesNothing } from '../../core/http/failures';
import { BasketProduct } from '../../core/models/basket/basket-product';
import type { CategoryProduct } from '../../core/models/menu/category-product';
import type { Menu } from '../../core/models/menu/menu';
import type { ProductCost } from '../../core/models/menu/menu-parts';
import type { ModifierGroup } from '../../core/models/menu/modifiers';
import { environment } from '../../core/settings/environment';
import { ChoiceKeeper, setSubText } from './choice-keeper';
import { type FormNode, GroupNode, OptionNode, ProductNode, listGroups } from './form-nodes';
import { findInvalidGroups, removeValidationErrors, validateGroup, validateTree } from './form-validation';
import * as lookups from './node-lookups';
import { type Addition, type BasketChange, type ProductAdder, createBasketProduct } from './product-adder';
import { keepSingleChoice } from './rules/choice-rules';
import { listChoices, sumCostAndCalories } from './rules/chosen-options';
import { distribute, distributeHalfSides } from './rules/distribution';
import type { GroupBounds, GroupValue, Id, OptionValue } from './rules/form-values';
import * as rules from './rules/group-rules';
import { createGroupValue } from './rules/initial-values';

/** Asks a rule about a node's value. */
const ofNode =
  <Value, Answer>(rule: (value: Value) => Answer) =>
  (node: { value: Value }) =>
    rule(node.value);

/**
 * A guest's choices for one product, as a tree of form nodes. Cards and steppers write `selected` or `quantity` of an
 * option; a registered form then applies the rules, validates, and bumps `revision`.
 */
export class ProductForm {
  categoryProduct!: CategoryProduct;
  /** The line that is being edited. */
  basketProduct: BasketProduct | null = null;
  menu: Menu | null = null;
  productFormGroup!: ProductNode;
  /** The form's own nodes by id, never those of a copy. */
  readonly optionListMap = new Map<Id, OptionNode>();
  readonly modifierListMap = new Map<Id, GroupNode>();
  /** The refusal that started the one automatic retry. */
  autoAddFail: unknown = null;

  private readonly changes = signal(0);
  /** The nodes change in place: read this in a `computed` to follow them. Changes of a copy count too. */
  readonly revision = this.changes.asReadonly();

  private readonly keeper = new ChoiceKeeper();
  private isRegistered = false;

  constructor(
    private readonly adder: ProductAdder,
    private readonly translate: TranslateService,
  ) {}

  /** Builds the tree. Only with `register` does the form follow changes; a card's quick add needs none. */
  productForm(
    product: CategoryProduct,
    groups?: ModifierGroup[] | null,
    register = false,
    line: BasketProduct | null = null,
    menu: Menu | null = null,
  ): void {
    this.killSubs();
    this.categoryProduct = product;
    this.basketProduct = line;
    this.menu = menu;
    this.isRegistered = register;
    this.productFormGroup = new ProductNode({
      selected: true,
      minchoicequantity: 1,
      maxchoicequantity: product.maximumquantity,
      recipient: line?.recipient || null,
      specialinstructions: line?.specialinstructions ?? null,
      quantity: Number(line?.quantity ?? product.minimumquantity ?? 1),
      modifiers: (groups ?? []).map((group) => createGroupValue(group, line)),
    });
    if (register) this.register(this.productFormGroup);
  }

  /** Ends the handling of changes, in copies too. */
  killSubs(): void {
    this.keeper.release();
    this.optionListMap.clear();
    this.modifierListMap.clear();
  }

  /** Selects or deselects an option as a tap does; the rules may take it back. */
  select(option: OptionNode, selected = true): void {
    option.controls.selected.setValue(selected);
  }

  /** Whether a card or dialog must refuse to select the option, and show it as disabled. */
  isBlocked(option: OptionNode): boolean {
    return !!option.group && rules.isBlocked(option.value, option.group.value);
  }

  /**
   * A working copy for a dialog. It has the same choices, rules and errors, but touches nothing outside itself until
   * `writeBack`.
   */
  copyFormControl<Node extends GroupNode | OptionNode>(node: Node): Node;
  copyFormControl(node: GroupNode | OptionNode): GroupNode | OptionNode {
    const copy = node instanceof GroupNode ? new GroupNode(node.value) : new OptionNode(node.value);
    validateTree(copy);
    this.watch(copy);
    return copy;
  }

  /** Writes a confirmed copy into the node that it was made from, as one change. */
  writeBack<Node extends GroupNode | OptionNode>(copy: Node, source: Node): void {
    this.keeper.transfer(copy, source);
  }

  isAddable(): boolean {
    validateTree(this.productFormGroup);
    return !this.hasNestedCustomErrors(this.productFormGroup);
  }

  /** Adds the product, or updates the edited line. */
  addToBag(validate = false, addMethod?: Addition['addMethod']): Promise<BasketChange> {
    const { categoryProduct: product, basketProduct: edited, menu } = this;
    const { quantity, specialinstructions, recipient, modifiers } = this.productFormGroup.value;
    const ids = { id: edited?.id ?? product.id, productid: edited?.productId ?? product.id };
    const line = new BasketProduct({ ...ids, quantity, specialinstructions, recipient });
    this.buildBasketOptions(modifiers, line);
    if (edited) return this.adder.update(line, validate);
    const recover = (failure: unknown) => this.retryWithDefaults(failure);
    return this.adder.add({ line, product, menu, validate, addMethod, recover });
  }

  buildBasketOptions(groups: GroupValue[], line: BasketProduct): BasketProduct {
    line.choices.push(...listChoices(groups));
    return line;
  }

  howManyCanBeSelectedLabel({ value }: GroupNode, ignoreExplanation = false): string {
    if (value.explanationtext && !ignoreExplanation) return value.explanationtext;
    if (rules.isHalfAndHalf(value))
      return this.translate.instant('Common.Labels.select_side_or_half_and_half');
    const most = rules.findMaxAvailable(value);
    const isExact = rules.isRequired(value) && (most < 2 || most === value.minselects);
    return `${this.translate.instant(isExact ? 'Common.Labels.Choose' : 'Common.Labels.choose_up_to')} ${most}`;
  }

  readonly hasNestedCustomErrors = (node: FormNode) => findInvalidGroups(node).length > 0;

  readonly isRequired = ofNode(rules.isRequired);
  readonly isHidden = ofNode(rules.isHidden);
  readonly isSelected = ({ value }: OptionNode) => !!value.selected;
  readonly hasNestedModifiers = (node: FormNode) =>
    node instanceof OptionNode && rules.hasNestedModifiers(node.value);

  readonly hasSelectedOption = lookups.hasSelectedOption;
  readonly findMetadataValue = lookups.findMetadataValue;
  readonly getModifierImage = lookups.getModifierImage;

  private register(root: ProductNode): void {
    for (const group of listGroups(root)) {
      this.modifierListMap.set(group.value.id, group);
      for (const option of group.options) this.optionListMap.set(option.value.id, option);
    }
    validateTree(root);
    this.watch(root);
  }

  private watch(node: FormNode): void {
    this.keeper.watch(node, () => {
      validateTree(node);
      this.changes.update((count) => count + 1);
    });
  }

  /**
   * A quick add is sent without choices, which the backend refuses for a product that needs some. Never on the page,
   * where defaults would replace the guest's choices, nor after an outage, when the line may be in the basket.
   */
  private async retryWithDefaults(failure: unknown): Promise<BasketChange> {
    const product = this.categoryProduct;
    const isQuickAdd = !this.isRegistered && product.canAutoApply() && !product.modifiers?.length;
    if (!isQuickAdd || !failure || provesNothing(failure) || this.autoAddFail) throw failure;
    // Without the groups, the refusal is what the guest needs to hear.
    const groups = await this.adder.loadGroups(product).catch(() => null);
    if (!groups) throw failure;
    this.autoAddFail = failure;
    this.productForm(product, groups);
    return this.addToBag();
  }

  // The platform's interface: nothing in this app uses what follows.

  /** Of one unit. */
  calculateCostAndCaloriesNoPromise(): ProductCost {
    return sumCostAndCalories(this.categoryProduct, this.productFormGroup.value.modifiers);
  }

  deleteFromBag(validate = false): void {
    if (this.basketProduct) this.adder.remove(this.basketProduct, validate);
  }

  howManyAreSelectedLabel({ value }: GroupNode): string {
    return `${rules.sumQuantities(value)} of ${rules.findMaxAvailable(value)} Selected`;
  }

  /** Exchanges the special instructions with the plain input of pages that have one. */
  async submitSpecialValue(submit: boolean, keep = false): Promise<boolean | undefined> {
    const input = document.querySelector<HTMLInputElement>('#specialInput');
    if (!input) return undefined;
    const instructions = this.productFormGroup.controls.specialinstructions;
    if (!submit) {
      input.value = instructions.value ?? '';
      return keep;
    }
    instructions.setValue(input.value);
    if (input.value || !environment.submitSpecialInstructionsViaButton) return true;
    throw this.translate.instant('Error.please_input_instructions');
  }

  readonly isValid = validateGroup;
  readonly validateGroup = validateGroup;
  readonly validateSelectedModifiers = validateTree;
  readonly validateProduct = async (node: FormNode) => validateTree(node);
  readonly removeValidationErrors = removeValidationErrors;
  readonly calculateCostAndCalories = async () => this.calculateCostAndCaloriesNoPromise();
  readonly createBasketProduct = createBasketProduct;
  readonly isOption = (node: AbstractControl | null | undefined) => node instanceof OptionNode;
  readonly isImplicitlySelected = ofNode(({ minselects }: GroupBounds) => minselects > 0);
  readonly requiresMoreThanOne = ofNode(({ minselects }: GroupBounds) => minselects > 1);
  readonly supportsChoiceQuantities = ofNode(rules.supportsChoiceQuantities);
  readonly supportsHalfSides = rules.supportsHalfSides;
  readonly modifierIsRadio = ofNode(rules.isRadio);
  readonly noQuantitySelector = ofNode(rules.isHalfAndHalf);
  readonly modifierHasOptions = ({ options }: GroupNode) => options.some(({ groups }) => groups.length > 0);
  readonly findMaxAvailable = ofNode(rules.findMaxAvailable);
  readonly howManySelected = ofNode(rules.sumQuantities);
  readonly getAggregateQuantity = ofNode(rules.sumQuantities);
  readonly hasTooFewSelectedOptions = ofNode(rules.hasTooFewSelectedOptions);
  readonly hasTooManySelectedOptions = ofNode(rules.hasTooManySelectedOptions);
  readonly hasMaximumSelectedOptions = ofNode(rules.isFull);
  readonly hasTooManyChoices = ofNode(rules.hasTooManyChoices);
  readonly hasTooManySelectedPerOption = ofNode(rules.hasTooManySelectedPerOption);
  readonly hasTooFewSelectedPerOption = ofNode(rules.hasTooFewSelectedPerOption);
  readonly hasTooManyTotalOptions = ofNode(rules.hasTooManyTotalOptions);
  readonly hasTooFewTotalOptions = ofNode(rules.hasTooFewTotalOptions);
  readonly hasMoreThanMaximumAggregateQuantity = ofNode(rules.hasTooManyTotalOptions);
  readonly hasMaximumAggregateQuantity = ofNode(rules.hasMaximumAggregateQuantity);
  readonly getTemplateFromModifier = lookups.getTemplateFromModifier;
  readonly isAdditionalSides = lookups.isAdditionalSides;
  readonly isTopTier = lookups.isTopTier;
  readonly lastInLine = lookups.lastInLine;
  readonly findSelectedControl = lookups.findSelectedControl;
  readonly findRawOption = lookups.findRawOption;
  readonly findOption = async (node: AbstractControl, key: string, value: unknown) =>
    lookups.findControls(node, key, value);
  readonly setSubText = async (group: GroupNode) => setSubText(group);

  async modifierChange({ id }: GroupValue): Promise<void> {
    const group = this.modifierListMap.get(id);
    if (group) setSubText(group);
  }

  optionChange({ id }: OptionValue): void {
    const option = this.optionListMap.get(id);
    if (option) this.keeper.settle(option);
  }

  enforceSingleOption(option: OptionValue): void {
    const group = this.optionListMap.get(option.id)?.group;
    if (group && option.selected)
      this.keeper.accept(group, keepSingleChoice(group.value, positionIn(group, option)));
  }

  distributeValues(group: GroupNode, changed?: OptionValue | null, isQuantityChange = false): boolean {
    if (!rules.distributesQuantities(group.value)) return false;
    this.keeper.accept(group, distribute(group.value, positionIn(group, changed), isQuantityChange));
    return true;
  }

  distributeHalfSides(group: GroupNode, changed?: OptionValue | null, isQuantityChange = false): true {
    this.keeper.accept(group, distributeHalfSides(group.value, positionIn(group, changed), isQuantityChange));
    return true;
  }

  revertValues(group: GroupNode): void {
    this.keeper.accept(group, this.keeper.lastAccepted(group));
  }
}

// The platform's interface: nothing in this app uses what follows.

const positionIn = (group: GroupNode, option?: OptionValue | null) =>
  group.value.options.findIndex(({ id }) => id === option?.id);
