import { FormArray, FormControl, FormGroup } from '@angular/forms';
import type { GroupValue, OptionValue, ProductValue } from './rules/form-values';
import type { GroupError } from './rules/group-rules';

type Controls<Fields> = { [Name in keyof Fields]: FormControl<Fields[Name]> };

type OptionControls = Controls<Omit<OptionValue, 'modifiers'>> & { modifiers: FormArray<GroupNode> };
type GroupControls = Controls<Omit<GroupValue, 'options'>> & { options: FormArray<OptionNode> };
type ProductControls = Controls<Omit<ProductValue, 'modifiers'>> & { modifiers: FormArray<GroupNode> };

function createControls<Fields extends object>(fields: Fields): Controls<Fields> {
  const entries = Object.entries(fields).map(([name, value]) => [name, new FormControl(value)]);
  return Object.fromEntries(entries);
}

const createGroups = (groups: GroupValue[]) => new FormArray(groups.map((group) => new GroupNode(group)));

// No control of these nodes is ever disabled, so their values are always whole.

/** The root of the form: the product with its quantity and its top-level groups. */
export class ProductNode extends FormGroup {
  declare readonly value: ProductValue;
  declare controls: ProductControls;

  constructor({ modifiers, ...fields }: ProductValue) {
    super({ ...createControls(fields), modifiers: createGroups(modifiers) });
  }

  get groups(): GroupNode[] {
    return this.controls.modifiers.controls;
  }
}

export class GroupNode extends FormGroup {
  declare readonly value: GroupValue;
  declare controls: GroupControls;

  /** The rules that the group broke at its last validation. */
  customErrors: Partial<Record<GroupError, GroupValue | true>> | null = null;

  constructor({ options, ...fields }: GroupValue) {
    super({
      ...createControls(fields),
      options: new FormArray(options.map((option) => new OptionNode(option))),
    });
  }

  get options(): OptionNode[] {
    return this.controls.options.controls;
  }

  /** The option that the group is nested in; none for a top-level group and for a dialog's copy. */
  get parentOption(): OptionNode | undefined {
    const owner = this.parent?.parent;
    return owner instanceof OptionNode ? owner : undefined;
  }
}

export class OptionNode extends FormGroup {
  declare readonly value: OptionValue;
  declare controls: OptionControls;

  constructor({ modifiers, ...fields }: OptionValue) {
    super({ ...createControls(fields), modifiers: createGroups(modifiers) });
  }

  /** The groups nested in the option. */
  get groups(): GroupNode[] {
    return this.controls.modifiers.controls;
  }

  /** The group that the option belongs to; none for a dialog's copy. */
  get group(): GroupNode | undefined {
    const owner = this.parent?.parent;
    return owner instanceof GroupNode ? owner : undefined;
  }
}

export type FormNode = ProductNode | GroupNode | OptionNode;

/** The groups of a node at any depth, each before those inside it; a group counts itself. */
export function listGroups(node: FormNode): GroupNode[] {
  return node instanceof GroupNode
    ? [node, ...node.options.flatMap(listGroups)]
    : node.groups.flatMap(listGroups);
}

/** Brings the values of the node and its ancestors up to date without notifying their subscribers. */
export const silently = { emitEvent: false };
