import { Component, output } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideIonicAngular } from '@ionic/angular/provide';
import { HeadlessApp, allModes } from '../../../testing/headless-app';
import { ZenmurLocationService } from '../../core/clients/location-client';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { provideTexts } from '../../core/texts/provide-texts';
import { CustomEmbeddedLocationFinderComponent } from '../../locations/embedded-finder/custom-embedded-location-finder.component';
import { CustomCompleteProfileComponent } from './custom-complete-profile.component';

@Component({ selector: 'app-custom-embedded-location-finder', template: '' })
class FinderStub {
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

  it('keeps a restaurant that is chosen again before its removal is answered', async () => {
    app = new HeadlessApp([provideTexts(), provideIonicAngular()]);
    TestBed.overrideComponent(CustomCompleteProfileComponent, {
      remove: { imports: [CustomEmbeddedLocationFinderComponent] },
      add: { imports: [FinderStub] },
    });
    await app.signIn();
    const store = (await TestBed.inject(ZenmurLocationService).location(allModes))!;
    dialog = TestBed.createComponent(CustomCompleteProfileComponent);
    dialog.detectChanges();
    expect(dialog.nativeElement.querySelector('input').value).toBe('05/14/1991');

    const release = app.backend.hold(/DELETE .*favelocations/);
    press('Add location');
    pick(store);
    press('Edit');
    pick(store);
    press('Complete Profile');
    await vi.waitFor(() => expect(app.state.punchhUser?.favourite_location_ids).toBe(store.extref));
    expect(app.backend.sent.join()).not.toMatch(/POST [^,]*favelocations/);
    release();

    await vi.waitFor(() => expect(app.state.favoriteLocations?.map(({ id }) => id)).toContain(store.id));
    expect(dialog.nativeElement.textContent).toContain(store.streetaddress);
  });
});
