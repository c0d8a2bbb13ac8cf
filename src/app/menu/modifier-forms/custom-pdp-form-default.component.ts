import { CurrencyPipe } from '@angular/common';
import { Component, type OnInit, computed, effect, inject, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ModalOptions } from '../../core/models/screen';
import { UtilService } from '../../core/util.service';
import { IconComponent } from '../../widgets/icon.component';
import { CustomAdditionalSidesComponent } from '../nested-options/custom-additional-sides.component';
import {
  CustomCheckboxCardPdpComponent,
  defaultOptionImage,
} from '../option-cards/custom-checkbox-card-pdp.component';
import { optionInputId, splitLabel, splitSubLabel } from '../option-cards/option-names';
import { type GroupNode, OptionNode } from '../product-form/form-nodes';
import { PdpFormBase } from '../product-page/pdp-form-base';
import { GroupHeadingComponent } from './group-heading.component';
import {
  getSelectedGroupedOptionModifiers,
  getSelectedOption,
  hasNestedKelvo,
  hasStrawSelection,
  listDrawnGroups,
} from './group-layout';
import {
  allSubstitutions,
  renderChildrenSelectionLabel,
  substitutionsLabel,
  topLevelLabel,
} from './group-texts';

const tabBusyTime = 1500;
/** Longer than the dialog takes to close. */
const refocusDelay = 550;

/** A sheet of full height that a swipe doesn't close: scrolling back through the options would lose them. */
const fullSheet = new ModalOptions({
  mobile: {
    breakpoints: [0, 1],
    initialBreakpoint: 1,
    canDismiss: async (_data: unknown, role?: string) => role !== 'gesture',
  },
});

/** The product page's usual form: tabs, sizes, rows, accordions, and cards that open a dialog. */
@Component({
  selector: 'app-custom-pdp-form-default',
  imports: [
    CurrencyPipe,
    TranslatePipe,
    IconComponent,
    GroupHeadingComponent,
    CustomCheckboxCardPdpComponent,
  ],
  templateUrl: './custom-pdp-form-default.component.html',
  styleUrl: './custom-pdp-form-default.component.css',
})
export class CustomPdpFormDefaultComponent extends PdpFormBase implements OnInit {
  /** A promise for each tab press, during which a host may show itself busy. */
  readonly loading = output<Promise<unknown>>();
  loadingPromise?: Promise<unknown>;
  /** Which accordions are open, by the group's position in its list. */
  readonly expandedModifiers = signal<boolean[]>([]);

  private readonly utility = inject(UtilService);

  protected readonly drawnGroups = computed(() => {
    const form = this.productForm();
    form.revision();
    return listDrawnGroups(form.productFormGroup.groups);
  });

  readonly hasNestedKelvo = hasNestedKelvo;
  readonly hasStrawSelection = hasStrawSelection;
  readonly splitLabel = splitLabel;
  readonly splitSubLabel = splitSubLabel;
  readonly substitutionsLabel = substitutionsLabel;
  readonly allSubstitutions = allSubstitutions;
  readonly renderChildrenSelectionLabel = renderChildrenSelectionLabel;
  readonly topLevelLabel = topLevelLabel;

  constructor() {
    super();
    // After a refused add, the guest is led to what is missing: its options must not be folded away.
    effect(() => {
      for (const { group, position } of this.drawnGroups()) {
        if (this.isInTheWay(group)) this.setExpanded(position, true);
      }
    });
  }

  override ngOnInit(): void {
    super.ngOnInit();
    const groups = this.productForm().productFormGroup.groups;
    this.expandedModifiers.set(groups.map((group) => !!getSelectedOption(group)));
  }

  renderChildrenSelectionsSubLabel(group: GroupNode): string {
    return group.value.subText.join(', ');
  }

  protected imageOf(node: GroupNode | OptionNode): string {
    return this.hasImage(node) || defaultOptionImage;
  }

  selectGroupedOption(option: OptionNode): void {
    const busy = this.utility.fakePromise<void>();
    this.loadingPromise = busy;
    this.loading.emit(busy);
    this.productForm().select(option);
    setTimeout(() => busy.resolve(), tabBusyTime);
  }

  /** Left and right arrows go from tab to tab. */
  protected focusOtherTab(tab: HTMLElement): void {
    ((tab.nextElementSibling ?? tab.previousElementSibling) as HTMLElement | null)?.focus();
  }

  protected chooseStraw(option: OptionNode, box: HTMLInputElement): void {
    this.productForm().select(option, box.checked);
    box.checked = !!option.value.selected;
  }

  expandAccordion(_click: Event, position: number): void {
    if (!this.expandedModifiers()[position]) this.setExpanded(position, true);
  }

  /** Only closes: on a closed block the press goes on to the block, which opens. */
  toggleAccordion(position: number, click: Event): void {
    if (!this.expandedModifiers()[position]) return;
    click.stopPropagation();
    this.setExpanded(position, false);
  }

  override async openAdditionalSides(node: GroupNode | OptionNode): Promise<void> {
    await super.openAdditionalSides(node, CustomAdditionalSidesComponent, fullSheet);
    const inputId = node instanceof OptionNode && optionInputId(node.value);
    if (inputId) setTimeout(() => this.restoreFocus(inputId), refocusDelay);
  }

  /** Leaves the focus with a guest who has gone on meanwhile, to another option or another dialog. */
  private restoreFocus(inputId: string): void {
    if (this.isAdditionalSidesOpen() || document.activeElement?.matches('input, button')) return;
    document.getElementById(inputId)?.focus({ preventScroll: true });
  }

  private setExpanded(position: number, isOpen: boolean): void {
    this.expandedModifiers.update((flags) => Object.assign([...flags], { [position]: isOpen }));
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly getSelectedOption = getSelectedOption;
  readonly getSelectedGroupedOptionModifiers = getSelectedGroupedOptionModifiers;

  // Unlike the dialog, this form shows no count beside a group's name and no price on a row.
  readonly renderLabel = (_group: GroupNode) => undefined;

  readonly basicCalorieAndPriceInfo = (_option: OptionNode) => undefined;
}
