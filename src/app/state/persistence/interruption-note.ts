import { environment } from '../../core/settings/environment';

/**
 * Notes what is under way, for the start that follows a run that was cut short. A browser's tab has notes of its own, or a
 * second one would report what is still running; the phone app, which the system may end, has to keep them for longer.
 */
export class InterruptionNote<T> {
  constructor(private readonly key: string) {}

  keep(content: T): void {
    this.useStorage((storage) => storage.setItem(this.key, JSON.stringify(content)));
  }

  read(): T | null | undefined {
    return this.useStorage((storage) => JSON.parse(storage.getItem(this.key) ?? 'null'));
  }

  drop(): void {
    this.useStorage((storage) => storage.removeItem(this.key));
  }

  private useStorage<R>(use: (storage: Storage) => R): R | undefined {
    try {
      return use(environment.isMobileApp ? localStorage : sessionStorage);
    } catch {
      // With storage switched off, neither bag nor session outlives the run.
      return undefined;
    }
  }
}
