import { HttpErrorResponse, HttpHeaders, HttpResponse, type HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { recordExceptionWithStacktrace } from '../../native/crash-reports';
import { type NativeHttp, type NativeReply, nativeHttp } from '../../native/native-http';
import { environment } from '../settings/environment';
import { timeLimitOf } from './time-limits';

/** Sends requests past the web view, with the client's certificate where the deployment has one. */
@Injectable({ providedIn: 'root' })
export class NativeTransport {
  private readonly platform = inject(Platform);
  private http?: NativeHttp;
  private loaded = false;
  private starting?: Promise<void>;
  private failure: unknown;

  async handleNativeRequest(request: HttpRequest<unknown>): Promise<HttpResponse<unknown>> {
    await this.initClientAuth();
    if (!this.http) throw this.failure;

    const reply = await this.http
      .request(request.url, {
        method: request.method.toLowerCase(),
        params: firstValues(request.params),
        headers: firstValues(request.headers),
        data: request.body ?? {},
        timeout: timeLimitOf(request) / 1000,
      })
      .catch((failure: NativeReply) => {
        throw toHttpFailure(failure);
      });

    const body = parseBody(reply.data);
    if (reply.status < 200 || reply.status > 299) throw toErrorResponse(reply, body);
    return new HttpResponse({ ...partsOf(reply), body });
  }

  /** One run at a time; after a failed one the next request tries again. */
  initClientAuth(): Promise<void> {
    this.starting ??= this.start()
      .catch((failure) => {
        this.failure = failure;
        console.debug('=> initClientAuth e: ', failure);
        void recordExceptionWithStacktrace(failure);
      })
      .finally(() => (this.starting = undefined));
    return this.starting;
  }

  private async start() {
    if (this.loaded) return;
    await this.platform.ready();
    const certificate = environment.cfpd ? await readCert() : null;
    this.http = nativeHttp();
    this.http.setDataSerializer('json');
    if (certificate) await this.http.setClientCertificate(certificate, passwordFrom(environment.cfpd!));
    this.loaded = true;
  }
}

const readCert = () =>
  fetch('/cert/cert.pfx').then(
    (reply) => (reply.ok ? reply.arrayBuffer() : null),
    () => null,
  );

const passwordFrom = (source: string) => [...atob(source)].reverse().join('');

/** The plugin takes one value for each name. */
const firstValues = (list: { keys(): string[]; get(name: string): string | null }) =>
  Object.fromEntries(list.keys().map((name) => [name, list.get(name)!]));

function parseBody(text?: string): unknown {
  try {
    return JSON.parse(text!);
  } catch {
    return text;
  }
}

const partsOf = ({ status, url, headers }: NativeReply) => ({
  status,
  url,
  headers: new HttpHeaders(headers),
});

const toErrorResponse = (reply: NativeReply, error: unknown) =>
  new HttpErrorResponse({ ...partsOf(reply), error });

function toHttpFailure(failure: NativeReply): unknown {
  if (!failure?.status) return failure;
  // A negative status is the plugin's code for "no answer", such as a timeout. Report it as the web view would.
  if (failure.status < 0) return toErrorResponse({ ...failure, status: 0 }, new ProgressEvent('error'));
  return toErrorResponse(failure, failure.error ? parseBody(failure.error) : failure);
}
