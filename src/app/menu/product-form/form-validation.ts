import { type FormNode, GroupNode, listGroups, silently } from './form-nodes';
import { findGroupErrors, isFull } from './rules/group-rules';

/** Sets the group's `customErrors` and the `disabled` flags of its options; true when it has no error. */
export function validateGroup(group: GroupNode): boolean {
  const { value } = group;
  const errors = findGroupErrors(value).map((error) => [error, error === 'noSelection' || value]);
  group.customErrors = errors.length ? Object.fromEntries(errors) : null;
  const full = isFull(value);
  for (const { controls } of group.options) {
    const disabled = (full && !controls.selected.value) || null;
    if (controls.disabled.value !== disabled) controls.disabled.setValue(disabled, silently);
  }
  return !errors.length;
}

/** Validates the node's groups and those below their selected options; below all others, errors are cleared. */
export function validateTree(node: FormNode): void {
  for (const group of node instanceof GroupNode ? [node] : node.groups) {
    validateGroup(group);
    for (const option of group.options) {
      if (option.value.selected) validateTree(option);
      else removeValidationErrors(option);
    }
  }
}

/** Clears the errors below the node and leaves its own. */
export function removeValidationErrors(node: FormNode): void {
  for (const group of listGroups(node)) if (group !== node) group.customErrors = null;
}

/** The groups that the last validation found in error, in the order of the page. */
export const findInvalidGroups = (node: FormNode): GroupNode[] =>
  listGroups(node).filter((group) => group.customErrors);
