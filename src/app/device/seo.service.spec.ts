/*
 * Runs SeoService against the real document and replaces only the event actions. Every test starts
 * on a page that is already described, "Menu" with three tags, so that it shows what a new page
 * replaces and what it leaves.
 */
import { TestBed } from '@angular/core/testing';
import type { ActivatedRoute } from '@angular/router';
import { EventStateActions } from '../state/events/event-state-actions';
import { SeoService } from './seo.service';

describe('SeoService', () => {
  const pageViewed = vi.fn();
  let seo: SeoService;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [{ provide: EventStateActions, useValue: { pageViewed } }],
    });
    seo = TestBed.inject(SeoService);
    seo.setCustomMetaData({ title: 'Menu', description: 'Food', keywords: 'rice', robots: '' }, false);
    // The mock outlives each test, so the views reported by the one before are forgotten here.
    pageViewed.mockReset();
  });

  const route = (data?: object) => ({ snapshot: { data } }) as ActivatedRoute;
  const tags = () =>
    [...document.head.querySelectorAll<HTMLMetaElement>('meta[name]')]
      .filter(({ name }) => ['description', 'keywords', 'robots'].includes(name))
      .map(({ name, content }) => [name, content]);

  it('describes a page by its own values and reports the view', () => {
    seo.setCustomMetaData({ title: 'Bowls', description: '', keywords: 'a, b', robots: 'noindex' });
    expect(document.title).toBe('Bowls');
    expect(tags()).toEqual([
      ['description', ''],
      ['keywords', 'a, b'],
      ['robots', 'noindex'],
    ]);
    expect(pageViewed).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ url: '/', title: 'Bowls' }));
  });

  // An empty `robots` still makes a tag, while missing `metatags` make none. Missing titles clear
  // the title, and the three tags of "Menu" are gone in each row.
  it.each([
    [{ title: 'Log In', metatags: { robots: '' } }, 'Log In', [['robots', '']]],
    [{ title: 'Log In' }, 'Log In', []],
    [{}, '', []],
  ])('replaces what the last page said by the route data %o', (data, title, expected) => {
    seo.addSeoData(route(data), false);
    expect([document.title, tags()]).toEqual([title, expected]);
    expect(pageViewed).not.toHaveBeenCalled();
  });

  it('leaves the page as it is for a route without data', () => {
    seo.addSeoData(route());
    expect([document.title, tags().length]).toEqual(['Menu', 3]);
    expect(pageViewed).not.toHaveBeenCalled();
  });

  it('marks the document as loaded once, and keeps its sharing address', () => {
    seo.addSeoData(route({}));
    // The setup has already described a page, so this is at least the second call that could have
    // added the mark.
    expect(document.querySelectorAll('#page-loaded')).toHaveLength(1);

    for (const path of ['/order', '/order/my-bag']) {
      // This changes the address without the router, as the sharing tag follows the document's
      // location. The second round shows that the tag is updated, not added again.
      history.pushState(null, '', path);
      seo.updateOpenGraphData();
      const shared = [...document.querySelectorAll<HTMLMetaElement>('meta[property="og:url"]')];
      expect(shared.map(({ content }) => content)).toEqual([location.origin + path]);
    }
    // Puts the address back for whatever runs next in this document.
    history.pushState(null, '', '/');
  });
});
