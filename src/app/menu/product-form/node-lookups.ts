import { type AbstractControl, FormArray, FormGroup } from '@angular/forms';
import { sameId } from '../../core/models/ids';
import { hasMetadata, metadataValue } from '../../core/models/menu/metadata';
import { environment } from '../../core/settings/environment';
import type { GroupNode, OptionNode, ProductNode } from './form-nodes';
import type { GroupValue, Id } from './rules/form-values';
import { isChosen } from './rules/group-rules';

type Part = GroupNode | OptionNode;

export const findMetadataValue = (key: string, node: Part | null | undefined) =>
  metadataValue(node?.value.metadata, key);

/** The address of the option's picture, or its alternative text. */
export function getModifierImage(node: Part | null | undefined, alternative = false): string | undefined {
  const value = findMetadataValue(alternative ? 'modifier-alt-text' : 'modifier-image', node);
  const { s3Bucket, s3CDNUrl } = environment;
  return s3Bucket && s3CDNUrl ? value?.replace(s3Bucket, s3CDNUrl) : value;
}

export const hasSelectedOption = (group: GroupNode, excluded: { id: Id }[] = []) =>
  group.value.options.some((option) => isChosen(option) && !excluded.some(({ id }) => sameId(id, option.id)));

// The platform's interface: nothing in this app uses what follows.

export function getTemplateFromModifier({ value: { metadata } }: GroupNode, fallback?: string): string {
  if (hasMetadata(metadata, 'group-type', 'protein') || hasMetadata(metadata, 'layout', 'horizontal')) {
    return 'wingModifierItemTemplate';
  }
  if (hasMetadata(metadata, 'group-type', 'flavor')) return 'flavorModifierItemTemplate';
  return fallback || 'modifierItemTemplate';
}

export function isAdditionalSides(node: Part, useDescription = false): boolean {
  const text: string = node.get(useDescription ? 'description' : 'name')?.value ?? '';
  const isNamedSo = /additional/i.test(text) && /side/i.test(text);
  const isMarked = node.value.metadata.some(({ value }) => value === 'additional-sides');
  return !!environment.displayAdditionalSidesModal && (isNamedSo || isMarked);
}

/** The top-level group that has the node's id. */
export const isTopTier = (node: Part, root: ProductNode): GroupValue | undefined =>
  root.value.modifiers.find(({ id }) => sameId(id, node.value.id));

/** The ids of the selected options that have nested groups; Safari 11 and the old Edge need those of their headers. */
export function findSelectedControl(options: OptionNode[]): string[] {
  const suffix = /Version\/11\..*Safari|Edge\//.test(navigator.userAgent) ? '-header' : '';
  return options
    .filter(({ value, groups }) => value.selected && groups.length)
    .map(({ value }) => `${value.id}${suffix}`);
}

/** Every record, at any depth, whose field has that value. */
export function findRawOption(record: unknown, key: string, value: unknown): object[] {
  if (!record || typeof record !== 'object') return [];
  const below = Object.values(record).flatMap((part) => findRawOption(part, key, value));
  return Reflect.get(record, key) === value ? [record, ...below] : below;
}

/** Every control of that name and value, at any depth. */
export function findControls(node: AbstractControl, key: string, value: unknown): AbstractControl[] {
  if (!(node instanceof FormGroup || node instanceof FormArray)) return [];
  return Object.entries<AbstractControl>(node.controls).flatMap(([name, child]) =>
    name === key && child.value === value ? [child] : findControls(child, key, value),
  );
}

/** Whether the text is the last entry of the summary that the page shows. */
export function lastInLine(text: string): boolean {
  const summary = document.getElementById('summaryText')?.textContent ?? '';
  return text.length > summary.length || summary.indexOf(text) + text.length === summary.length - 1;
}
