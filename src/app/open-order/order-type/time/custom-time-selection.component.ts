/*
 * Draws the time step with its ASAP and Later cards. The chosen day, slot and card live in
 * TimeSelectionBase; the computed values here turn them into labels and positions for display, and
 * a card's selection comes back through changed. Since it provides itself as TimeSelectionBase,
 * the dialog can find it, ask whether it is complete and save it.
 */
import { Component, computed, viewChildren } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '../../../core/settings/environment';
import { getNow } from '../../../core/time/store-time';
import { FormNoticeComponent } from '../../../widgets/fields/form-notice.component';
import { IconComponent } from '../../../widgets/icon.component';
import { toQuarterHour } from '../../ready-time';
import { CustomCheckboxCardBoxComponent } from './custom-checkbox-card-box.component';
import { handoffHours, readyTimeLabel, slotLabel } from './order-slots';
import { PickerComponent } from './picker.component';
import { type CardSelection, TimeSelectionBase } from './time-selection-base';

/** The cards ASAP and Later; Later opens to show the day and the time. */
@Component({
  selector: 'app-custom-time-selection',
  templateUrl: './custom-time-selection.component.html',
  styles: `
    :host {
      display: grid;
      gap: var(--space-12);
    }
    .notice .icon {
      height: 1lh;
    }
    .notice b {
      display: inline-block;
    }
    .reason {
      position: relative;
      margin-top: calc(-1 * var(--space-16));
      padding-bottom: var(--space-16);
    }
  `,
  imports: [
    CustomCheckboxCardBoxComponent,
    FormNoticeComponent,
    IconComponent,
    PickerComponent,
    TranslatePipe,
  ],
  providers: [{ provide: TimeSelectionBase, useExisting: CustomTimeSelectionComponent }],
})
export class CustomTimeSelectionComponent extends TimeSelectionBase {
  private readonly cards = viewChildren(CustomCheckboxCardBoxComponent);

  protected readonly canSelectFutureDay = environment.canSelectFutureDay;
  protected readonly dayLabels = computed(() => this.dropdownDates().map(({ label }) => label));
  /**
   * Days are compared by identity, so the selected one must be an entry of dropdownDates itself;
   * an equal copy, or no selection, gives -1.
   */
  protected readonly dayIndex = computed(() =>
    this.dropdownDates().findIndex((day) => day === this.selectedDateDropdownIndex()),
  );
  /**
   * Follows the selected day, so another day brings its own times; without a day the list is empty
   * and timeIndex is -1.
   */
  protected readonly times = computed(() => this.selectedDateDropdownIndex()?.times ?? []);
  protected readonly timeLabels = computed(() => this.times().map(slotLabel));
  protected readonly timeIndex = computed(() =>
    this.times().findIndex((time) => time === this.selectedTimeDropdownIndex()),
  );

  protected readonly asapDescription = computed(() =>
    this.asapChecked() ? this.getAsapDescription() : null,
  );
  /**
   * Needs both a closed store and an opening that has begun by the earliest ready time. The text
   * is then the first slot on offer, such as "Tomorrow 07:15 am".
   */
  protected readonly closedUntil = computed(() =>
    !this.isStoreOpen() && this.getNextDayOpenTime() ? this.getFirstSlotLabel() : null,
  );

  /** A card flips itself on a click, also when the choice then stays as it was. */
  override changed(selection: CardSelection): void {
    // The base settles the choice first, then the loop copies it into the cards. If ASAP stays
    // chosen after a click on it, its card has already unchecked itself and is checked again here.
    // A card with any value but 'asap' counts as Later.
    super.changed(selection);
    for (const card of this.cards()) {
      card.checked.set(card.value() === 'asap' ? this.asapChecked() : this.laterChecked());
    }
  }

  /**
   * While no basket is loaded this takes the first branch too, and ends at the first slot's label.
   */
  getAsapDescription(): string | null {
    if (!this.basket()?.isEmpty()) return this.getFormattedReadyTime();
    return this.asapIsAvailable() ? null : 'Currently Unavailable';
  }

  /** The first slot for a later order may lie after closing, when one that is made at once is still ready today. */
  private getFormattedReadyTime(): string | null {
    const earliest = this.basket()?.getEarliestReadyTime();
    return earliest ? readyTimeLabel(toQuarterHour(earliest), getNow()) : this.getFirstSlotLabel();
  }

  /**
   * The day of an entry is its first slot, not midnight, so the label carries a real time. Null
   * when no day is on offer.
   */
  private getFirstSlotLabel(): string | null {
    const [first] = this.dropdownDates();
    return first ? readyTimeLabel(first.day, getNow()) : null;
  }

  /** The first opening that has begun by the time the order can be ready. */
  private getNextDayOpenTime() {
    // With an earliest ready time of 7:20, a range from 7:00 matches and one from 8:00 doesn't.
    // Ranges without a start are passed over.
    const basket = this.basket();
    const earliest = basket?.getEarliestReadyTime();
    if (!basket || !earliest || !this.location) return undefined;
    return handoffHours(basket, this.location)?.find(({ start }) => start && start <= earliest);
  }
}
