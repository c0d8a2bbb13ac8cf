import type { HttpHeaders } from '@angular/common/http';

/** Whether a cache group, or an answer without one, is meant. */
export type GroupTest = (group: string | null) => boolean;

export const everyGroup: GroupTest = () => true;

/** The groups whose answers a request with these headers makes out of date; undefined for an ordinary read. */
export function outdatedGroups(headers: HttpHeaders): GroupTest | undefined {
  const clear = headers.get('ui-cache-clear');
  if (Number(clear)) return everyGroup;
  const named = Number.isNaN(Number(clear)) ? clear!.split(',') : [];
  if (!named.length && !Number(headers.get('ui-update-cache'))) return undefined;
  const groups = [headers.get('ui-cache-key') ?? '', ...named].map((group) => group.trim());
  return (group) => !!group && groups.includes(group);
}
