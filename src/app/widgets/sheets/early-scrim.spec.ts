/*
 * Opens a small dialog through Sheets and watches the scrim in the page: it has to be there before
 * the dialog is built, and to go whether the dialog comes in or fails.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular/modal-controller';
import { provideDialogs } from '../../../testing/dialogs';
import { Sheets } from './sheets';

@Component({ template: `<section role="dialog" aria-label="Note">Hi</section>` })
class NoteComponent {}

describe('The early scrim', () => {
  // The scrim is appended to this element; without one in the document, none would be shown.
  const app = document.createElement('ion-app');
  const findScrim = () => app.querySelector('.early-scrim');
  // Polls, because the scrim stays in the page for 500 ms while it fades.
  const expectToGo = () => vi.waitFor(() => expect(findScrim()).toBeNull());

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideDialogs()] });
    document.body.prepend(app);
  });

  afterEach(() => app.remove());

  it('dims the page before the dialog is built, and goes when the dialog comes in', async () => {
    const dialogs = TestBed.inject(ModalController);
    const create = vi.spyOn(dialogs, 'create');
    const end = TestBed.inject(Sheets).open(NoteComponent);
    expect(findScrim()).not.toBeNull();
    expect(create).not.toHaveBeenCalled();

    const dialog = await vi.waitUntil(() => dialogs.getTop());
    // The dialog is still open here, so it is this event, and not the closing, that takes the
    // scrim away.
    dialog.dispatchEvent(new Event('ionModalWillPresent'));
    await expectToGo();
    await dialog.dismiss();
    await end;
  });

  it('goes when no dialog can be built', async () => {
    vi.spyOn(TestBed.inject(ModalController), 'create').mockRejectedValue('no view');
    await expect(TestBed.inject(Sheets).open(NoteComponent)).rejects.toBe('no view');
    await expectToGo();
  });
});
