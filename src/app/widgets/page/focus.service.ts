import { DOCUMENT, DestroyRef, inject, Injectable, signal, untracked } from '@angular/core';

export type FocusOrigin = 'keyboard' | 'pointer' | 'program';

/** Knows how the element that has the focus came to it; null while none has it. */
@Injectable({ providedIn: 'root' })
export class FocusService {
  private readonly body = inject(DOCUMENT).body;
  private readonly current = signal<FocusOrigin | null>(null);
  private readonly listening = new AbortController();
  private cause: FocusOrigin = 'program';

  readonly origin = this.current.asReadonly();

  constructor() {
    this.listen('keydown', () => this.moveBy('keyboard'));
    this.listen('pointerdown', () => this.moveBy('pointer'));
    this.listen('focusin', () => this.tell(this.cause));
    this.listen('focusout', () => this.tell(null));
    inject(DestroyRef).onDestroy(() => this.listening.abort());
  }

  /** A template that disables the focused button takes the focus away while it is drawn. */
  private tell(origin: FocusOrigin | null): void {
    untracked(() => this.current.set(origin));
  }

  /** What the browser does on its own in answer to a key or a press, it does before the next task. */
  private moveBy(cause: FocusOrigin): void {
    this.cause = cause;
    setTimeout(() => (this.cause = 'program'));
  }

  private listen(event: string, listener: () => void): void {
    this.body.addEventListener(event, listener, { capture: true, signal: this.listening.signal });
  }
}
