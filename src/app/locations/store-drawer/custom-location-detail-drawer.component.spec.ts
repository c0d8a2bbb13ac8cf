/*
 * Runs the drawer as a guest meets it: a small host puts a restaurant's card beside the drawer,
 * and a press on the card's name has to end in an open panel. The host reads the chosen restaurant
 * back from the app state, so card and drawer meet only there. Both tests begin with `open` and
 * then take a different way out, the Escape key or a navigation.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { provideTexts } from '../../core/texts/provide-texts';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { HeadlessApp } from '../../../testing/headless-app';
import { CustomLocationCardComponent } from '../store-card/custom-location-card.component';
import { CustomLocationDetailDrawerComponent } from './custom-location-detail-drawer.component';

@Component({
  selector: 'app-finder',
  template: `
    <app-custom-location-card [location]="store" />
    @if (store) {
      <app-custom-location-detail-drawer [location]="chosen()" />
    }
  `,
  imports: [CustomLocationCardComponent, CustomLocationDetailDrawerComponent],
})
class Finder {
  /**
   * 123 lies beyond the drawer's limit of 100, so the text must say 'Beyond 100 miles' and not
   * '123 miles'.
   */
  readonly store = new Restaurant({ name: 'Vellani Lakeview', telephone: '7735550142', distance: 123 });
  readonly chosen = toSignal(inject(AppStateSelectors).activeDrawerLocation);
}

describe('The drawer of a restaurant', () => {
  // The drawer moves itself into the document's `ion-app`, so `panel` searches here and not in the
  // page.
  const frame = document.createElement('ion-app');
  let app: HeadlessApp;

  beforeEach(() => {
    document.body.append(frame);
    app = new HeadlessApp([provideTexts(), provideRouter([]), provideIonicAngular()]);
  });

  afterEach(() => {
    frame.remove();
    app.close();
  });

  async function open() {
    const page = TestBed.createComponent(Finder);
    await page.whenStable();
    const name: HTMLButtonElement = page.nativeElement.querySelector('h2 button');
    // A scripted `click()` doesn't move the focus, so the button takes it first; otherwise the
    // drawer would have nothing to give back.
    name.focus();
    name.click();
    await page.whenStable();
    return { page, name };
  }
  const panel = () => frame.querySelector('#location-details-slideout');

  it('lies over the whole app, takes the focus and gives it back', async () => {
    const { page, name } = await open();
    // The `s` flag lets the dots run across line breaks in the template's text.
    expect(panel()?.textContent).toMatch(/Vellani Lakeview.*Beyond 100 miles.*\(773\) 555-0142/s);
    expect(document.activeElement).toBe(panel()?.querySelector('button'));

    panel()!.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
    await page.whenStable();
    expect(panel()).toBeNull();
    expect(document.activeElement).toBe(name);
    expect(app.state.activeDrawerLocation).toBeNull();
  });

  it('ends with its page, and with every step to another one', async () => {
    const { page } = await open();
    // The route table is empty, but the start of a navigation is all that the drawer waits for.
    await TestBed.inject(Router).navigateByUrl('/');
    await page.whenStable();
    expect(panel()).toBeNull();
    page.destroy();
    // The drawer's element lies in the frame, outside the page's own, so this proves that it goes
    // too.
    expect(frame.childElementCount).toBe(0);
  });
});
