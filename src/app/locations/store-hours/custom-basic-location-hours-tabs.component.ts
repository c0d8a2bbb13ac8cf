// The platform's interface: nothing in this app uses what follows.

import { Component, computed } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BasicLocationHoursBase } from './basic-location-hours-base';
import type { HoursTab } from './mode-hours';

/**
 * Gives the buttons their order from left to right. An `id` serves three ends: it is the key into
 * `weeks`, the value of `currentTab` and the button's id in the page. `text` is a translation key,
 * and the template adds the word for hours after it.
 */
const tabs: { id: HoursTab; text: string }[] = [
  { id: 'pickupHours', text: 'Order.handoff_options.pickup' },
  { id: 'curbsideHours', text: 'Order.handoff_options.curbside' },
  { id: 'driveThruHours', text: 'Order.handoff_options.drive_thru' },
  { id: 'deliveryHours', text: 'Order.handoff_options.delivery' },
];

/** The hours of one handoff mode at a time, chosen with a row of buttons. */
@Component({
  selector: 'app-custom-basic-location-hours-tabs',
  template: `
    <div class="tabs" role="group" aria-label="hours-tab">
      @for (tab of tabs(); track tab.id) {
        <button
          type="button"
          [id]="tab.id"
          [attr.aria-pressed]="tab.id === currentTab()"
          (click)="onHandoffChange(tab.id)"
        >
          {{ tab.text | translate }} {{ 'Common.Labels.hours' | translate }}
        </button>
      }
    </div>
    <dl>
      @for (row of week(); track row.day) {
        <dt>{{ row.day }}:</dt>
        <dd>{{ row.hours }}</dd>
      }
    </dl>
  `,
  styles: `
    .tabs {
      /* On a phone the last one of four shows its beginning */
      gap: var(--space-16);
      overflow-x: auto;
    }
    button {
      outline-offset: -2px;
    }
    [aria-pressed='true'] {
      color: var(--color-text);
      box-shadow: inset 0 -3px 0 var(--color-chosen);
    }
    dl {
      display: grid;
      grid-template-columns: max-content 1fr;
      gap: var(--space-8) var(--space-16);
      padding: var(--space-16) var(--margin);
      color: var(--color-text-soft);
    }
  `,
  imports: [TranslatePipe],
})
export class CustomBasicLocationHoursTabsComponent extends BasicLocationHoursBase {
  /**
   * A mode that isn't offered is undefined and one without hours is null, so neither gets a
   * button. A restaurant with hours for pickup and delivery alone keeps those two, in the order of
   * the list above.
   */
  protected readonly tabs = computed(() => tabs.filter(({ id }) => this.weeks()[id]));

  /** A restaurant without online ordering shows only its delivery hours. */
  protected readonly week = computed(() => {
    // Undefined until the base class has set the starting tab in `ngOnInit`.
    const tab = this.currentTab();
    const isShown = tab === 'deliveryHours' || this.location().supportsonlineordering;
    return tab && isShown ? this.weeks()[tab] : null;
  });
}
