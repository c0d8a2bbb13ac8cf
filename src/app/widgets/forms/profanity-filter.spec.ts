/*
 * Checks the validator's verdict on whole words, phrases and empty values, and the masking of
 * listed words.
 */
import { FormControl } from '@angular/forms';
import { ProfanityFilter } from './profanity-filter';

describe('ProfanityFilter', () => {
  const filter = new ProfanityFilter();

  it.each([
    ['No onions, DAMN it', true],
    ['what a shitstorm', true],
    ['fudge packer', true],
    ['fudge  packer', false],
    ['Classic Assam tea', false],
    ['Chicken breasts for Ms. Wang', false],
    ['', false],
    [null, false],
  ])('judges "%s" the same each time: %s', (text, isProfane) => {
    const control = new FormControl(text, filter.profanityValidator());
    // The filter's expression has the g flag: test() would resume at lastIndex and could miss the
    // word the second time, while search() starts at 0.
    for (let i = 0; i < 2; i++) {
      expect(control.errors).toEqual(isProfane ? { isprofane: true } : null);
      control.updateValueAndValidity();
    }
  });

  it('masks the listed words and nothing else', () => {
    // Only word characters become asterisks, so the hyphen inside the match survives.
    expect(filter.cleanText('Damn, no_onions! a mother-fucker')).toBe('****, no_onions! a ******-******');
  });
});
