import { Injectable, inject } from '@angular/core';
import { clearAurusStorage, vaultKeys } from '../../device/vault-storage';
import { LocalApiHelperService } from '../../state/wallet/local-api-helper.service';

const lifetimeInSeconds = 600;

const nowInSeconds = () => Math.floor(Date.now() / 1000);

/** The card vault's page, kept for ten minutes so that a dialog that is opened again needs no new one. */
@Injectable({ providedIn: 'root' })
export class HostedContent {
  private readonly api = inject(LocalApiHelperService);

  /** An HTML document, or JSON with the page's `url`. */
  async get(): Promise<string> {
    const kept = readKeptContent();
    if (kept) return kept;
    clearAurusStorage();
    const content = await this.api.getNewCreditCardIFrame();
    keepContent(content);
    return content;
  }

  /** A page serves one answer. It gets a moment to finish with its session first. */
  discardSoon(): void {
    setTimeout(clearAurusStorage, 1500);
  }
}

function readKeptContent(): string | null {
  try {
    const start = Number(localStorage.getItem(vaultKeys.start));
    const { expiresAt } = JSON.parse(localStorage.getItem(vaultKeys.session) ?? '') as { expiresAt: number };
    const isFresh = nowInSeconds() < start + lifetimeInSeconds && Date.now() < expiresAt;
    return isFresh ? localStorage.getItem(vaultKeys.content) : null;
  } catch {
    // Without a readable session of the vault, the content is of no use.
    return null;
  }
}

function keepContent(content: string): void {
  try {
    localStorage.setItem(vaultKeys.content, content);
    localStorage.setItem(vaultKeys.start, String(nowInSeconds()));
  } catch {
    // Storage is full or switched off; the next dialog fetches the page again.
  }
}
