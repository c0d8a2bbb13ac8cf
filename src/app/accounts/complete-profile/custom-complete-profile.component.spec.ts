/*
 * Takes a signed-in guest through choosing, exchanging and saving a favourite restaurant, twice in
 * the same dialog. A stub stands in for the finder, so the test emits the chosen restaurant
 * itself, and buttons are found by their text. Results are read from the requests sent, the
 * favourites in the app's state and the dialog's text.
 */
import { Component, output } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideIonicAngular } from '@ionic/angular/provide';
import { HeadlessApp, allModes, pickupOnly } from '../../../testing/headless-app';
import { ZenmurLocationService } from '../../core/clients/location-client';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { provideTexts } from '../../core/texts/provide-texts';
import { CustomEmbeddedLocationFinderComponent } from '../../locations/embedded-finder/custom-embedded-location-finder.component';
import { CustomCompleteProfileComponent } from './custom-complete-profile.component';

@Component({ selector: 'app-custom-embedded-location-finder', template: '' })
class FinderStub {
  /**
   * Must keep the name of the real finder's output, to which the form's template binds.
   */
  readonly locationSelected = output<Restaurant>();
}

describe('Completing the profile', () => {
  let app: HeadlessApp;
  let dialog: ComponentFixture<CustomCompleteProfileComponent>;

  function press(name: string) {
    const buttons: HTMLButtonElement[] = [...dialog.nativeElement.querySelectorAll('button')];
    buttons.find((button) => button.textContent.trim() === name)!.click();
    dialog.detectChanges();
  }

  function pick(store: Restaurant) {
    dialog.debugElement.query(By.directive(FinderStub)).componentInstance.locationSelected.emit(store);
    dialog.detectChanges();
  }

  afterEach(() => app.close());

  it('exchanges the favourite only with the save', async () => {
    app = new HeadlessApp([provideTexts(), provideIonicAngular()]);
    TestBed.overrideComponent(CustomCompleteProfileComponent, {
      remove: { imports: [CustomEmbeddedLocationFinderComponent] },
      add: { imports: [FinderStub] },
    });
    await app.signIn();
    const locations = TestBed.inject(ZenmurLocationService);
    const former = (await locations.location(allModes))!;
    const store = (await locations.location(pickupOnly))!;
    // Made a favourite before the dialog exists, so that its later removal can be seen.
    await app.actions.addFavoriteLocation(former);
    dialog = TestBed.createComponent(CustomCompleteProfileComponent);
    dialog.detectChanges();
    expect(dialog.nativeElement.querySelector('input').value).toBe('05/14/1991');

    press('Add location');
    pick(former);
    press('Edit');
    pick(store);
    // Choosing alone must not delete anything. `[^,]*` keeps the match within one request, as
    // `join` puts commas between them.
    expect(app.backend.sent.join()).not.toMatch(/DELETE [^,]*favelocations/);
    press('Complete Profile');

    const favorites = () => app.state.favoriteLocations?.map(({ id }) => id);
    await vi.waitFor(() => expect(favorites()).toContain(store.id));
    // Needs no wait of its own: the former favourite is deleted before the new one is added.
    expect(favorites()).not.toContain(former.id);
    expect(dialog.nativeElement.textContent).toContain(store.streetaddress);

    // The second round shows that the first save cleared the remembered restaurant, so `store` is
    // now the one to be replaced.
    press('Edit');
    pick(former);
    press('Complete Profile');
    await vi.waitFor(() => expect(favorites()).toContain(former.id));
    expect(favorites()).not.toContain(store.id);
  });
});
