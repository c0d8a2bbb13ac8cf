export type Data = Record<string, any>;

export const isRecord = (value: unknown): value is Data =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** A copy of `into` with what `from` says; records in both are merged as well, lists replaced. */
export function merge(into: any, from: any): any {
  if (!isRecord(into) || !isRecord(from)) return from;
  const merged = Object.entries(from).map(([name, value]) => [name, merge(into[name], value)]);
  return { ...into, ...Object.fromEntries(merged) };
}
