import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular/modal-controller';
import { provideDialogs } from '../../../testing/dialogs';
import { Sheets } from './sheets';

@Component({ selector: 'app-note', template: `<section role="dialog" aria-label="Note">Hi</section>` })
class NoteComponent {}

describe('Sheets', () => {
  beforeEach(() => TestBed.configureTestingModule({ providers: [provideDialogs()] }));

  const shown = (count: number) =>
    vi.waitFor(() => expect(document.querySelectorAll('app-note')).toHaveLength(count));

  it('gives how the dialog was closed, and takes the focus into it', async () => {
    const end = TestBed.inject(Sheets).open(NoteComponent);
    await shown(1);
    expect(document.activeElement?.getAttribute('aria-label')).toBe('Note');
    await TestBed.inject(ModalController).dismiss('done');
    expect(await end).toEqual({ data: 'done', role: undefined });
  });

  it('closes one dialog with each step back', async () => {
    const sheets = TestBed.inject(Sheets);
    const first = sheets.open(NoteComponent);
    await shown(1);
    const second = sheets.open(NoteComponent);
    await shown(2);
    window.dispatchEvent(new Event('popstate'));
    expect(await second).toEqual({});
    await shown(1);
    window.dispatchEvent(new Event('popstate'));
    expect(await first).toEqual({});
  });
});
