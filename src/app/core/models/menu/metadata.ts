import { environment } from '../../settings/environment';

interface Entry {
  key: string | null;
  value: string | null;
}
type Described = { metadata?: unknown } | null | undefined;

/** Menus arrive from more than one system: some send a record, or nothing, in place of the list. */
const entriesOf = (metadata: unknown): Entry[] => (Array.isArray(metadata) ? metadata : []);

/** The first entry of that key, and of that value when one is given. */
export function metadataEntry(metadata: unknown, key: string, value?: string): Entry | undefined {
  return entriesOf(metadata).find(
    (entry) => entry.key === key && (value === undefined || entry.value === value),
  );
}

export function hasMetadata(metadata: unknown, key: string, value: string): boolean {
  return metadataEntry(metadata, key, value) !== undefined;
}

export function metadataValue(metadata: unknown, key: string): string | undefined {
  return metadataEntry(metadata, key)?.value ?? undefined;
}

/** The entries whose key contains the text, or is the text. */
export function findMetadataByKey(item: Described, key: string, exact = false): Entry[] {
  return entriesOf(item?.metadata).filter((entry) => (exact ? entry.key === key : entry.key?.includes(key)));
}

/** An item's availability rules, as raw records. Owners write one rule or a list, often with escaped quotes. */
export function availabilityRules(item: { metadata?: unknown; name?: string | null }): Record<string, any>[] {
  return findMetadataByKey(item, 'availability').flatMap(({ value }) => {
    const text = typeof value === 'string' ? value.replaceAll('\\', '') : null;
    return parseMetadata(text, item.name) ?? [];
  });
}

/** The JSON value of an entry; a slip of the menu's owner is logged and costs no more than that entry. */
export function parseMetadata(text: string | null | undefined, owner: string | null | undefined): any {
  try {
    return JSON.parse(text ?? '');
  } catch (error) {
    console.error('metadata error in: ', owner, text, error);
    return undefined;
  }
}

// The platform's interface: nothing in this app uses what follows.

/** "V" for vegan and the like; a kind without a label leaves an empty text. */
export function findNutritionalIcons(item: Described): string[] {
  const labels = environment.nutritionalIconMapping;
  return findMetadataByKey(item, 'nutritional-icon-').map(({ value }) => labels[value ?? ''] ?? '');
}
