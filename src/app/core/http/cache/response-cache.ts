import { Injectable } from '@angular/core';

/** The oldest models go beyond this many; the answers they were made of are then asked for anew. */
const limit = 100;

/** The model made of each cache group's latest answer. Everybody who asks for it gets the same object. */
@Injectable({ providedIn: 'root' })
export class ResponseCache {
  private readonly models = new Map<string, unknown>();
  private drawn = 0;

  get<T = any>(key: string | null): T {
    return this.models.get(key!) as T;
  }

  has(key: string) {
    return this.models.has(key);
  }

  set(key: string, model: unknown) {
    this.models.delete(key);
    this.models.set(key, model);
    if (this.models.size > limit) this.models.delete(this.models.keys().next().value!);
  }

  delete(key: string) {
    this.models.delete(key);
  }

  clear() {
    this.models.clear();
  }

  /** A key for an answer that belongs to no group. */
  drawKey() {
    return `own${(++this.drawn).toString(36)}`;
  }

  /** Deletes a drawn key's model once those who are being handed its answer have picked it up. */
  release(key: string) {
    setTimeout(() => this.models.delete(key));
  }
}
