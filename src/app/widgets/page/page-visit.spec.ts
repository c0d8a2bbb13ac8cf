/*
 * Checks when a page's visit starts and ends, and what it lets go of then. All cases but the
 * redraw one enter the page through a helper, drive the visit by hand and compare what was
 * recorded. No Ionic runs here, so the calls of begin and end take the place of its page hooks.
 */
import { ChangeDetectorRef, Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';
import { PageVisit } from './page-visit';

@Component({ template: '@if (visit.isActive()) {A form}', providers: [PageVisit] })
class Page {
  readonly visit = inject(PageVisit);
  readonly view = inject(ChangeDetectorRef);
}

function enterPage() {
  const page = TestBed.createComponent(Page);
  const { visit } = page.componentInstance;
  visit.begin();
  return { visit, destroy: () => page.destroy() };
}

describe('A page visit', () => {
  it.each(['left', 'destroyed'])('ends what it started, once, when the page is %s', (how) => {
    const { visit, destroy } = enterPage();
    const values = new BehaviorSubject('during');
    const seen: string[] = [];
    visit.follow(values, (value) => seen.push(value));
    visit.onEnd(() => seen.push('end'));

    if (how === 'left') visit.end();
    else destroy();
    values.next('after');
    expect([visit.isActive(), seen]).toEqual([false, ['during', 'end']]);
    // After a plain leaving, destruction finds only the closed empty subscription, so the clean-up
    // isn't run a second time.
    destroy();
    expect(seen).toHaveLength(2);
  });

  it('redraws a page that Ionic has detached', () => {
    const page = TestBed.createComponent(Page);
    const { visit, view } = page.componentInstance;
    visit.begin();
    page.detectChanges();
    expect(page.nativeElement.textContent).toBe('A form');
    // Ordinary change detection skips a detached view, so the text can only go through the redraw
    // that ending the visit makes itself.
    view.detach();
    visit.end();
    expect(page.nativeElement.textContent).toBe('');
  });

  it('goes on when it is begun a second time', () => {
    const { visit } = enterPage();
    const first = visit.current();
    expect(visit.begin()).toBe(false);
    expect(first.hasEnded()).toBe(false);
    visit.end();
    expect(first.hasEnded()).toBe(true);
  });

  it('has ended for a late answer even though the guest has come back', () => {
    const { visit } = enterPage();
    const first = visit.current();
    visit.end();
    expect(visit.begin()).toBe(true);
    // The first handle keeps the first visit's closed subscription, while begin has put a new,
    // open one in its place.
    expect([first.hasEnded(), visit.current().hasEnded()]).toEqual([true, false]);
  });

  it('leaves nothing running that is started after the guest has left', () => {
    const { visit } = enterPage();
    const [react, cleanUp] = [vi.fn(), vi.fn()];
    visit.end();
    // A BehaviorSubject replays its value on subscribing, so even a brief subscription would call
    // react.
    visit.follow(new BehaviorSubject('late'), react);
    visit.onEnd(cleanUp);
    expect(react).not.toHaveBeenCalled();
    expect(cleanUp).toHaveBeenCalledOnce();
  });

  it.each([
    { leaving: ['earlier', 'later'], released: ['later'] },
    { leaving: ['later', 'earlier'], released: ['later', 'earlier'] },
  ] as const)('never releases what a later visit holds (leaving: $leaving)', ({ leaving, released }) => {
    const shared = {};
    const visits = { earlier: enterPage().visit, later: enterPage().visit };
    const releases: string[] = [];
    // Claims are made in the order earlier, later, so the later visit holds the last one. If the
    // earlier leaves first, that claim is still open and its release is skipped. If the later
    // leaves first, its claim is closed by the time the earlier goes, so both release.
    for (const [name, visit] of Object.entries(visits)) visit.claim(shared, () => releases.push(name));
    for (const name of leaving) visits[name].end();
    expect(releases).toEqual(released);
  });
});
