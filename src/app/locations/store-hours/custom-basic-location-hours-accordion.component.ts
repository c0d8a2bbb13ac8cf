/*
 * Joins the fixed headings of the accordion with the hours that the base class derives, and leaves
 * out modes without hours. Each week is turned from Sunday first to Monday first, and today's
 * number counts in that same order, so it can be compared with a row's index. Which section is
 * open stays with the base class.
 */
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DayHours } from '../../core/models/restaurant/hours';
import { Clock } from '../../core/time/clock';
import { atStore } from '../../core/time/store-time';
import { IconComponent } from '../../widgets/icon.component';
import { BasicLocationHoursBase } from './basic-location-hours-base';
import type { HoursTab } from './mode-hours';

/**
 * The order here is the order on the page. `tab` is the key into `weeks`, so a mode without an
 * entry here would not be shown.
 */
const sections: { tab: HoursTab; id: string; name: string; text: string }[] = [
  {
    tab: 'pickupHours',
    id: 'pickup-hours-accordion',
    name: 'In-Store Pickup Hours',
    text: 'Order.handoff_options.in_store_pickup',
  },
  {
    tab: 'deliveryHours',
    id: 'delivery-hours-accordion',
    name: 'Delivery Hours',
    text: 'Order.handoff_options.delivery',
  },
  {
    tab: 'curbsideHours',
    id: 'curbside-hours-accordion',
    name: 'Curbside Hours',
    text: 'Order.handoff_options.curbside',
  },
  {
    tab: 'driveThruHours',
    id: 'drivethru-hours-accordion',
    name: 'Drive-Thru Hours',
    text: 'Order.handoff_options.drive_thru',
  },
];

/** The hours as sections that unfold, with today marked. */
@Component({
  selector: 'app-custom-basic-location-hours-accordion',
  templateUrl: './custom-basic-location-hours-accordion.component.html',
  imports: [IconComponent, TranslatePipe],
})
export class CustomBasicLocationHoursAccordionComponent extends BasicLocationHoursBase {
  /**
   * Its `now` is read inside a computed, so the mark for today follows the clock's signal.
   */
  private readonly clock = inject(Clock);
  /**
   * Indexed by a row's place in the arriving week, so it has to begin with Sunday as the rows do.
   */
  private readonly dayOfWeek = ['Sun', 'Mon', 'Tue', 'Wed', 'Thur', 'Fri', 'Sat'];

  protected readonly formattedHours = computed(() =>
    sections.flatMap((section) => {
      // Undefined for a mode that isn't offered and null for one without hours; `flatMap` drops
      // the empty array that stands for either.
      const rows = this.weeks()[section.tab];
      return rows ? { ...section, week: this.formatHours(rows) } : [];
    }),
  );

  /** Monday 0 to Sunday 6, on the restaurant's calendar. */
  protected readonly todayWeekNumber = computed(() => atStore(this.clock.now(), this.location()).weekday - 1);

  /** The rows arrive Sunday first and are shown Monday first. */
  private formatHours(rows: DayHours[]): DayHours[] {
    // The names are given before the rows are turned, while the index still counts from Sunday.
    // Sunday then moves from index 0 to 6 and Monday from 1 to 0. The list must not be empty, as
    // its first row is taken for Sunday.
    const [sunday, ...others] = rows.map(({ hours }, day) => ({ day: this.dayOfWeek[day], hours }));
    return [...others, sunday];
  }
}
