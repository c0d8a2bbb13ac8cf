/** A text that a page hands to its search box. A new one is searched for even when it reads the same as the last. */
export class SearchText {
  constructor(private readonly text = '') {}

  toString(): string {
    return this.text;
  }
}
