/** A JSON object as the backend, the kept state or a form delivers it. */
export type RawRecord = Record<string, any>;

type ModelClass = new (raw: any) => unknown;

/** The device's offset from UTC in minutes when the app was loaded. */
export const startupUtcOffset = 0 - new Date().getTimezoneOffset();

/**
 * Base of every record. A model keeps its declared fields and every other key that it was built from.
 *
 * Each subclass calls `initialize` at the end of its own constructor. The base constructor can't do it:
 * the subclass's field defaults are set after it and would overwrite the data.
 */
export abstract class BaseModel {
  /** Names of keys that a raw record holds but the model must not take over. */
  declare ignore?: string[];

  initialize(raw?: RawRecord | null): void {
    if (!raw) return;
    for (const key of Object.keys(raw)) {
      if (!raw['ignore']?.includes(key)) (this as RawRecord)[key] = raw[key];
    }
    delete this.ignore;
  }
}

/**
 * A shallow copy of the raw record with nested parts turned into models; the caller's record stays as it was.
 * `{ fees: [Fee] }` stands for a list of fees, `{ address: DeliveryAddress }` for one address.
 * Values of another shape, null included, stay as they came.
 */
export function withParts(raw: RawRecord, parts: Record<string, ModelClass | [ModelClass]>): RawRecord;
export function withParts(
  raw: RawRecord | null | undefined,
  parts: Record<string, ModelClass | [ModelClass]>,
): RawRecord | null | undefined;
export function withParts(
  raw: RawRecord | null | undefined,
  parts: Record<string, ModelClass | [ModelClass]>,
): RawRecord | null | undefined {
  if (!raw) return raw;
  const record = { ...raw };
  for (const [key, part] of Object.entries(parts)) {
    const value = record[key];
    if (Array.isArray(part)) {
      if (Array.isArray(value)) record[key] = value.map((item) => new part[0](item));
    } else if (value && typeof value === 'object') {
      record[key] = new part(value);
    }
  }
  return record;
}
