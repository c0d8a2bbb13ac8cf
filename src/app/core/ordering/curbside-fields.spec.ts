/*
 * Starts from a required curbside question without an answer and changes it row by row, to show
 * what makes it hold up the form.
 */
import { CustomField } from '../models/basket/basket-parts';
import { customFieldsComplete } from './curbside-fields';

const unanswered = { label: 'Vehicle Color', scope: 'curbsidepickupordersonly', isrequired: true };

it.each([
  [{ value: null }, false],
  [{ value: '', scope: 'curbsideanddrivethru' }, false],
  [{ value: 'Red' }, true],
  [{ isrequired: false }, true],
  [{ scope: 'allorders' }, true],
  [{ label: 'OTHER Details' }, true],
])('a curbside question with %o leaves the answers complete: %s', (change, isComplete) => {
  // The change is spread last, so that it wins over the base question.
  const customfields = [new CustomField({ ...unanswered, ...change })];
  expect(customFieldsComplete({ customfields })).toBe(isComplete);
});
