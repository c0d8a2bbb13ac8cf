/*
 * Runs `BagService.setToPickup` against a headless app whose curbside basket already holds one
 * answer about the car. One case lets the switch succeed, the other has the backend refuse it.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideDialogs } from '../../testing/dialogs';
import { HeadlessApp, allModes } from '../../testing/headless-app';
import { provideTexts } from '../core/texts/provide-texts';
import { BagService } from './bag.service';

describe('The switch back to pickup', () => {
  let app: HeadlessApp;
  // Fields without a value drop out, so an empty list means that no question is answered, not that
  // the fields are gone.
  const answers = () => app.state.basket!.customfields!.flatMap(({ value }) => value || []);

  beforeEach(async () => {
    app = new HeadlessApp([provideTexts(), provideRouter([]), provideDialogs()]);
    await app.actions.createBasket(allModes);
    await app.actions.makeCurbside();
    const { id, customfields } = app.state.basket!;
    await app.actions.setCustomField(Object.assign(customfields![0], { value: 'Red' }), id);
  });

  afterEach(() => app.close());

  it('deletes the answers about the car', async () => {
    await TestBed.inject(BagService).setToPickup();
    expect(app.state.basket?.deliverymode).toBe('pickup');
    // Goes back to curbside before looking, so that an answer which had outlived the switch would
    // turn up here.
    await app.actions.makeCurbside();
    expect(answers()).toEqual([]);
  });

  it('keeps them, and says why, when the switch is refused', async () => {
    app.backend.refuse(/deliverymode/, 'Curbside only.');
    await TestBed.inject(BagService).setToPickup();
    // The alert opens in a later task than the one in which `setToPickup` settles, hence the wait.
    await vi.waitFor(() => expect(app.state.alertContent?.description).toEqual(['Curbside only.']));
    expect(answers()).toEqual(['Red']);
  });
});
