import { DOCUMENT, inject, Injectable } from '@angular/core';

export interface ScriptLoad {
  script: string;
  loaded: boolean;
  status: string;
}

/** Adds outside scripts to the page, each once. It has nothing to do with templates. */
@Injectable({ providedIn: 'root' })
export class TemplateService {
  /** The scripts that are loaded or on their way, by address. One that failed leaves, to be tried again. */
  readonly scripts: Record<string, { loaded: boolean }> = {};

  private readonly document = inject(DOCUMENT);
  private readonly running = new Map<string, Promise<ScriptLoad>>();

  /** Never fails: `loaded` says how it went. Whoever asks while a script loads waits for that one. */
  loadScript(script: string): Promise<ScriptLoad> {
    if (this.scripts[script]?.loaded) {
      return Promise.resolve({ script, loaded: true, status: 'Already Loaded' });
    }
    const load = this.running.get(script) ?? this.addScript(script);
    this.running.set(script, load);
    return load;
  }

  private addScript(script: string): Promise<ScriptLoad> {
    this.scripts[script] = { loaded: false };
    return new Promise((resolve) => {
      const element = this.document.createElement('script');
      const settle = (loaded: boolean) => {
        this.running.delete(script);
        if (loaded) {
          this.scripts[script].loaded = true;
        } else {
          delete this.scripts[script];
          element.remove();
        }
        resolve({ script, loaded, status: loaded ? 'Loaded' : 'Failed' });
      };
      element.addEventListener('load', () => settle(true));
      element.addEventListener('error', () => settle(false));
      element.src = script;
      this.document.head.append(element);
    });
  }

  // The platform's interface: nothing in this app uses what follows.

  loadIframe(frame: HTMLIFrameElement): Promise<{ loaded: true; status: string }> {
    return new Promise((resolve) =>
      frame.addEventListener('load', () => resolve({ loaded: true, status: 'Loaded' }), { once: true }),
    );
  }

  loadIframes(...frames: HTMLIFrameElement[]) {
    return frames.map((frame) => this.loadIframe(frame));
  }

  log(value: unknown) {
    console.log(value);
  }

  isArray(value: unknown): value is unknown[] {
    return Array.isArray(value);
  }

  /** The integer that a text begins with, or 0. */
  parseInt(text: string): number {
    return Number.parseInt(text) || 0;
  }
}
