import { Directive, type OnInit, type Type, computed, inject, input, output, signal } from '@angular/core';
import type { BasketProduct } from '../../core/models/basket/basket-product';
import { AddToBasketSource, ProductFormLayout } from '../../core/models/enums';
import type { Category } from '../../core/models/menu/category';
import type { CategoryProduct } from '../../core/models/menu/category-product';
import type { Menu } from '../../core/models/menu/menu';
import { imageAddress } from '../../core/models/menu/menu-images';
import { findNutritionalIcons, metadataValue } from '../../core/models/menu/metadata';
import type { ModifierGroup } from '../../core/models/menu/modifiers';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import type { ModalOptions } from '../../core/models/screen';
import { ProductService } from '../../core/ordering/product.service';
import { environment } from '../../core/settings/environment';
import { Clock } from '../../core/time/clock';
import { AvailabilityService } from '../../open-order/availability/availability.service';
import { Breakpoint } from '../../widgets/page/breakpoint';
import { WindowWidth } from '../../widgets/page/window-width';
import { AdditionalSidesComponent } from '../nested-options/additional-sides.component';
import { ProductDetailsComponent } from '../product-details/product-details.component';
import { GroupNode, type OptionNode } from '../product-form/form-nodes';
import { findInvalidGroups, validateTree } from '../product-form/form-validation';
import type { ProductForm } from '../product-form/product-form';
import * as lookups from './pdp-lookups';
import { PdpState } from './pdp-state';
import { ProductAlerts } from './product-alerts';
import { ProductDialogs } from './product-dialogs';
import { ProductSubmission, type Submission } from './product-submission';

type Part = GroupNode | OptionNode;

/** For the `providers` of a page's body. The switch and the forms inside it share its instances. */
export const pdpProviders = [PdpState, ProductDialogs, ProductSubmission];

/** The base of a product page's body and of the forms inside it. The page owns the form and releases it. */
@Directive()
export abstract class PdpFormBase implements OnInit {
  readonly productForm = input.required<ProductForm>();
  readonly modalView = input(false);
  readonly selectedLocation = input<Restaurant>();
  readonly selectedMenu = input<Menu>();
  readonly selectedCategory = input<Category>();
  readonly categoryProduct = input<CategoryProduct>();
  readonly selectedProductModifiers = input<ModifierGroup[]>();
  readonly cost = input(0);
  readonly baseCalories = input(0);
  readonly maxCalories = input(0);
  readonly basketProduct = input<BasketProduct | null>();
  readonly formType = input<ProductFormLayout>();
  /** Ends the ids of the page's elements. */
  readonly stamp = input('');
  readonly analyticsAddSource = input<`${AddToBasketSource}`>(AddToBasketSource.PDP);
  /** The id of an element that the page should bring into view. */
  readonly scrollToPoint = output<string>();

  private readonly clock = inject(Clock);
  private readonly state = inject(PdpState);
  private readonly dialogs = inject(ProductDialogs);
  private readonly submission = inject(ProductSubmission);
  protected readonly availability = inject(AvailabilityService);
  private readonly windowWidth = inject(WindowWidth);

  protected readonly environment = environment;
  protected readonly pdpFormTypes = ProductFormLayout;
  protected readonly productImageId = 'product-image';

  readonly productPageId = computed(() => `productPage${this.stamp()}`);
  readonly basket = this.state.basket;
  /** At the order's time. The restaurant's hours don't count: a guest may order for later. */
  protected readonly isServed = computed(() => {
    this.clock.now();
    return !!this.categoryProduct()?.isAvailable(this.basket());
  });
  readonly isAvailable = computed(
    () => this.isServed() && (!!this.selectedLocation()?.supportsonlineordering || environment.isKiosk),
  );
  readonly productRanges = computed(() =>
    this.availability.returnNewRanges(this.categoryProduct()?.metaAvailability),
  );
  readonly addToBasketBusy = this.submission.pending.asReadonly();
  readonly isAdditionalSidesOpen = this.dialogs.isNestedOptionsOpen.asReadonly();
  /** Set once an add has been refused for the form's own errors. */
  protected readonly showsErrors = this.state.showsErrors;
  readonly isMobile = computed(() => !this.modalView() && this.windowWidth.pixels() < Breakpoint.lg);
  readonly editingItem = this.basketProduct;

  /** The selected option of a product that has only one top-level group. */
  readonly topTierSelected = computed(() => {
    const { productFormGroup, revision } = this.productForm();
    revision();
    const [first, second] = productFormGroup.groups;
    return second ? undefined : first?.options.find(({ value }) => value.selected);
  });

  readonly whoIsItemFor = signal<string | null>(null);
  readonly specialInstructions = signal<string | null>(null);

  ngOnInit(): void {
    const line = this.basketProduct();
    this.whoIsItemFor.set(line?.recipient ?? null);
    this.specialInstructions.set(line?.specialinstructions ?? null);
    this.state.start(() => line && this.toggleAccordions());
  }

  addToBag(): void {
    void this.submission.submit(this.describeSubmission());
    if (this.modalView()) this.dismissModal();
  }

  /** Answers a tap on a group's card or on an option that may have choices of its own. Settles when that is done. */
  async openAdditionalSides(node: Part, component?: Type<unknown>, options?: ModalOptions): Promise<void> {
    if (this.isAdditionalSidesOpen()) return;
    const form = this.productForm();
    if (node instanceof GroupNode) {
      const mode = form.findMetadataValue('layout', node);
      return this.openAdditionalSidesModal(form.copyFormControl(node), node, mode, component, options);
    }
    if (form.isBlocked(node)) return;
    const { selected, id } = node.value;
    if (selected && !form.isRequired(node)) return form.select(node, false);
    if (form.hasNestedModifiers(node)) {
      const copy = form.copyFormControl(node);
      // As a change, this also validates the copy: its required groups hold the dialog's button from the start.
      form.select(copy);
      return this.openAdditionalSidesModal(copy, node, undefined, component, options);
    }
    form.select(node, !selected);
    this.bringElementIntoView(`${id}${this.stamp()}`, node);
  }

  openAdditionalSidesModal(
    data: Part,
    baseData: Part,
    modifierMode: string | undefined,
    component: Type<unknown> = AdditionalSidesComponent,
    options?: ModalOptions,
  ): Promise<void> {
    const props = { data, baseData, modifierMode, productForm: this.productForm() };
    return this.dialogs.openNestedOptions(component, props, options);
  }

  dismissModal(data?: unknown): void {
    this.dialogs.dismiss(data);
  }

  /** Whether the group's section of an accordion form is open; templates bind "d-flex" and "rotate" to it. */
  isSectionOpen(group: GroupNode): boolean {
    return this.state.isOpen(group);
  }

  /** Whether the group, or one below it, keeps the product from being added, and the guest has tried to add it. */
  protected isInTheWay(group: GroupNode): boolean {
    this.productForm().revision();
    return this.showsErrors() && findInvalidGroups(group).length > 0;
  }

  /** Opens or closes the group's section. */
  patchIt(group: GroupNode, noScroll = false): void {
    const opens = !this.state.isOpen(group);
    this.state.setOpen(group, opens);
    if (opens && !noScroll) this.scrollToPoint.emit(`modifierSVG${group.value.id}${this.stamp()}`);
  }

  /** Opens the sections of the top-level groups that have a selection. */
  toggleAccordions(): void {
    for (const group of this.productForm().productFormGroup.groups) {
      if (lookups.oneOptionSelected(group)) this.state.setOpen(group, true);
    }
  }

  bringElementIntoView(elementId: string, node?: OptionNode): void {
    if (!node || node.groups.length) this.scrollToPoint.emit(elementId);
  }

  handleNestedScroll(elementId: string): void {
    this.bringElementIntoView(elementId);
  }

  /** Validates the groups and everything chosen below them, and gives those in error in the order of the page. */
  findAllInvalidModifierGroups(groups = this.productForm().productFormGroup.groups): GroupNode[] {
    groups.forEach(validateTree);
    return groups.flatMap(findInvalidGroups);
  }

  getProductImage(mobile = false): string {
    const product = this.categoryProduct();
    const file = mobile ? product?.mobileimagefilename : product?.imagefilename;
    return imageAddress(this.selectedMenu()?.imagepath, file) ?? environment.emptyProductImage;
  }

  readonly hasImage = (node: Part) => this.productForm().getModifierImage(node);
  readonly canNestItems = lookups.canNestItems;

  private describeSubmission(): Submission {
    return {
      form: this.productForm(),
      restaurant: this.selectedLocation(),
      addMethod: this.analyticsAddSource(),
      isInDialog: this.modalView(),
    };
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly alerts = inject(ProductAlerts);
  private readonly productService = inject(ProductService);

  readonly errors = this.submission.failure.asReadonly();
  readonly specialSubmitted = signal(false);
  readonly showDescription = signal(true);
  readonly headerStuck = signal(false);

  routeUser(isEditing: boolean): void {
    void this.submission.routeUser(this.describeSubmission(), isEditing);
  }

  showError(message?: string | null): void {
    void this.alerts.showError(this.selectedLocation(), message);
  }

  openInfoModal(control: Part, options?: ModalOptions): Promise<void> {
    const componentProps = { control, productForm: this.productForm() };
    return this.dialogs.open(ProductDetailsComponent, { componentProps, cssClass: 'time-modal' }, options);
  }

  scrollCheck(): void {
    const picture = document.getElementById(this.productImageId);
    const isStuck = !!picture && picture.getBoundingClientRect().bottom <= stuckHeaderPixels;
    if (isStuck !== this.headerStuck()) this.showDescription.set(!isStuck);
    this.headerStuck.set(isStuck);
  }

  toggleDescription(): void {
    this.showDescription.update((isShown) => !isShown);
  }

  async submitSpecialValue(submit: boolean, keep = false): Promise<void> {
    if (this.modalView()) return;
    try {
      this.specialSubmitted.set(!!(await this.productForm().submitSpecialValue(submit, keep)));
    } catch (message) {
      this.showError(String(message));
    }
  }

  updateWhoIsItemFor(): void {
    this.productForm().productFormGroup.controls.recipient.setValue(this.whoIsItemFor());
  }

  updateSpecialInstructions(): void {
    this.productForm().productFormGroup.controls.specialinstructions.setValue(this.specialInstructions());
  }

  readonly getProductFormService = this.productForm;
  readonly runAvailabilityCheck = async () => this.isAvailable();
  readonly removeThis = (option: OptionNode) => this.productForm().select(option, false);
  readonly isTopTier = (node: Part) =>
    this.productForm().isTopTier(node, this.productForm().productFormGroup);
  readonly hasNestedModifiers = (node: Part) => this.productForm().hasNestedModifiers(node);
  readonly modifierHasOptions = (group: GroupNode) => this.productForm().modifierHasOptions(group);
  readonly howManySelected = (group: GroupNode) => this.productForm().howManySelected(group);
  readonly howManyAreSelectedLabel = (group: GroupNode) => this.productForm().howManyAreSelectedLabel(group);
  readonly howManyCanBeSelectedLabel = (group: GroupNode, ignoreExplanation = false) =>
    this.productForm().howManyCanBeSelectedLabel(group, ignoreExplanation);
  readonly getSubLabel = (node: Part) => this.productService.getSubLabel(node);
  readonly findMetadataValue = (key: string, metadata: unknown) => metadataValue(metadata, key);
  readonly findNutritionalIcons = () => findNutritionalIcons(this.categoryProduct());
  readonly showIcon = (key: string, subKey?: string) =>
    lookups.findIconData(this.categoryProduct(), key, subKey);
  readonly isPizzaRadio = lookups.isPizzaRadio;
  readonly hasPizzaRadio = lookups.hasPizzaRadio;
  readonly oneOptionSelected = lookups.oneOptionSelected;
  readonly trackBySelected = (_index: number, node: Part) => node.value.id;
  readonly isArray = Array.isArray;
}

// The platform's interface: nothing in this app uses what follows.

/** The header sticks when the foot of the product's picture is this near the top of the window. */
const stuckHeaderPixels = 70;
