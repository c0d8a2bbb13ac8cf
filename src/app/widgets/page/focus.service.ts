import { DOCUMENT, DestroyRef, inject, Injectable, signal, untracked } from '@angular/core';

export type FocusOrigin = 'keyboard' | 'pointer' | 'program';

/** Knows how the element that has the focus came to it; null while none has it. */
@Injectable({ providedIn: 'root' })
export class FocusService {
  private readonly body = inject(DOCUMENT).body;
  private readonly current = signal<FocusOrigin | null>(null);
  private readonly listening = new AbortController();
  private cause: FocusOrigin = 'program';

  constructor() {
    this.listen('keydown', () => this.noteCause('keyboard'));
    this.listen('pointerdown', () => this.noteCause('pointer'));
    this.listen('focusin', () => this.setOrigin(this.cause));
    this.listen('focusout', () => this.setOrigin(null));
    inject(DestroyRef).onDestroy(() => this.listening.abort());
  }

  /** Untracked, since disabling the focused button fires `focusout` during rendering, where no signal may be set. */
  private setOrigin(origin: FocusOrigin | null): void {
    untracked(() => this.current.set(origin));
  }

  /** A focus change that a key or a press causes comes before the next task; any later one is the program's. */
  private noteCause(cause: FocusOrigin): void {
    this.cause = cause;
    setTimeout(() => (this.cause = 'program'));
  }

  private listen(event: string, listener: () => void): void {
    this.body.addEventListener(event, listener, { capture: true, signal: this.listening.signal });
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly origin = this.current.asReadonly();
}
