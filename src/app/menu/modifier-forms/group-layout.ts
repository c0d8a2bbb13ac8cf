import { metadataValue } from '../../core/models/menu/metadata';
import type { GroupNode, OptionNode } from '../product-form/form-nodes';

export interface DrawnGroup {
  group: GroupNode;
  /** Its place in its own list: that of the product, or that of the chosen tab. */
  position: number;
  /** The kind of tab strip, for a group that is one. */
  tabs?: string;
  layout?: string;
}

const tabStrips = ['espresso-cold-brew', 'refreshers'];

export const getSelectedOption = (group: GroupNode | undefined): OptionNode | undefined =>
  group?.options.find(({ value }) => value.selected);

/** The groups nested in the first selected option. */
export const getSelectedGroupedOptionModifiers = (
  options: OptionNode[] | undefined,
): GroupNode[] | undefined => options?.find(({ value }) => value.selected)?.groups;

/** The groups in the order of the page: after a tab strip come the groups of its chosen tab. */
export function listDrawnGroups(groups: GroupNode[]): DrawnGroup[] {
  return groups.flatMap((group, position) => {
    const { metadata } = group.value;
    const tabs = tabStrips.find((kind) => kind === metadataValue(metadata, 'group-top'));
    if (!tabs) return { group, position, layout: metadataValue(metadata, 'layout') };
    return [
      { group, position, tabs },
      ...listDrawnGroups(getSelectedGroupedOptionModifiers(group.options) ?? []),
    ];
  });
}

/** The foam-cup group below the chosen size. */
export const hasNestedKelvo = (sizes: GroupNode): GroupNode | undefined =>
  getSelectedOption(sizes)?.groups.find(
    ({ value }) => metadataValue(value.metadata, 'display') === 'kelvo-disclaimer',
  );

/** The straw group below the foam-cup group, which menus mark only by its name. */
export const hasStrawSelection = (foamCup: GroupNode | undefined): GroupNode | undefined =>
  foamCup?.options
    .flatMap(({ groups }) => groups)
    .findLast(({ value }) => value.description.includes('No Straw'));
