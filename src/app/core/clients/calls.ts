/** What stands for a thing in a call: its record, of which the id is taken, or the id itself. */
export type Ref = string | number | { id?: string | number | null };

export interface Call {
  /** In lower case, as the request sender compares it. */
  method: string;
  /** Below the client's base address. */
  path: string;
}

const call =
  (method: string) =>
  (texts: TemplateStringsArray, ...refs: Ref[]): Call => ({ method, path: safe(texts, ...refs) });

/** Calls read as in the backend's manual: ``put`/baskets/${basket}/tip` ``. */
export const get = call('get');
export const post = call('post');
export const put = call('put');
export const remove = call('delete');

/** Text in which every id is encoded, so that it stays one segment of a path and fits in a header. */
export function safe(texts: TemplateStringsArray, ...refs: Ref[]): string {
  const ids = refs.map((ref) => encodeURIComponent(String(idOf(ref))));
  return texts.reduce((text, next, i) => text + ids[i - 1] + next);
}

export const idOf = (ref: Ref) => (typeof ref === 'object' ? ref?.id : ref);
