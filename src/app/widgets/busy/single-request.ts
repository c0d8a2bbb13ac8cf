import { signal } from '@angular/core';

/** Lets a form have one request under way. The busy cover stops a second press, but not the Enter key. */
export class SingleRequest {
  private readonly pending = signal(false);

  /** For `appBusy`. */
  readonly isPending = this.pending.asReadonly();

  /** Does nothing while earlier work is pending. */
  async run<T>(work: () => Promise<T>): Promise<T | undefined> {
    if (this.pending()) return undefined;
    this.pending.set(true);
    try {
      return await work();
    } finally {
      this.pending.set(false);
    }
  }
}
