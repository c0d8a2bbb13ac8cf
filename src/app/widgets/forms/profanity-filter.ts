import { Injectable } from '@angular/core';
import { ValidatorFn } from '@angular/forms';
import { array as publishedBadWords } from 'badwords-list';
import { newBadWords } from './new-bad-words';

/** On the published list, but guests are called Wang and order chicken breasts with a knob of butter. */
const ordinaryWords = [
  'balls',
  'bloody',
  'breasts',
  'butt',
  'cox',
  'fanny',
  'god',
  'hoare',
  'knob',
  'wang',
  'willy',
];

/** Keeps swearing out of the texts that reach the restaurant. */
@Injectable({ providedIn: 'root' })
export class ProfanityFilter {
  private readonly filter = wholeWords(
    [...publishedBadWords, ...newBadWords].filter((word) => !ordinaryWords.includes(word.toLowerCase())),
  );

  isProfaneText(text: string | null | undefined): boolean {
    return (text ?? '').search(this.filter) >= 0;
  }

  profanityValidator(): ValidatorFn {
    return ({ value }) => (this.isProfaneText(value) ? { isprofane: true } : null);
  }

  // The platform's interface: nothing in this app uses what follows.

  cleanText(text: string): string {
    return text.replace(this.filter, (word) => word.replace(/\w/g, '*'));
  }
}

function wholeWords(words: string[]): RegExp {
  const escaped = words.map((word) => word.replace(/[^\w\s]/g, '\\$&'));
  return new RegExp(`\\b(?:${escaped.join('|')})\\b`, 'gi');
}
