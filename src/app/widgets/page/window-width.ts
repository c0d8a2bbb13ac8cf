import { DOCUMENT, inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { fromEvent, map } from 'rxjs';

/** The window's inner width, from one listener for the whole app. */
@Injectable({ providedIn: 'root' })
export class WindowWidth {
  private readonly window = inject(DOCUMENT).defaultView!;

  readonly pixels = toSignal(fromEvent(this.window, 'resize').pipe(map(() => this.window.innerWidth)), {
    initialValue: this.window.innerWidth,
  });
}
