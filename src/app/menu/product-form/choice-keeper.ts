import { Subscription } from 'rxjs';
import { type FormNode, type GroupNode, OptionNode, listGroups, silently } from './form-nodes';
import { settleChange } from './rules/choice-rules';
import { describeChoices } from './rules/chosen-options';
import type { Choice } from './rules/form-values';

/**
 * Applies the rules of choosing to the nodes. A change is settled silently while the option still notifies its
 * subscribers, so its ancestors hear of it once, and only of the outcome.
 */
export class ChoiceKeeper {
  private subs = new Subscription();
  /** The last accepted choices. Kept by node: a dialog's copy has the same ids as its source. */
  private readonly accepted = new WeakMap<GroupNode, Choice[]>();

  /** Follows every option below the node, and calls `onSettled` after each change of the node. */
  watch(node: FormNode, onSettled: () => void): void {
    for (const group of listGroups(node)) {
      this.accepted.set(group, group.value.options);
      for (const option of group.options)
        this.subs.add(option.valueChanges.subscribe(() => this.settle(option)));
    }
    this.subs.add(node.valueChanges.subscribe(onSettled));
  }

  release(): void {
    this.subs.unsubscribe();
    this.subs = new Subscription();
  }

  settle(option: OptionNode): void {
    const { group } = option;
    if (!group) return;
    const before = { ...group.value, options: this.lastAccepted(group) };
    this.accept(group, settleChange(before, group.options.indexOf(option), option.value));
  }

  lastAccepted(group: GroupNode): Choice[] {
    return this.accepted.get(group) ?? group.value.options;
  }

  /** Writes the choices of a whole group, silently and without asking the rules. */
  accept(group: GroupNode, choices: Choice[]): void {
    group.options.forEach((option, index) => {
      const { selected, quantity } = choices[index];
      // A radio button stays ticked only while its control keeps the 1 that it wrote.
      if (!option.value.selected !== !selected) option.controls.selected.setValue(selected, silently);
      if (option.value.quantity !== quantity) option.controls.quantity.setValue(quantity, silently);
    });
    group.controls.options.updateValueAndValidity(silently);
    this.accepted.set(group, group.value.options);
    setSubText(group);
  }

  /** Gives `target` the choices of `source`, a node of the same shape, as one change. */
  transfer<Node extends GroupNode | OptionNode>(source: Node, target: Node): void {
    const sources = listGroups(source);
    listGroups(target).forEach((group, index) => {
      this.accept(group, sources[index].value.options);
      // Steppers follow the list that holds their option.
      group.controls.options.updateValueAndValidity({ onlySelf: true });
    });
    // Only an option's own choice concerns its neighbours, so only that goes through the rules.
    if (source instanceof OptionNode) {
      target.patchValue({ selected: source.value.selected, quantity: source.value.quantity });
    } else {
      target.updateValueAndValidity();
    }
  }
}

export function setSubText(group: GroupNode): void {
  group.controls.subText.setValue(describeChoices(group.value), silently);
}
