import {
  Directive,
  ElementRef,
  type OnDestroy,
  afterRenderEffect,
  computed,
  inject,
  input,
  untracked,
  viewChild,
} from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import type { SwiperOptions } from 'swiper/types';
import { sameId } from '../../core/models/ids';
import { PdpService } from '../../core/ordering/pdp.service';
import { ProductService } from '../../core/ordering/product.service';
import { CarouselDirective } from '../../widgets/carousel/carousel.directive';
import { dismissTop } from '../../widgets/sheets/inject-dismiss';
import { hasFlavorIcon, isPremium } from '../option-cards/option-metadata';
import { GroupNode, OptionNode } from '../product-form/form-nodes';
import type { ProductForm } from '../product-form/product-form';
import { oneOptionSelected } from '../product-page/pdp-lookups';
import { type EditedNode, SlideStack } from './slide-stack';

const hasValueLike = ({ value }: EditedNode, pattern: RegExp) =>
  value.metadata.some((entry) => pattern.test(entry.value ?? ''));

/**
 * The dialog for a group, or for an option that has groups of its own. Every slide edits a copy, which is written into
 * the slide before it, and at last into the product's form, only when the guest confirms.
 */
@Directive()
export abstract class AdditionalSidesBase implements OnDestroy {
  /** The working copy of `baseData`. */
  readonly data = input.required<EditedNode>();
  readonly baseData = input.required<EditedNode>();
  readonly productForm = input.required<ProductForm>();
  /** The dialog stands for the whole product. */
  readonly fullProduct = input(false);
  readonly displayName = input<string | null>(null);

  private readonly dialogs = inject(ModalController);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  private readonly stack = new SlideStack();
  private isClosing = false;
  readonly activeIndex = this.stack.activeIndex;
  readonly nestedSlides = computed(() => this.stack.slides().map(({ copy }) => copy));
  readonly activeNest = computed(() => this.stack.active()?.source);
  /** The copy that the guest edits on the shown slide. */
  protected readonly shownNode = computed(() => this.stack.active()?.copy ?? this.data());

  readonly slideOpts: SwiperOptions = { slidesPerView: 1, allowTouchMove: false, autoHeight: true };
  private readonly slider = viewChild(CarouselDirective);
  readonly carousel = computed(() => this.slider()?.adapter);
  readonly backgroundImage = computed(() => this.productForm().getModifierImage(this.shownNode()));
  readonly modalParentIsRuleProduct = computed(() =>
    hasValueLike(this.data(), /render-nested-options-as-sibling|render-children-modal/),
  );

  constructor() {
    let shown = 0;
    afterRenderEffect(() => {
      const index = this.activeIndex();
      // The carousel's library may arrive after the guest has moved on.
      const isDrawn = !!this.slider()?.at().stops;
      untracked(() => {
        if (isDrawn) this.moveCarousel(index);
        if (index !== shown) this.enterSlide(index);
        shown = index;
      });
    });
    // A row that gets a stepper may wrap, and the carousel takes its height from the slide. The tick is painted first.
    afterRenderEffect((cancel) => {
      this.productForm().revision();
      const measuring = setTimeout(() => void this.carousel()?.update());
      cancel(() => clearTimeout(measuring));
    });
  }

  ngOnDestroy(): void {
    this.stack.cancelMove();
  }

  submit(): void {
    if (this.isBusy()) return;
    const source = this.activeNest();
    this.productForm().writeBack(this.shownNode(), source ?? this.baseData());
    if (source) this.stack.leave();
    else this.close(this.baseData());
  }

  /** Drops the shown slide with its copy, and the option that opened it if that still lacks a required choice. */
  dismissModal(result?: unknown): void {
    if (this.isBusy()) return;
    const source = this.activeNest();
    if (!source) return this.close(result);
    if (source instanceof OptionNode && this.hasErrors(source)) this.removeThis(source);
    this.stack.leave();
  }

  /** The guest tapped an option or a group that may have a slide of its own. */
  handleNextSlide(node: EditedNode): void {
    const form = this.productForm();
    if (this.isBusy() || (node instanceof OptionNode && form.isBlocked(node))) return;

    const waiting = this.stack.slides().findIndex(({ copy }) => sameId(copy.value.id, node.value.id));
    const isChosen = node instanceof OptionNode && form.isSelected(node);
    if (waiting >= 0 && (!isChosen || form.isRequired(node))) return this.stack.show(waiting + 1);
    if (node instanceof GroupNode) return this.openSlide(node);

    // The rules may refuse: the last choice of a required group stays, and so its slide opens again.
    form.select(node, !isChosen);
    if (form.isSelected(node) && form.hasNestedModifiers(node)) this.openSlide(node);
    else this.stack.dropWaiting();
  }

  getDisabledState(): boolean {
    this.productForm().revision();
    return this.getDisabledForGroup(this.shownNode());
  }

  getDisabledForGroup(node: EditedNode): boolean {
    return this.hasErrors(node) || this.isUnanswered(this.data());
  }

  /** The groups that the guest answers on the node's slide. */
  protected listShownGroups(node: EditedNode): GroupNode[] {
    if (node instanceof GroupNode) return [node];
    if (node.groups.length === 1) return node.groups;
    const fitsParent = (group: GroupNode) =>
      !this.modalParentIsRuleProduct() ||
      !group.value.metadata.length ||
      hasValueLike(group, /option-as-child/);
    return node.groups.filter((group) => !this.isHidden(group) && fitsParent(group));
  }

  /** On the node's slide, or on one that its chosen options open. */
  protected hasErrors(node: EditedNode): boolean {
    const opensSlide = (option: OptionNode) => option.value.selected && this.hasNestedModifiers(option);
    return this.listShownGroups(node).some(
      (group) =>
        group.customErrors || group.options.some((option) => opensSlide(option) && this.hasErrors(option)),
    );
  }

  protected isUnanswered(node: EditedNode): boolean {
    return node instanceof GroupNode && this.productForm().isRequired(node) && !this.oneOptionSelected(node);
  }

  oneOptionSelected(group: GroupNode) {
    return oneOptionSelected(group) ?? null;
  }

  scrollToTop(selector = '.scroll-anchor'): void {
    this.element.querySelector(selector)?.scrollIntoView?.({ block: 'nearest' });
  }

  readonly isHidden = (node: GroupNode) => this.productForm().isHidden(node);
  readonly hasNestedModifiers = (node: EditedNode) => this.productForm().hasNestedModifiers(node);
  readonly removeThis = (node: OptionNode) => this.productForm().select(node, false);

  private isBusy(): boolean {
    return this.isClosing || this.stack.isLeaving;
  }

  private openSlide(source: EditedNode): void {
    this.stack.open({ source, copy: this.productForm().copyFormControl(source) });
  }

  private moveCarousel(index: number): void {
    void this.carousel()?.update();
    void this.carousel()?.slideTo(index);
  }

  /** The focus would be lost with the slide that held it. */
  private enterSlide(index: number): void {
    const slide = this.element.querySelectorAll<HTMLElement>('swiper-slide')[index];
    if (!slide) return;
    slide.inert = false;
    slide.querySelector<HTMLElement>('[tabindex]')?.focus({ preventScroll: true });
    this.scrollToTop();
  }

  private close(result: unknown): void {
    this.isClosing = true;
    this.stack.cancelMove();
    void dismissTop(this.dialogs, result);
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly modifierMode = input<string | null>();

  private readonly productService = inject(ProductService);

  readonly findMetadataValue = inject(PdpService).findMetadataValue;
  readonly activeNestsArr = computed(() => this.stack.slides().map(({ source }) => source));

  /** Goes to the slide before the one of that number, or before the shown one. */
  sliderGoBack(slide?: number | EditedNode): void {
    this.stack.show(Math.max((typeof slide === 'number' ? slide : this.activeIndex()) - 1, 0));
  }

  readonly getSubLabel = (node: OptionNode, short = false) =>
    this.productService.getSubLabel(node, false, short);
  readonly hasNestedCustomErrors = (node: EditedNode) => this.productForm().hasNestedCustomErrors(node);
  readonly showIcon = (node: EditedNode, key: string) => hasFlavorIcon(node.value.metadata, key);
  readonly showPremium = (node: EditedNode) => isPremium(node.value.metadata);
}
