/*
 * Drives the place search through a small host component, against the backend of `HeadlessApp`.
 * The tests type and press keys on the real input, then read the rendered list, the spinner, the
 * hint and the position that `FinderService` holds. Answers come after a delay, so expectations on
 * them poll with `vi.waitFor`. Each test gets a new app and page, and both are removed afterwards.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { HeadlessApp } from '../../../testing/headless-app';
import { environment } from '../../core/settings/environment';
import { provideTexts } from '../../core/texts/provide-texts';
import { FinderService } from '../finder/finder.service';
import { CustomLocationSearchComponent } from './custom-location-search.component';
import { SearchText } from './search-text';

@Component({
  selector: 'app-finder',
  template: `<app-custom-location-search
    [regionOnly]="true"
    [searchFirst]="first()"
    (searchedFirst)="ends.push($event)"
  />`,
  imports: [CustomLocationSearchComponent],
})
class Finder {
  readonly first = signal(new SearchText());
  /**
   * Collects each outcome that the search reports for a given text, so a test can see that exactly
   * one came.
   */
  readonly ends: string[] = [];
}

describe('The search for a place', () => {
  let app: HeadlessApp;
  let page: HTMLElement;
  let finder: Finder;
  let field: HTMLInputElement;

  beforeEach(async () => {
    app = new HeadlessApp([provideTexts(), provideIonicAngular(), provideRouter([])]);
    environment.locationSearchDebounce = 10;
    const fixture = TestBed.createComponent(Finder);
    finder = fixture.componentInstance;
    page = fixture.nativeElement;
    // An element takes the focus only while it is in the document, and the cursor test depends on
    // that.
    document.body.append(page);
    await fixture.whenStable();
    field = page.querySelector('input')!;
  });

  afterEach(() => {
    page.remove();
    app.close();
  });

  const type = (text: string) => {
    // Setting the value from code fires no event, so the input event has to follow by hand.
    field.value = text;
    field.dispatchEvent(new Event('input'));
  };
  const press = (key: string) => field.dispatchEvent(new KeyboardEvent('keydown', { key }));
  const places = () => [...page.querySelectorAll('li')].map(({ textContent }) => textContent.trim());
  const highlighted = () => page.querySelector('[aria-selected="true"]')?.textContent.trim();
  const isSearching = () => !!page.querySelector('.spinner');
  const picked = () => TestBed.inject(FinderService).selectedGeolocationPositionSource.value?.address?.trim();

  it('never shows what an older text meant', async () => {
    const release = app.backend.hold(/query=Bos/);
    type('Bos');
    // The first request must be out before the text changes, or no late answer would exist to be
    // ignored.
    await vi.waitFor(() => expect(app.backend.sent.join()).toContain('query=Bos'));
    type('Chicago');
    release();
    await vi.waitFor(() => expect(places()[0]).toMatch(/^Chicago/));
    expect(places().join()).not.toContain('Boston');
  });

  it('goes on after a failure, and after typing that ends where it began', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    app.backend.disconnect();
    type('Chicago');
    await vi.waitFor(() => expect(console.error).toHaveBeenCalled());
    await vi.waitFor(() => expect(isSearching()).toBe(false));
    app.backend.recover();
    // Both rounds end at a text already searched for: first the one that failed, then the one that
    // succeeded. Neither may leave the list empty or the spinner turning.
    for (let times = 0; times < 2; times++) {
      type('Chicag');
      type('Chicago');
      await vi.waitFor(() => expect(places()).not.toEqual([]));
      expect(isSearching()).toBe(false);
    }
  });

  it('is led by keys alone', async () => {
    // Highlighting scrolls the suggestion into view, which a DOM without layout may not offer.
    Element.prototype.scrollIntoView ??= () => {};
    type('new');
    await vi.waitFor(() => expect(places().length).toBeGreaterThan(1));
    const [first, last] = [places()[0], places().at(-1)];
    // Nothing is highlighted yet, the index being -1, so Enter must not pick.
    press('Enter');
    expect(picked()).toBeUndefined();
    // The highlight wraps at both ends: with three places the index goes from -1 to 2, then 0,
    // then 2.
    for (const [key, place] of [
      ['ArrowUp', last],
      ['ArrowDown', first],
      ['ArrowUp', last],
    ] as const) {
      press(key);
      await vi.waitFor(() => expect(highlighted()).toBe(place));
    }
    press('Enter');
    await vi.waitFor(() => expect(places()).toEqual([]));
    expect(picked()).toBe(field.value);
    expect(field.value).toBe(last);
  });

  it.each([
    ['Escape', () => press('Escape')],
    ['a press elsewhere', () => document.body.click()],
  ])('closes its list at %s, and keeps the text', async (_case, close) => {
    type('Chicago');
    await vi.waitFor(() => expect(places()).not.toEqual([]));
    close();
    await vi.waitFor(() => expect(places()).toEqual([]));
    expect(field.value).toBe('Chicago');
    // An emptied list after closing must not read as a search without results.
    expect(page.querySelector('.hint')).toBeNull();
  });

  it('says on the page that nobody knows a place of that name', async () => {
    type('Xyz');
    await vi.waitFor(() =>
      expect(page.querySelector('.hint')?.textContent.trim()).toBe('No results available.'),
    );
  });

  it('picks the first place of a text that it is given, each time anew', async () => {
    for (const [text, end] of [
      ['Chicago', 'picked'],
      ['Xyz', 'nothing'],
      ['Xyz', 'nothing'],
    ]) {
      // Emptied for each round, since the same outcome twice in a row could otherwise not be told
      // from a single one.
      finder.ends.length = 0;
      // A new object makes the signal change even when the text is the same, so the second Xyz is
      // searched again.
      finder.first.set(new SearchText(text));
      await vi.waitFor(() => expect(finder.ends).toEqual([end]));
    }
    // The two texts without a result have left the earlier pick in place.
    expect(picked()).toContain('Chicago');
  });

  it('has the cursor where the text ends, also for a quick guest, and leaves a selection', async () => {
    const cursorAfter = async (act: () => void) => {
      field.blur();
      field.focus();
      // Runs before the timer that the focus started, as a quick guest would; the wait below is
      // queued later and so ends after it.
      act();
      await new Promise((done) => setTimeout(done));
      return [field.selectionStart, field.selectionEnd];
    };
    expect(await cursorAfter(() => type('New'))).toEqual([3, 3]);
    // A cursor at 1 is no selection, so it moves to the end, 3; the selection from 0 to 3 below
    // stays.
    expect(await cursorAfter(() => field.setSelectionRange(1, 1))).toEqual([3, 3]);
    expect(await cursorAfter(() => field.select())).toEqual([0, 3]);
  });
});
