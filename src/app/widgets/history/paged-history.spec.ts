/*
 * Feeds PagedHistory with readers made up for each case and compares its groups, as short texts,
 * with what a page should show. Covered are paging across months, loads that overlap and a load
 * that fails.
 */
import { DateTime } from '../../core/time/date-time';
import { type HistoryEntry, PagedHistory } from './paged-history';

const on = (date: string, count = 1): HistoryEntry[] =>
  Array.from({ length: count }, () => ({ date: DateTime.fromISO(date) }));
/**
 * Gives "10 March 2024" for ten records of that month, and "1 " for a single record without a
 * date, whose group has an empty name.
 */
const shown = (history: PagedHistory) => history.groups().map(({ name, items }) => `${items.length} ${name}`);

describe('PagedHistory', () => {
  // The columns are the title, the records, the groups of the first page and those after
  // loadMore(). Null in the last one means that there is no further page: ten records just fill
  // the limit of ten, so hasMore() is false and loadMore() changes nothing.
  it.each<[string, HistoryEntry[], string[], string[] | null]>([
    ['nothing', [], [], null],
    ['exactly one page', on('2024-03-01', 10), ['10 March 2024'], null],
    ['a page that ends inside a month', on('2024-03-01', 11), ['10 March 2024'], ['11 March 2024']],
    [
      'a page that ends with a month',
      [...on('2024-01-31', 10), ...on('2024-02-01', 5)],
      ['10 January 2024'],
      ['10 January 2024', '5 February 2024'],
    ],
    [
      'one month of two years, a record without a date, and a month that comes back',
      [...on('2024-03-05'), ...on('2023-03-05'), {}, ...on('2024-03-09')],
      ['1 March 2024', '1 March 2023', '1 ', '1 March 2024'],
      null,
    ],
  ])('shows %s', async (_, entries, firstPage, afterMore) => {
    const history = new PagedHistory(async () => entries);
    await history.load();
    expect([shown(history), history.hasMore()]).toEqual([firstPage, !!afterMore]);
    history.loadMore();
    expect([shown(history), history.hasMore()]).toEqual([afterMore ?? firstPage, false]);
  });

  it('shows only the newest of overlapping loads', async () => {
    // Kept outside the promise, so that the first load can be answered after the second has ended.
    let answer!: (entries: HistoryEntry[]) => void;
    const read = vi
      .fn(async () => on('2024-04-01'))
      .mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
    const history = new PagedHistory(read);
    const late = history.load();
    await history.load();
    // The first request is no longer the newest when it resolves, so its March record must be
    // dropped.
    answer(on('2024-03-01'));
    await late;
    expect(shown(history)).toEqual(['1 April 2024']);
  });

  it('tells a load that fails from an empty history', async () => {
    // Only the first read rejects; the second finds an empty history, which must also clear the
    // failure.
    const history = new PagedHistory(vi.fn(async () => []).mockRejectedValueOnce(new Error('offline')));
    const loaded = async () => {
      await history.load();
      return [history.hasFailed(), history.isLoading()];
    };
    expect([await loaded(), await loaded()]).toEqual([
      [true, false],
      [false, false],
    ]);
  });
});
