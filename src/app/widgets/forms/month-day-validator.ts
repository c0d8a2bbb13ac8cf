import type { ValidatorFn } from '@angular/forms';
import { readDate } from '../../core/time/read-date';

/** Accepts nothing, "MM/DD/YYYY" and "MM/DD". A day without a year is tested in a leap year, so 02/29 passes. */
export const monthDayValidator: ValidatorFn = ({ value }) =>
  !value || readDate(`${value}/2000`.slice(0, 10), 'MM/DD/YYYY') ? null : { dateInvalid: true };
