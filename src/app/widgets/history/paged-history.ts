import { computed, signal } from '@angular/core';
import type { DateTime } from '../../core/time/date-time';
import { groupByMonth, takeFirstRecords } from './month-groups';

/** One line of a history. */
export interface HistoryEntry {
  description?: string;
  date?: DateTime;
  value?: string;
  sign?: 'positive' | 'negative';
}

const recordsPerPage = 10;

/** A history that is read at once and shown month by month, ten records at a time. */
export class PagedHistory {
  /** Null until the newest load has ended. */
  private readonly entries = signal<HistoryEntry[] | null>(null);
  private readonly limit = signal(recordsPerPage);
  private readonly allGroups = computed(() => groupByMonth(this.entries() ?? []));
  private newestLoad?: Promise<unknown>;

  private readonly isMissing = signal(false);

  /** The newest load has failed, so an empty history doesn't mean that there are no records. */
  readonly hasFailed = this.isMissing.asReadonly();
  readonly isLoading = computed(() => !this.entries());
  readonly groups = computed(() => takeFirstRecords(this.allGroups(), this.limit()));
  readonly hasMore = computed(() => this.limit() < (this.entries()?.length ?? 0));

  constructor(private readonly read: () => Promise<HistoryEntry[]>) {}

  /** Replaces the records. Of overlapping loads only the newest counts. */
  readonly load = async (): Promise<void> => {
    const request = (this.newestLoad = this.read());
    this.entries.set(null);
    const entries = await request.catch(() => null);
    if (request !== this.newestLoad) return;
    this.isMissing.set(!entries);
    this.entries.set(entries ?? []);
  };

  loadMore(): void {
    this.limit.update((limit) => limit + recordsPerPage);
  }

  returnToFirstPage(): void {
    this.limit.set(recordsPerPage);
  }
}
