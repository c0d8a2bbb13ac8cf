import { Injectable } from '@angular/core';

@Injectable({ providedIn: 'root' })
export class PhoneFormatter {
  /** Writes a phone number as "(234) 567 8901" while the guest types it; nothing for an empty field. */
  format(text: string | null | undefined): string | undefined {
    if (!text) return undefined;
    const digits = text
      .replace(/\D/g, '')
      // Neither area code nor exchange begins with 0 or 1: that is a country code or a slip.
      .replace(/^[01]/, '')
      .replace(/^(\d{3})[01]/, '$1');
    const [area, exchange, line] = [digits.slice(0, 3), digits.slice(3, 6), digits.slice(6, 10)];
    if (!exchange) return area;
    return `(${area}) ${exchange}${line && ` ${line}`}`;
  }
}
