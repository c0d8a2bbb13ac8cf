import { HttpClient, HttpContext, HttpHeaders, HttpParams } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { AsyncSubject, type Observable, catchError, firstValueFrom, map, share, tap } from 'rxjs';
import { SocialAuthRequest } from '../models/account/account';
import { AuthenticatedUser } from '../models/account/user';
import { environment } from '../settings/environment';
import { ResponseCache } from './cache/response-cache';
import { explainFailure } from './explain-failure';
import { requireRecord } from './failures';
import { type Answer, type PendingRequest, PendingRequests, pendingRequest } from './pending-requests';
import { withoutInPath } from './without-in-path';
import { loggable, withoutTokens } from './without-tokens';

/** How long an answered request still serves those who ask the same, in milliseconds. */
const joinable = 3000;

export interface ZenmurRequest {
  url: string;
  /** In lower case. */
  method: string;
  headers?: HttpHeaders;
  params?: HttpParams;
  body?: unknown;
  /** With "response" the caller gets the model that the cache made, otherwise the body. */
  observe?: 'response' | 'body';
  responseType?: 'json' | 'text';
  /** Lets identical requests join although they write. */
  share?: boolean;
  /** With `observe: 'response'`: the response itself, not its model. */
  disableResponseMapping?: boolean;
}

/** Sends requests to the backend: identical ones go out once, and every failure has a message. */
@Injectable({ providedIn: 'root' })
export class ApiHelper {
  private readonly http = inject(HttpClient);
  private readonly models = inject(ResponseCache);
  private readonly pending = inject(PendingRequests);

  /** Emits once. */
  zenmurRequest<T = unknown>(request: ZenmurRequest): Observable<T> {
    return this.send(request, (status, failure) => {
      if (status !== 500) return;
      const target = `${request.method} to ${request.url}`;
      const message = `Encountered unknown error in http request. Request info: ${target}`;
      // A log entry that can't be sent must not hide the failure itself.
      this.apiLogger('error', message, failure).catch(() => {});
    });
  }

  async authenticateWithSocial(request: SocialAuthRequest): Promise<AuthenticatedUser> {
    const users = environment.apiBaseUrl + '/users/';
    const reply = await firstValueFrom(this.http.post<object>(users + 'getorcreate', request));
    const { authtoken } = new SocialAuthRequest(requireRecord(reply, 'authtoken'));
    const user = await firstValueFrom(this.http.get<object>(users + encodeURIComponent(authtoken!)));
    return new AuthenticatedUser(requireRecord(user, 'authtoken'));
  }

  logout(user: Pick<AuthenticatedUser, 'authtoken'>): Promise<unknown> {
    const url = `${environment.apiBaseUrl}/users/${encodeURIComponent(user.authtoken!)}`;
    return firstValueFrom(this.http.delete(url, { headers: { 'ui-cache-clear': '1' } }));
  }

  /** Writes to the backend's log, where there is one; guests' tokens are masked. */
  async apiLogger(level: string, message: string, error?: unknown): Promise<void> {
    const record = {
      level,
      message: withoutTokens(message),
      eventType: 'ui-logging',
      error: errorText(error),
    };
    if (!environment.production) console.debug('This will not be logged in production: ', record);
    if (!environment.supportsApiLogger) return;
    const url = withoutInPath(environment.apiBaseUrl, '/api') + '/webhook/log';
    await firstValueFrom(this.send({ method: 'post', url, body: record }));
  }

  readonly createHeaders = (pairs: [name: string, value: string][]) =>
    pairs.reduce((headers, [name, value]) => headers.append(name, value), new HttpHeaders());

  readonly createParams = (pairs: [name: string, value: string | number | boolean][]) =>
    pairs.reduce((params, [name, value]) => params.append(name, value), new HttpParams());

  private send(request: ZenmurRequest, onExplained = (_status: unknown, _failure: unknown) => {}) {
    const { observe, disableResponseMapping } = request;
    return this.answerTo(request).pipe(
      map(({ response, model }): any => {
        if (observe !== 'response') return response.body;
        return disableResponseMapping || !response.headers.has('ui-cache-key') ? response : model;
      }),
      catchError((failure) => {
        const status = explainFailure(failure);
        if (status) onExplained(status, failure);
        throw failure;
      }),
    );
  }

  private answerTo(request: ZenmurRequest): Observable<Answer> {
    const key = pendingKey(request);
    const joined = request.headers?.has('ui-update-cache') ? undefined : this.pending.get(key);
    if (joined) return joined.answer;

    const entry = { group: request.headers?.get('ui-cache-key') ?? null } as PendingRequest;
    entry.answer = this.request(request, new HttpContext().set(pendingRequest, entry));
    if (!request.share && !/get|delete/.test(request.method)) return entry.answer;

    const forget = () => this.pending.delete(key, entry);
    entry.answer = entry.answer.pipe(
      tap({ next: () => setTimeout(forget, joinable), error: forget, unsubscribe: forget }),
      // Who takes one value and leaves would cancel a request that is answered but not yet complete;
      // this subject hands the answer out on completion.
      share({ connector: () => new AsyncSubject(), resetOnComplete: false }),
    );
    this.pending.set(key, entry);
    return entry.answer;
  }

  private request({ method, url, headers, params, body, responseType }: ZenmurRequest, context: HttpContext) {
    const options = { headers, params, body, context, responseType: responseType as 'json' };
    return this.http.request(method, url, { ...options, observe: 'response' }).pipe(
      // Picked up at once: by the time a late caller joins, the cache may have let go of the model.
      map((response) => ({ response, model: this.models.get(response.headers.get('ui-cache-key')) })),
    );
  }

  // The platform's interface: nothing in this app uses what follows.

  userExists(email: string): Promise<unknown> {
    return firstValueFrom(this.http.post(environment.apiBaseUrl + '/users/exists', { email }));
  }
}

const pendingKey = ({ url, method, params, body = {} }: ZenmurRequest) =>
  [url, method, params?.toString() ?? '', JSON.stringify(body)].join('_');

function errorText(error: unknown): string | undefined {
  if (error === undefined || error === null) return undefined;
  try {
    return loggable(error);
  } catch {
    return 'Failed to parse and append error for logger';
  }
}
