import { CustomField } from '../../core/models/basket/basket-parts';
import { TimeWanted } from '../../core/models/basket/time-wanted';
import { DateTime } from '../../core/time/date-time';
import { atOffset } from '../../core/time/store-time';
import type { WantedTime } from './actions-frame';
import { PriceActions } from './price-actions';

/** When the order is to be ready. */
export abstract class WantedTimeActions extends PriceActions {
  /** As soon as possible. */
  setAsap(): Promise<void> {
    return this.changed((basket) => this.oloOrderingService.asap(basket));
  }

  /** Without a time, the one that the basket has, or the present; `manualFire` holds the order until the guest says so. */
  setTimeWanted(time?: WantedTime | null, manualFire = false): Promise<void> {
    return this.recorded(async () => {
      const { basket } = this;
      const offset = basket.restaurant?.utcoffset ?? 0;
      const wanted = wallClock(time ?? basket.getTimeWanted(), manualFire);
      const moment = DateTime.fromJSDate(wanted.getDateObject(offset));
      const isNew = manualFire || basket.timewanted?.valueOf() !== moment.valueOf();
      const result = isNew ? await this.oloOrderingService.timeWanted(basket, wanted) : basket;

      // Some restaurants read the time from a question of theirs.
      const field = time && result.customfields?.find(({ label }) => label === 'timewanted');
      if (!field) this.dispatch('SET_BASKET', result);
      else {
        const value = atOffset(result.timewanted ?? moment, offset).toISO();
        await this.setCustomField(new CustomField({ ...field, value }), result.id);
      }
    });
  }
}

/** The time as its own clock shows it. */
function wallClock(time: WantedTime, ismanualfire: boolean): TimeWanted {
  if (time instanceof TimeWanted) return time;
  const { minute, hour, day, month, year } = time instanceof Date ? DateTime.fromJSDate(time) : time;
  return new TimeWanted({ minute, hour, day, month, year, ismanualfire });
}
