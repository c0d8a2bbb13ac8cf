/*
 * Runs `Sheets` against real Ionic dialogs in the document and follows each from `open` to the
 * promise that tells how it ended. `open` settles only when its dialog begins to close, so the
 * tests keep the promise, wait for the view to appear, close the dialog and only then await the
 * result.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular/modal-controller';
import { provideDialogs } from '../../../testing/dialogs';
import { Sheets } from './sheets';

/**
 * The least view that `Sheets` can work with: one element with the role "dialog" and a name, which
 * is what receives the focus.
 */
@Component({ selector: 'app-note', template: `<section role="dialog" aria-label="Note">Hi</section>` })
class NoteComponent {}

describe('Sheets', () => {
  beforeEach(() => TestBed.configureTestingModule({ providers: [provideDialogs()] }));

  // Counts the views in the whole document and retries until the number fits, since dialogs come
  // and go asynchronously.
  const shown = (count: number) =>
    vi.waitFor(() => expect(document.querySelectorAll('app-note')).toHaveLength(count));

  it('gives how the dialog was closed, and takes the focus into it', async () => {
    const end = TestBed.inject(Sheets).open(NoteComponent);
    await shown(1);
    await expect.poll(() => document.activeElement?.getAttribute('aria-label')).toBe('Note');
    await TestBed.inject(ModalController).dismiss('done');
    expect(await end).toEqual({ data: 'done', role: undefined });
  });

  it('lets a dialog come in only once the one before has arrived, or failed to', async () => {
    const dialogs = TestBed.inject(ModalController);
    // Both dialogs are made before `create` is stubbed, so that the test holds the very elements
    // that `Sheets` will be given and can watch their `present`.
    const [slow, next] = await Promise.all([1, 2].map(() => dialogs.create({ component: NoteComponent })));
    // The promise's executor fills this in at once, which the compiler can't see, hence the `!`.
    let fail!: (reason: string) => void;
    const presentSlow = vi
      .spyOn(slow, 'present')
      .mockReturnValue(new Promise((_, reject) => (fail = reject)));
    const presentNext = vi.spyOn(next, 'present');
    vi.spyOn(dialogs, 'create').mockResolvedValueOnce(slow).mockResolvedValueOnce(next);

    const sheets = TestBed.inject(Sheets);
    const [first, second] = [sheets.open(NoteComponent), sheets.open(NoteComponent)];
    await vi.waitFor(() => expect(presentSlow).toHaveBeenCalled());
    // The second dialog is queued behind `entering`, which is still pending because the first
    // `present` hasn't settled.
    expect(presentNext).not.toHaveBeenCalled();

    fail('no view');
    await expect(first).rejects.toBe('no view');
    // The failure reaches the first caller, yet the queue moves on. The one note is that of
    // `next`, as the stub stood in for the other's `present`.
    await shown(1);
    await next.dismiss();
    await second;
  });

  it('closes one dialog with each step back', async () => {
    const sheets = TestBed.inject(Sheets);
    const first = sheets.open(NoteComponent);
    await shown(1);
    const second = sheets.open(NoteComponent);
    await shown(2);
    // Every open dialog listens for this event, but only the topmost closes itself. It is
    // dismissed without data or role, so the result equals {}.
    window.dispatchEvent(new Event('popstate'));
    expect(await second).toEqual({});
    // The upper dialog must be gone before the next step back, for the lower one answers only
    // while it is on top.
    await shown(1);
    window.dispatchEvent(new Event('popstate'));
    expect(await first).toEqual({});
  });
});
