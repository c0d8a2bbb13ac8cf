import { Injectable } from '@angular/core';

/** Identifies a turn; settles when that turn is over. */
export type Turn = Promise<void>;

/**
 * The queue in which whole basket operations run one after another. A turn is taken once per operation: flows call
 * each other without taking another, and nothing inside a turn awaits a sign-out or the guest, or it would deadlock.
 */
@Injectable({ providedIn: 'root' })
export class BasketTurns {
  private running?: Turn;
  private last?: Turn;

  get current(): Turn | undefined {
    return this.running;
  }

  /** Runs `operation` once all earlier ones have settled; at once when there are none. */
  async take<T>(operation: () => Promise<T>): Promise<T> {
    const previous = this.last;
    let end!: () => void;
    const turn = (this.last = new Promise<void>((resolve) => (end = resolve)));
    if (previous) await previous;
    this.running = turn;
    try {
      return await operation();
    } finally {
      this.running = undefined;
      if (this.last === turn) this.last = undefined;
      end();
    }
  }
}
