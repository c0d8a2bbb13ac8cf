import { HttpClient } from '@angular/common/http';
import { inject } from '@angular/core';
import { firstValueFrom, map } from 'rxjs';
import { ApiHelper } from '../http/api-helper';
import { createUnanswered } from '../http/failures';
import { ResponseCache } from '../http/cache/response-cache';
import type { Call } from './calls';

/** What the client cache does with a call and its answer. */
export interface CacheRule {
  /** The rewrite of the answer before it is stored. */
  rewrite?: string;
  /** Seconds for which the answer may serve again. */
  ttl?: number;
  /** What turns the answer into its model. */
  converter?: string;
  /** The group that the answer belongs to. */
  key?: string;
  /** Drops the group's older answers and asks anew. */
  refresh?: boolean;
  /** Further groups to drop, joined by ",", or "1" for everything. */
  clear?: string;
}

export interface Details {
  /** Values that are undefined are left out. */
  query?: Record<string, string | undefined>;
  cache?: CacheRule;
  body?: unknown;
  /** Joins identical calls although they write. Only on the sender's road. */
  share?: boolean;
}

/** An answer that holds a list of raw records under `Key`. The body or the list may be missing. */
export type ListReply<Key extends string> = Partial<Record<Key, object[]>> | null;

export interface Road {
  /** Gives the model that the cache made of the answer. */
  model<T>(call: Call, details?: Details): Promise<T>;
  /** Gives the answer's body unchanged. A caller that reads it names its type. */
  body<T = unknown>(call: Call, details?: Details): Promise<T>;
}

export interface Backend {
  /** Identical reads that are under way join, and every failure has a message. */
  sender: Road;
  /** Each call goes out, and failures stay as they came. */
  http: Road;
}

/** The two roads to the backend. To be called where injection is possible. */
export function backend(base: () => string): Backend {
  const http = inject(HttpClient);
  const api = inject(ApiHelper);
  const models = inject(ResponseCache);

  const request = ({ method, path }: Call, { query = {}, cache = {}, body }: Details) => ({
    method,
    url: base() + path,
    headers: api.createHeaders(definedEntries(cacheHeaders(cache))),
    params: api.createParams(definedEntries(query)),
    body,
  });

  return {
    sender: {
      model: (call, details = {}) =>
        firstValueFrom(
          api.zenmurRequest({ ...request(call, details), share: details.share, observe: 'response' }),
        ),
      body: (call, details = {}) => firstValueFrom(api.zenmurRequest(request(call, details))),
    },
    http: {
      model(call, details = {}) {
        const { method, url, ...options } = request(call, details);
        const answer = http.request(method, url, { ...options, observe: 'response' });
        // Picked up at once: another answer of the same group may replace the model.
        return firstValueFrom(answer.pipe(map(({ headers }) => models.get(headers.get('ui-cache-key')))));
      },
      body<T>(call: Call, details: Details = {}) {
        const { method, url, ...options } = request(call, details);
        return firstValueFrom(http.request<T>(method, url, options));
      },
    },
  };
}

const cacheHeaders = ({ rewrite, ttl, converter, key, refresh, clear }: CacheRule) => ({
  'ui-response-transformer': rewrite,
  'ui-cache-ttl': ttl?.toString(),
  'ui-transformer': converter,
  'ui-cache-key': key,
  'ui-update-cache': refresh ? '1' : undefined,
  'ui-cache-clear': clear,
});

const definedEntries = (values: Record<string, string | undefined>) =>
  Object.entries(values).filter((entry): entry is [string, string] => entry[1] !== undefined);

/** The records of an answer as models. An answer without its list is none. */
export function modelsOf<T>(Model: new (raw: object) => T, list: object[] | undefined): T[] {
  if (!Array.isArray(list)) throw createUnanswered();
  return list.map((record) => new Model(record));
}
