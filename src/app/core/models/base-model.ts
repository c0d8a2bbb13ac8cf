/** A JSON object as the backend, the kept state or a form delivers it. */
export type RawRecord = Record<string, any>;

type ModelClass = new (raw: any) => unknown;

/** What nested records become: `{ fees: [Fee] }` makes a list of fees, `{ address: DeliveryAddress }` one address. */
export type Parts = Record<string, ModelClass | [ModelClass]>;

/** The device's offset from UTC in minutes when the app was loaded. */
export const startupUtcOffset = 0 - new Date().getTimezoneOffset();

/**
 * Base of every record. A model keeps its declared fields and every other key that it was built from.
 *
 * A subclass with defaults calls `initialize` at the end of its own constructor. The base constructor can't do it:
 * the defaults are set after it and would overwrite the data.
 */
export abstract class BaseModel {
  /** Names of keys that a raw record holds but the model must not take over. */
  declare ignore?: string[];

  initialize(raw?: RawRecord | null): void {
    if (!raw) return;
    for (const key of Object.keys(raw)) {
      if (!raw.ignore?.includes(key)) (this as RawRecord)[key] = raw[key];
    }
    delete this.ignore;
  }
}

/** Base of records without defaults, which hold just what they were built from. Their fields are all `declare`d. */
export abstract class OpenRecord extends BaseModel {
  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}

/**
 * A shallow copy of the raw record with nested parts turned into models; the caller's record stays as it was.
 * Values of another shape, null included, stay as they came.
 */
export function withParts<Raw extends RawRecord | null | undefined>(raw: Raw, parts: Parts): Raw {
  if (!raw) return raw;
  const record: RawRecord = { ...raw };
  for (const [key, part] of Object.entries(parts)) {
    const value = record[key];
    if (Array.isArray(part)) {
      if (Array.isArray(value)) record[key] = value.map((item) => new part[0](item));
    } else if (value && typeof value === 'object') {
      record[key] = new part(value);
    }
  }
  return record as Raw;
}
