import { HttpContextToken, type HttpResponse } from '@angular/common/http';
import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { GroupTest } from './cache/cache-groups';

export interface Answer {
  response: HttpResponse<any>;
  /** What the cache made of the response. */
  model: unknown;
}

/** A request that identical ones join. */
export interface PendingRequest {
  group: string | null;
  answer: Observable<Answer>;
}

/** Tells the cache which pending request a request on its way belongs to. */
export const pendingRequest = new HttpContextToken<PendingRequest | null>(() => null);

/** Shared requests that are under way or were answered a moment ago. */
@Injectable({ providedIn: 'root' })
export class PendingRequests {
  private readonly requests = new Map<string, PendingRequest>();

  get(key: string) {
    return this.requests.get(key);
  }

  set(key: string, request: PendingRequest) {
    this.requests.set(key, request);
  }

  /** Leaves a newer request under the same key alone. */
  delete(key: string, request: PendingRequest) {
    if (this.requests.get(key) === request) this.requests.delete(key);
  }

  /** From now on nobody joins the requests of these groups. */
  drop(outdated: GroupTest, except?: PendingRequest | null) {
    for (const [key, request] of this.requests) {
      if (request !== except && outdated(request.group)) this.requests.delete(key);
    }
  }
}
