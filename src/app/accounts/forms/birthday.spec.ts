/*
 * Tests the full birthday of a profile and the looser month and day, each with its own validator.
 */
import { FormControl } from '@angular/forms';
import { formatTime } from '../../core/time/format-time';
import { getNow } from '../../core/time/store-time';
import { monthDayValidator } from '../../widgets/forms/month-day-validator';
import { birthdayValidators } from './birthday';

/**
 * Counts from today, so that the age limits hold in whatever year the tests run.
 */
const inYears = (years: number) => formatTime(getNow().plus({ years }), 'MM/DD/YYYY');

describe('A birthday', () => {
  it.each([
    ['', []],
    ['05/14/1991', []],
    ['02/30/1991', ['dateInvalid']],
    [inYears(1), ['dateIsInFuture']],
    [inYears(-15), ['minAge']],
    [inYears(-121), ['maxAge']],
  ])('"%s" has the errors %j', (typed, errors) => {
    expect(Object.keys(new FormControl(typed, birthdayValidators).errors ?? {})).toEqual(errors);
  });

  // Without a year 02/29 passes, but 1990 was no leap year, so the full date fails.
  it.each([
    [null, true],
    ['02/29', true],
    ['12/25/1990', true],
    ['02/29/1990', false],
    ['02/30', false],
    ['13/01', false],
  ])('"%s" as month and day is valid: %s', (typed, isValid) => {
    expect(new FormControl(typed, monthDayValidator).valid).toBe(isValid);
  });
});
