import type { HttpRequest, HttpResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { type GroupTest, everyGroup, outdatedGroups } from './cache-groups';
import { PendingRequests, pendingRequest } from '../pending-requests';
import { ResponseCache } from './response-cache';
import { ResponseTransformer } from './response-transformer';
import { Transformer } from './transformer';

interface Entry {
  /** When it stops answering, in milliseconds since 1970. */
  due: number;
  response: HttpResponse<unknown>;
  /** Without a group, the model goes with this entry. */
  group: string | null;
}

const keyOf = (response: HttpResponse<unknown>) => response.headers.get('ui-cache-key')!;
const converterOf = ({ headers }: Pick<HttpRequest<unknown>, 'headers'>) => headers.get('ui-transformer');
const numberIn = ({ headers }: HttpRequest<unknown>, name: string) => Number(headers.get(name)) || 0;

/** Answers of the backend by address, for as long as their requests allow. */
@Injectable({ providedIn: 'root' })
export class HttpCache {
  private readonly models = inject(ResponseCache);
  private readonly pending = inject(PendingRequests);
  private readonly rewriter = inject(ResponseTransformer);
  private readonly transformer = inject(Transformer);
  private readonly entries = new Map<string, Entry>();
  /** Requests whose answers may be kept. One that something newer has overtaken is taken out. */
  private readonly underway = new Set<HttpRequest<unknown>>();

  /** The stored answer, or null when the request has to go out. */
  get(request: HttpRequest<unknown>): HttpResponse<unknown> | null {
    const outdated = outdatedGroups(request.headers);
    if (outdated) this.drop(outdated, request);

    const entry = this.entries.get(request.urlWithParams);
    if (entry && this.mayAnswer(entry, request)) return entry.response;
    if (entry) {
      this.delete(request.urlWithParams);
      if (entry.group) this.models.delete(entry.group);
    }
    this.underway.add(request);
    return null;
  }

  /** Once more drops what a write changed: reads sent since it went out may have come too early to see it. */
  answered(request: HttpRequest<unknown>) {
    const outdated = request.method !== 'GET' && outdatedGroups(request.headers);
    if (outdated) this.drop(outdated, request, true);
  }

  /** Makes the model and stores the answer; gives the key under which the model lies. */
  async set(
    request: HttpRequest<unknown>,
    response: HttpResponse<unknown>,
    seconds: number,
  ): Promise<string> {
    const due = Date.now() + seconds * 1000;
    const stored = this.rewriter.transform(response);
    const model = await this.transformer.transform(stored, request);
    if (!this.underway.has(request)) return this.lend(model);

    const key = keyOf(stored);
    const group = request.headers.get('ui-cache-key');
    this.models.set(key, model);
    this.sweep();
    if (group) this.refill({ due, response: stored, group });
    this.delete(request.urlWithParams);
    this.entries.set(request.urlWithParams, { due, response: stored, group });
    return key;
  }

  /** To be called when a request is over, however it ended. */
  settled(request: HttpRequest<unknown>) {
    this.underway.delete(request);
  }

  delete(url: string) {
    const entry = this.entries.get(url);
    this.entries.delete(url);
    if (entry && !entry.group) this.models.release(keyOf(entry.response));
  }

  /**
   * To be called on every change of guest. Nothing that was read for the one before answers from now on;
   * what is still on its way reaches its caller but isn't kept.
   */
  forgetGuest() {
    this.drop(everyGroup);
    this.models.clear();
  }

  /** For a change at the backend that no request of ours has made. */
  expireAll() {
    this.drop(everyGroup);
  }

  private mayAnswer({ due, response }: Entry, request: HttpRequest<unknown>) {
    return (
      due > Date.now() &&
      numberIn(request, 'ui-cache-ttl') !== 0 &&
      numberIn(request, 'ui-update-cache') === 0 &&
      // Addresses are kept without their method: what a write answered is no answer to a read.
      converterOf(response) === converterOf(request) &&
      this.models.has(keyOf(response))
    );
  }

  private drop(outdated: GroupTest, by?: HttpRequest<unknown>, readsOnly = false) {
    for (const [url, { group }] of this.entries) if (outdated(group)) this.delete(url);
    for (const other of this.underway) {
      if (other === by || (readsOnly && other.method !== 'GET')) continue;
      if (outdated(other.headers.get('ui-cache-key'))) this.underway.delete(other);
    }
    this.pending.drop(outdated, by?.context.get(pendingRequest));
  }

  /** A group's latest answer serves at all its addresses, if they ask for the same kind of thing. */
  private refill(latest: Entry) {
    for (const [url, { group, response }] of this.entries) {
      if (group !== latest.group) continue;
      const converter = converterOf(response);
      if (converter && converter === converterOf(latest.response)) this.entries.set(url, latest);
      else this.delete(url);
    }
  }

  private sweep() {
    for (const [url, { due }] of this.entries) if (due <= Date.now()) this.delete(url);
  }

  private lend(model: unknown) {
    const key = this.models.drawKey();
    this.models.set(key, model);
    this.models.release(key);
    return key;
  }
}
