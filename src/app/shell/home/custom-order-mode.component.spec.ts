/*
 * Draws the guests' home with a real store and an empty router, then checks what leaving the page
 * stores and where its button leads. With no routes there is no guestHome in the route's data
 * either.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { HeadlessApp } from '../../../testing/headless-app';
import { MobileAppSettings } from '../../core/models/mobile-app-settings';
import { environment } from '../../core/settings/environment';
import { provideTexts } from '../../core/texts/provide-texts';
import { CustomOrderModeComponent } from './custom-order-mode.component';

describe('the home of guests', () => {
  let app: HeadlessApp;
  beforeEach(() => (app = new HeadlessApp([provideTexts(), provideRouter([])])));
  afterEach(() => app.close());

  async function draw() {
    const fixture = TestBed.createComponent(CustomOrderModeComponent);
    await fixture.whenStable();
    return fixture;
  }

  it('counts whoever leaves as introduced, with their preferences as they were', async () => {
    // A preference set beforehand shows whether leaving merges into the settings or replaces them.
    app.actions.setMobileAppSettings(new MobileAppSettings({ enableLocationServices: true }));
    app.actions.setRedirect('/order/checkout');
    const { componentInstance: page } = await draw();
    // Ionic calls this hook when it moves away from a page; no navigation happens here, so the
    // test calls it.
    page.ionViewDidLeave();
    expect(app.state.mobileAppSettings).toMatchObject({
      onboardingComplete: true,
      enableLocationServices: true,
    });
    expect(app.state.redirect).toBeNull();
  });

  it('only leads into an order where there is no delivery', async () => {
    // Set before the page is created, so that its first drawing takes it into account.
    environment.disableDelivery = true;
    const { nativeElement } = await draw();
    // The router knows no "/order", so a real navigation would be rejected.
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
    nativeElement.querySelector('button').click();
    expect(navigate).toHaveBeenCalledWith('/order');
    expect(nativeElement.querySelector('app-guest-home')).toBeNull();
  });
});
