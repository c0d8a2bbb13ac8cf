import { signal } from '@angular/core';
import type { ScanToken } from '../../../core/models/payment/wallet';
import { DateTime } from '../../../core/time/date-time';
import type { ScanRequest } from '../../../state/wallet/local-api-helper.service';

/** Where tokens come from, and where the current one outlives the page. */
export interface TokenSource {
  issue(body: ScanRequest): Promise<ScanToken>;
  store(token: ScanToken | null): void;
}

interface TokenEvents {
  onExpired(): void;
  /** Without a failure the token came, but it can't be used. */
  onFailed(failure?: unknown): void;
}

/** A timer set for longer than this (24 days) fires at once. */
const longestTimeout = 2 ** 31 - 1;

/** Not a number when the token's expiry can't be read, so that such a token never counts as live. */
const millisecondsLeft = (token: ScanToken) => DateTime.fromISO(token.expires_in).valueOf() - Date.now();

export const isLive = (token: ScanToken | null | undefined): token is ScanToken =>
  !!token && millisecondsLeft(token) > 0;

/** Holds the scan token and watches its expiry. Only the newest request counts, with its answer or its failure. */
export class TokenKeeper {
  private readonly held = signal<ScanToken | null>(null);
  private readonly pending = signal(false);
  /** The body of the newest request, until it is voided. */
  private newestRequest: ScanRequest | null = null;
  private expiryTimer?: ReturnType<typeof setTimeout>;

  readonly token = this.held.asReadonly();
  readonly isPending = this.pending.asReadonly();

  constructor(
    private readonly source: TokenSource,
    private readonly events: TokenEvents,
  ) {}

  /** The token that is held stays until the answer arrives. */
  async request(body: ScanRequest): Promise<void> {
    const request = (this.newestRequest = { ...body });
    this.pending.set(true);
    let failure: unknown;
    const token = await this.source.issue(body).catch((reason: unknown) => {
      failure = reason;
      return null;
    });
    if (request !== this.newestRequest) return;
    this.pending.set(false);
    // A device whose clock is ahead finds every token expired, and would ask for the next one without end.
    if (isLive(token)) this.hold(token);
    else this.events.onFailed(failure);
  }

  /** Whether the token that is held, or the one on its way, was requested with this body. */
  wasRequestedWith(body: ScanRequest): boolean {
    return JSON.stringify(body) === JSON.stringify(this.newestRequest);
  }

  hold(token: ScanToken | null): void {
    this.held.set(token);
    this.source.store(token);
    clearTimeout(this.expiryTimer);
    if (token) this.watchExpiry(token);
  }

  /** Drops the token and voids a pending request. */
  clear(): void {
    this.stop();
    this.hold(null);
  }

  /** Voids a pending request and stops watching. The stored token stays for the next visit. */
  stop(): void {
    this.newestRequest = null;
    this.pending.set(false);
    clearTimeout(this.expiryTimer);
  }

  private watchExpiry(token: ScanToken): void {
    this.expiryTimer = setTimeout(
      () => (isLive(token) ? this.watchExpiry(token) : this.events.onExpired()),
      Math.min(millisecondsLeft(token), longestTimeout),
    );
  }
}
