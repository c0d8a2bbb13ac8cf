interface Entry {
  key: string | null;
  value: string | null;
}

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

/** The availability rules in the metadata, as raw records. Owners write one rule or a list, often with escaped quotes. */
export function availabilityRules(metadata: unknown, owner: string | null): Record<string, any>[] {
  return entriesOf(metadata)
    .filter((entry) => entry.key?.includes('availability'))
    .flatMap((entry) => parseMetadata(entry.value?.replaceAll('\\', ''), owner) ?? []);
}

/** The JSON value of an entry; a slip of the menu's owner is logged and costs no more than that entry. */
export function parseMetadata(text: string | null | undefined, owner: string | null): any {
  try {
    return JSON.parse(text ?? '');
  } catch (error) {
    console.error('metadata error in: ', owner, text, error);
    return undefined;
  }
}
