/*
 * Runs the date rules over one table of typed values, each with the error it should give or null.
 * The clock stands still on a leap day in the afternoon, so the rows can test the exact edges of
 * each rule.
 */
import { FormControl, ValidatorFn } from '@angular/forms';
import { DateValidators } from './date-validators';

describe('DateValidators', () => {
  // Months count from 0 here, so 1 is February.
  beforeEach(() => vi.useFakeTimers({ now: new Date(2024, 1, 29, 15, 30) }));
  afterEach(() => vi.useRealTimers());

  // Born 03/01/2008, a guest turns 16 on 03/01/2024, one day after the faked today, hence
  // `minAge`.
  const atLeast16 = DateValidators.ageLimit(16, 'min');
  const atMost120 = DateValidators.ageLimit(120, 'max');

  it.each<[string, ValidatorFn, string | null, string | null]>([
    ['validDate', DateValidators.validDate(), '02/29/2024', null],
    ['validDate', DateValidators.validDate(), '02/30/2024', 'dateInvalid'],
    ['validDate', DateValidators.validDate(), '13/01/2024', 'dateInvalid'],
    ['validDate', DateValidators.validDate(), '2/9/2024', 'dateInvalid'],
    ['validDate', DateValidators.validDate(), '', 'dateInvalid'],
    ['validDate', DateValidators.validDate(), null, 'dateInvalid'],
    ['validDate', DateValidators.validDate('YYYY-MM-DD'), '2024-02-29', null],
    ['notFutureDate', DateValidators.notFutureDate(), '02/29/2024', null],
    ['notFutureDate', DateValidators.notFutureDate(), '03/01/2024', 'dateIsInFuture'],
    ['notFutureDate', DateValidators.notFutureDate(), '', null],
    ['ageLimit min', atLeast16, '02/29/2008', null],
    ['ageLimit min', atLeast16, '03/01/2008', 'minAge'],
    ['ageLimit min', atLeast16, 'soon', null],
    ['ageLimit max', atMost120, '02/29/1904', null],
    ['ageLimit max', atMost120, '02/28/1904', 'maxAge'],
  ])('%s on %o: error %s', (_rule, validator, value, error) => {
    // The control runs its validator on construction; a null `error` stays null, as `errors` does
    // for a valid value.
    expect(new FormControl(value, validator).errors).toEqual(error && { [error]: true });
  });
});
