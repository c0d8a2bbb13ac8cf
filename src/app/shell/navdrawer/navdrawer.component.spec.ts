/*
 * Tests the drawer inside a small page whose button gives the focus a place to come from and
 * return to. NavigationService opens the drawer, and the effects are read from the document, the
 * router and the store. Focus moves only after rendering, so the tests wait until the page is
 * stable before they look at it.
 */
import { Component } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { PreloadAllModules, provideRouter, Router, RouterPreloader, withPreloading } from '@angular/router';
import { lastValueFrom } from 'rxjs';
import { HeadlessApp } from '../../../testing/headless-app';
import { Basket } from '../../core/models/basket/basket';
import { provideTexts } from '../../core/texts/provide-texts';
import { RootStore } from '../../state/root-state';
import { NavdrawerComponent } from './navdrawer.component';
import { NavigationService } from './navigation.service';

@Component({ template: '<button id="opener">Menu</button><app-navdrawer />', imports: [NavdrawerComponent] })
class PageComponent {}

describe('NavdrawerComponent', () => {
  let app: HeadlessApp;
  let page: ComponentFixture<PageComponent>;

  beforeEach(async () => {
    // The lazy route gives the preloader something to fetch, and the catch-all lets the other
    // addresses used here resolve.
    const routes = [
      { path: 'later', loadChildren: async () => [] },
      { path: '**', component: PageComponent },
    ];
    app = new HeadlessApp([provideTexts(), provideRouter(routes, withPreloading(PreloadAllModules))]);
    page = TestBed.createComponent(PageComponent);
    await page.whenStable();
    // The drawer remembers whichever element has the focus when it opens, so the button needs it
    // beforehand.
    document.querySelector<HTMLElement>('#opener')!.focus();
  });

  afterEach(() => app.close());

  async function open() {
    TestBed.inject(NavigationService).toggleNavdrawer(true);
    await page.whenStable();
  }
  // Sent from the focused element and bubbling, so that a listener further up receives it. A
  // synthetic Tab moves no focus by itself, so any move comes from the drawer's own handling.
  const press = (key: string, shiftKey = false) =>
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, shiftKey, bubbles: true }));
  const focused = () => document.activeElement?.getAttribute('aria-label') ?? document.activeElement?.id;

  it('takes the focus, keeps it and gives it back', async () => {
    await open();
    expect(focused()).toBe('Close dialog');
    // Shift+Tab on the first element wraps round to the last, and Tab from there returns to the
    // first.
    press('Tab', true);
    expect(focused()).toBe('Link to Youtube will open new tab');
    press('Tab');
    expect(focused()).toBe('Close dialog');
    press('Escape');
    await page.whenStable();
    expect(focused()).toBe('opener');
    expect(document.querySelector('.drawer')).toBeNull();
  });

  it('closes with every navigation, also to the page that shows already', async () => {
    // The second round asks for the address that already shows. The router then emits
    // NavigationSkipped instead of NavigationStart, and the drawer must close on that too.
    for (const address of ['/rewards', '/rewards']) {
      await open();
      await TestBed.inject(Router).navigateByUrl(address);
      await page.whenStable();
      expect(document.querySelector('.drawer')).toBeNull();
    }
  });

  it('stays open while sections load ahead', async () => {
    await open();
    // Loading ahead emits router events that belong to no navigation. The default value keeps
    // lastValueFrom from rejecting if the preloader completes without emitting.
    await lastValueFrom(TestBed.inject(RouterPreloader).preload(), { defaultValue: null });
    await page.whenStable();
    expect(document.querySelector('.drawer')).not.toBeNull();
  });

  describe('Log Out', () => {
    // Signs in, fills the bag, sets the last page and clicks the button, then answers the question
    // by calling the callback held in the state. With `answer` false the guest has declined.
    async function logOut(answer: boolean, redirect: string | null) {
      await app.signIn();
      const store = TestBed.inject(RootStore);
      store.dispatch('SET_BASKET', new Basket({ id: 1 }));
      store.dispatch('SET_REDIRECT', redirect);
      await open();
      const button = [...document.querySelectorAll('button')].find(
        (one) => one.textContent?.trim() === 'Log Out',
      );
      button!.click();
      store.dispatch('CLOSE_ALERT_MODAL');
      app.state.alertContent!.callback!(answer);
    }

    it('leads to the next order, whatever page the guest comes from', async () => {
      await logOut(true, '/rewards');
      // The click doesn't return the sign-out's promise, so the test polls until the bag is gone
      // and then until the address has changed.
      await vi.waitFor(() => expect(app.state.basket).toBeNull());
      expect(app.state.authentication).toBeNull();
      await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe('/order'));
    });

    it('happens without a connection too', async () => {
      // The rejection plays the part of a backend out of reach; the bag must be emptied all the
      // same.
      vi.spyOn(app.actions, 'userLoggedOut').mockRejectedValue('offline');
      await logOut(true, null);
      await vi.waitFor(() => expect(app.state.basket).toBeNull());
    });

    it('is a question first', async () => {
      await logOut(false, null);
      // There is no event to wait for when nothing should happen, so 20 ms give an unwanted
      // sign-out time to show itself.
      await new Promise((done) => setTimeout(done, 20));
      expect(app.state.authentication).toBeTruthy();
    });
  });
});
