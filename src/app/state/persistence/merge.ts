export type Data = Record<string, unknown>;

export const isRecord = (value: unknown): value is Data =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** A deep merge of `from` over a copy of `into`. Lists are replaced, not merged. */
export function merge<Into extends object, From extends object>(into: Into, from: From): Into & From;
export function merge(into: unknown, from: unknown): unknown;
export function merge(into: unknown, from: unknown): unknown {
  if (!isRecord(into) || !isRecord(from)) return from;
  const merged = Object.entries(from).map(([name, value]) => [name, merge(into[name], value)]);
  return { ...into, ...Object.fromEntries(merged) };
}
