// The platform's interface: nothing in this app uses what follows.

import type { MetadataEntry } from '../../core/models/menu/menu-parts';
import { metadataValue } from '../../core/models/menu/metadata';

type Entry = Pick<MetadataEntry, 'key' | 'value'>;
export type Entries = readonly Entry[] | null | undefined;

/** The list that an entry holds as JSON, often with escaped quotes; nothing when it holds anything else. */
export function metadataList<Row>(metadata: Entries, key: string): Row[] | undefined {
  const text = metadataValue(metadata, key);
  if (text === undefined) return undefined;
  try {
    const parsed: unknown = JSON.parse(text.replaceAll('\\', ''));
    return Array.isArray(parsed) ? parsed : undefined;
  } catch (error) {
    console.error('Error Parsing JSON: ', error);
    console.error('INVALID JSON: ', text);
    return undefined;
  }
}

export function hasFlavorIcon(metadata: Entries, key: string): boolean {
  const icons = metadataList<{ key?: string } | null>(metadata, 'flavor-preference-data');
  return !!icons?.some((icon) => icon?.key === key);
}

export const isPremium = (metadata: Entries): boolean => !!metadata?.some(({ key }) => key === 'premium');

/** What an option tells about itself: its nutrition rows or a text, whichever comes first. */
export function findInfoEntry(metadata: Entries): Entry | null {
  const entry = metadata?.find(({ key }) => /nutritional-data|-description/.test(key ?? ''));
  if (entry?.key === 'nutritional-data') return metadataList(metadata, entry.key) ? entry : null;
  return entry?.key?.includes('-description') ? entry : null;
}

/** The first entry whose key matches the pattern; a value is only looked for together with a pattern. */
export function findPizzaEntry(metadata: Entries, keyPattern?: string, value?: string): Entry | null {
  if (value && !keyPattern) return null;
  const pattern = new RegExp(keyPattern || 'pizza-option|pizza-display|pizza-topping|pizza-side-option');
  return (
    metadata?.find((entry) => pattern.test(entry.key ?? '') && (!value || entry.value === value)) ?? null
  );
}
