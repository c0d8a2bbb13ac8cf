import { ValidatorFn } from '@angular/forms';
import { readDate } from '../../core/time/read-date';
import { getNow } from '../../core/time/store-time';

const defaultFormat = 'MM/DD/YYYY';

/** Rules for dates that guests type. All but `validDate` let an empty or unreadable date pass. */
export class DateValidators {
  static isDateValid(value: string | null | undefined, format = defaultFormat): boolean {
    return readDate(value, format) !== null;
  }

  static validDate(format = defaultFormat): ValidatorFn {
    return ({ value }) => (this.isDateValid(value, format) ? null : { dateInvalid: true });
  }

  static notFutureDate(format = defaultFormat): ValidatorFn {
    return ({ value }) => {
      const date = readDate(value, format);
      return date && date > getNow() ? { dateIsInFuture: true } : null;
    };
  }

  /** Whether the birthday of so many years is over ("min", the day itself counts) or not over yet ("max"). */
  static ageLimit(years: number, kind: 'min' | 'max', format = defaultFormat): ValidatorFn {
    return ({ value }) => {
      const birthday = readDate(value, format)?.plus({ years });
      const today = getNow().startOf('day');
      if (!birthday) return null;
      if (kind === 'min' && birthday > today) return { minAge: true };
      if (kind === 'max' && birthday < today) return { maxAge: true };
      return null;
    };
  }
}
