// The platform's interface: nothing in this app uses what follows.

import { Injectable } from '@angular/core';
import { metadataValue } from '../models/menu/metadata';

/** Reads what a menu's owner notes on products and options. */
@Injectable({ providedIn: 'root' })
export class PdpService {
  findMetadataValue(key: string, metadata: unknown): string | null {
    return metadataValue(metadata, key) ?? null;
  }
}
