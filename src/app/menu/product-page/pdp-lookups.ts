import type { CategoryProduct } from '../../core/models/menu/category-product';
import type { MetadataEntry } from '../../core/models/menu/menu-parts';
import { hasMetadata, metadataEntry, parseMetadata } from '../../core/models/menu/metadata';
import { GroupNode, type OptionNode } from '../product-form/form-nodes';

type Part = GroupNode | OptionNode;

export const canNestItems = (node: Part) =>
  !(node instanceof GroupNode && !node.parentOption && hasMetadata(node.value.metadata, 'group-top', 'true'));

/** The selected options of the group; none in place of an empty list. */
export function oneOptionSelected({ value }: GroupNode) {
  const selected = value.options.filter((option) => option.selected);
  return selected.length ? selected : undefined;
}

// The platform's interface: nothing in this app uses what follows.

const pizzaKeys = 'pizza-option|pizza-display|pizza-topping|topping-quantity|pizza-side-option';

/** The icon data that the product's metadata holds as JSON: its only element, the one under `subKey`, or all of it. */
export function findIconData(product: CategoryProduct | undefined, key: string, subKey?: string): unknown {
  const entry = metadataEntry(product?.metadata, key);
  const data: unknown = entry && parseMetadata(entry.value?.replaceAll('\\', ''), product?.name);
  if (!Array.isArray(data)) return subKey ? undefined : data;
  if (subKey) return data.find((icon) => icon?.key === subKey)?.value;
  return data.length === 1 ? data[0] : data;
}

export function isPizzaRadio(
  node: Part,
  keyPattern?: string | null,
  value?: string,
): MetadataEntry | undefined {
  if (value && !keyPattern) return undefined;
  const keys = new RegExp(keyPattern || pizzaKeys);
  return node.value.metadata.find((entry) => keys.test(entry.key ?? '') && (!value || entry.value === value));
}

export const hasPizzaRadio = (nodes: Part[], keyPattern?: string | null, value?: string) =>
  nodes.some((node) => isPizzaRadio(node, keyPattern, value));
