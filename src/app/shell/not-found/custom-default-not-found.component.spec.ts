/*
 * Mounts the not-found routes under a catch-all, so that any address reaches the page, then checks
 * its title, its robots tag and where its button leads.
 */
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { HeadlessApp } from '../../../testing/headless-app';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { provideTexts } from '../../core/texts/provide-texts';
import { RootStore } from '../../state/root-state';
import { CustomDefaultNotFoundComponent } from './custom-default-not-found.component';
import { CustomNotFoundModule } from './custom-not-found.routes';

describe('CustomDefaultNotFoundComponent', () => {
  let app: HeadlessApp;

  beforeEach(() => {
    app = new HeadlessApp([provideTexts(), provideRouter([{ path: '**', children: CustomNotFoundModule }])]);
  });

  afterEach(() => app.close());

  it('keeps search engines away and names itself', async () => {
    const harness = await RouterTestingHarness.create();
    const page = await harness.navigateByUrl('/nowhere', CustomDefaultNotFoundComponent);
    // Ionic's own outlet calls this hook on entering a page. The harness uses Angular's plain
    // outlet, so the test has to call it.
    page.ionViewWillEnter();
    expect(document.title).toBe('Page Not Found | Vellani');
    expect(document.querySelector<HTMLMetaElement>('meta[name=robots]')?.content).toBe('noindex, nofollow');
  });

  it.each([
    ['the restaurants', null, '/order'],
    ['the menu of the chosen one', new Restaurant({ slug: 'abc' }), '/menu'],
  ])('leads on to %s', async (_, restaurant, target) => {
    // The choice is in the store before the click, which is when the page reads it: null leads to
    // '/order', a restaurant to '/menu'.
    TestBed.inject(RootStore).dispatch('SET_LOCATION', restaurant);
    const harness = await RouterTestingHarness.create('/nowhere');
    harness.routeNativeElement!.querySelector<HTMLElement>('app-button button')!.click();
    // The click handler doesn't wait for its navigation, so the address is polled until it
    // changes.
    await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe(target));
  });
});
