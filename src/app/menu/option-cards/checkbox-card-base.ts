import { Directive, computed, effect, inject, input, model, output, signal } from '@angular/core';
import { PdpService } from '../../core/ordering/pdp.service';
import { ask } from '../../state/app/ask';
import { RootStore } from '../../state/root-state';
import { type GroupNode, OptionNode } from '../product-form/form-nodes';
import type { ProductForm } from '../product-form/product-form';
import { isBlocked, isRadio, isSingleChoice } from '../product-form/rules/group-rules';
import { findInfoEntry, findPizzaEntry, hasFlavorIcon, isPremium } from './option-metadata';

export interface CardSelection {
  value: string;
  checked: boolean;
}

/** A card that can be chosen. With an option as its `control` the form holds the state; without one, `checked` does. */
@Directive()
export abstract class CheckboxCardBase {
  readonly control = input<OptionNode | GroupNode | null>(null);
  readonly productForm = input<ProductForm>();
  /** A model, so that a host can set it again after the card has flipped itself. */
  readonly checked = model(false);
  readonly disabled = input(false);
  readonly label = input<string | null | undefined>(null);
  readonly sublabel = input<string | null | undefined>(null);
  readonly layout = input('default');
  /** A click asks for the option's nested groups in place of toggling. */
  readonly enableModalClick = input(false);
  readonly hideQuantitySelector = input(false);
  readonly value = input('checkbox');
  readonly type = input('checkbox');
  readonly name = input('checkbox');

  readonly selected = output<CardSelection>();
  readonly openModal = output();

  private readonly controlChanges = signal(0);
  /** The bound option. The form also changes it silently, so every change of the form counts as one of the option. */
  protected readonly option = computed(
    () => {
      this.productForm()?.revision();
      this.controlChanges();
      const control = this.control();
      return control instanceof OptionNode ? control : undefined;
    },
    { equal: () => false },
  );
  protected readonly isChecked = computed(() => !!(this.option()?.value.selected ?? this.checked()));
  /** The guest has to give up another option first. */
  protected readonly isBlocked = computed(() => {
    const option = this.option();
    return !!option?.group && isBlocked(option.value, option.group.value);
  });
  /** Blocked because the group has as many options as it takes, rather than by their quantities. */
  protected readonly isGroupFull = computed(() => this.isBlocked() && !!this.option()?.value.disabled);
  /** A group that counts its options takes several at once, which radio buttons could neither show nor undo. */
  protected readonly isRadioButton = computed(() => {
    const option = this.option();
    return !!option && this.displayAsRadio(option) && isSingleChoice(option.value);
  });

  constructor() {
    effect((release) => {
      const redraw = () => this.controlChanges.update((count) => count + 1);
      const changes = this.control()?.valueChanges.subscribe(redraw);
      release(() => changes?.unsubscribe());
    });
  }

  displayAsRadio(control: OptionNode): boolean {
    return isRadio(control.value);
  }

  modalClick(event: Event): void {
    if (!this.enableModalClick()) return;
    event.preventDefault();
    this.openModal.emit();
  }

  toggle(event?: Event): void {
    if (!this.option()) this.checked.update((checked) => !checked);
    this.toggleChecked(event);
  }

  toggleChecked(_event?: Event): void {
    this.selected.emit({ value: this.value(), checked: this.isChecked() });
  }

  /** Writes the input's state into the option, and shows what the form's rules made of it. */
  protected writeInput(input: HTMLInputElement): void {
    this.option()?.controls.selected.setValue(input.type === 'radio' ? 1 : input.checked);
    input.checked = this.isChecked();
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly description = input<string | null | undefined>(null);
  readonly id = input('checkbox');
  readonly icon = input(false);
  readonly belongsToTopTier = input(false);
  readonly nested = input(false);
  readonly canBeRemoved = input(false);
  readonly wrapRow = input(false);
  readonly emitRemove = output();
  readonly openInfoForControl = output();

  private readonly store = inject(RootStore);

  readonly findMetadataValue = inject(PdpService).findMetadataValue;
  readonly imgPath = computed(() => this.productForm()?.getModifierImage(this.control()) ?? null);
  readonly templates: unknown[] = [];

  private readonly metadata = computed(() => this.control()?.value.metadata);

  hasNestedModifiers(): boolean {
    const control = this.control();
    return !!control && !!this.productForm()?.hasNestedModifiers(control);
  }

  showHalf(): boolean {
    const option = this.option()?.value;
    return this.hideQuantitySelector() && !!option?.selected && option.quantity < option.maxchoicequantity;
  }

  readonly showIcon = (key: string) => hasFlavorIcon(this.metadata(), key);
  readonly showPremium = () => isPremium(this.metadata());
  readonly canShowInfoIcon = () => findInfoEntry(this.metadata());
  readonly pizzaRadio = (keyPattern?: string, value?: string) =>
    findPizzaEntry(this.metadata(), keyPattern, value);

  openInfoModal(event: Event, emitInstead = false): void {
    if (emitInstead) {
      event.preventDefault();
      this.openInfoForControl.emit();
      return;
    }
    const text = this.canShowInfoIcon()?.value;
    if (!text) return;
    const title = this.option()?.value.name;
    void ask(this.store, {
      title,
      description: [text],
      button: 'Thanks',
      name: 'option-data',
      kitAlert: false,
    });
  }
}
