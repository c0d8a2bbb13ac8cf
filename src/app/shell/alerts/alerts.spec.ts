/*
 * Drives alerts from the question to the answer through the store, the presenter and Ionic's
 * dialogs, and reads what appears in the document. A typical test asks, waits for the title, ends
 * the alert in some way and then checks the promise that ask returned. The dialogs lie outside any
 * fixture, so the tests look them up in the document and clear them away themselves.
 */
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular/modal-controller';
import { provideDialogs } from '../../../testing/dialogs';
import { HeadlessApp } from '../../../testing/headless-app';
import { provideTexts } from '../../core/texts/provide-texts';
import { ask } from '../../state/app/ask';
import { RootStore } from '../../state/root-state';
import { AlertPresenter } from './alert-presenter';

describe('The alert', () => {
  let app: HeadlessApp;

  beforeEach(() => {
    app = new HeadlessApp([provideTexts(), provideDialogs()]);
    // getAlertState calls takeUntilDestroyed without an argument, which throws outside an
    // injection context.
    TestBed.runInInjectionContext(() => TestBed.inject(AlertPresenter).getAlertState());
  });

  afterEach(async () => {
    // Many tests have closed their alert by now, and Ionic rejects a dismissal when nothing is
    // open. Swallowing that keeps a passed test from failing here.
    await TestBed.inject(ModalController)
      .dismiss()
      .catch(() => {});
    app.close();
  });

  const question = { title: 'Sure?', button: 'Yes', closeButton: 'No', hasCloseButton: true };
  const asked = (more = {}) => ask(TestBed.inject(RootStore), { ...question, ...more });
  const alert = () => document.querySelector('app-alert-modal');
  const title = () => alert()?.querySelector('h2')?.textContent?.trim();
  // The dialog opens asynchronously, so the title is polled until it matches.
  const shown = (text = 'Sure?') => vi.waitFor(() => expect(title()).toBe(text));
  const press = (name: string) => {
    // An aria-label goes before the text, which is how a button without words, such as the cross,
    // is found as "Close". A name that matches no button throws here.
    const buttons = [...alert()!.querySelectorAll('button')];
    buttons.find((button) => (button.getAttribute('aria-label') ?? button.textContent) === name)!.click();
  };

  it.each([
    { by: 'the first button', end: () => press('Yes'), answer: 'primary', confirmed: true },
    { by: 'the second button', end: () => press('No'), answer: 'secondary', confirmed: false },
    { by: 'the cross', end: () => press('Close'), answer: 'closed', confirmed: false },
    {
      by: 'a tap beside it',
      // The role "backdrop" is what Ionic reports for a tap outside the dialog.
      end: () => void TestBed.inject(ModalController).dismiss(undefined, 'backdrop'),
      answer: 'closed',
      confirmed: false,
    },
    {
      by: 'an outcome of its view',
      // Data without a role is no press of a button, so it counts as closed.
      end: () => void TestBed.inject(ModalController).dismiss('done'),
      answer: 'closed',
      confirmed: false,
    },
    {
      by: 'a step back',
      end: () => window.dispatchEvent(new Event('popstate')),
      answer: 'closed',
      confirmed: false,
    },
  ])('is answered by $by', async ({ end, answer, confirmed }) => {
    // The promise is kept rather than awaited, since it settles when the alert ends.
    const answered = asked();
    await shown();
    void end();
    expect(await answered).toBe(answer);
    expect(app.state.openAlert).toBe(false);
    expect(app.state.confirmAlert).toBe(confirmed);
  });

  it('may be followed by another at once', async () => {
    const first = asked();
    await shown();
    press('Yes');
    await first;
    // Asked straight after the first answer, without waiting for the old dialog to leave the
    // document.
    const second = asked({ title: 'Really?' });
    await shown('Really?');
    expect(app.state.openAlert).toBe(true);
    press('No');
    expect(await second).toBe('secondary');
  });

  it('takes a double press for one answer, also when it leads to another question', async () => {
    const first = asked();
    await shown();
    // A spy, because the second question has to stay unanswered: awaiting it would hang the test.
    const second = vi.fn();
    press('Yes');
    void asked({ title: 'Really?' }).then(second);
    // Nothing was awaited since the first press, so this one lands on the old alert's button. Were
    // it taken for an answer to the new question, the spy would have been called.
    press('Yes');
    expect(await first).toBe('primary');
    await shown('Really?');
    expect(second).not.toHaveBeenCalled();
  });

  it('gives its place to a later one', async () => {
    const first = asked();
    await shown();
    void asked({ title: 'Really?' });
    // Nobody pressed anything: the later question itself settles the earlier one.
    expect(await first).toBe('closed');
    await shown('Really?');
    expect(document.querySelectorAll('app-alert-modal')).toHaveLength(1);
  });

  it('shows a once-only notice once, and later alerts after it', async () => {
    const notice = { title: 'News', name: 'news', once: true };
    const first = asked(notice);
    await shown('News');
    press('Yes');
    await first;
    // The name is among the shown modals now, so the presenter closes the alert in the store
    // without a dialog, and the answer comes without a press.
    expect(await asked(notice)).toBe('closed');
    // This one has no name, so the list of shown modals can't hold it back.
    void asked();
    await shown();
  });

  it('stays until the favourite has a name', async () => {
    const answered = asked({ hasFormField: true });
    await shown();
    const field = alert()!.querySelector('input')!;
    const enter = (name: string) => {
      field.value = name;
      // Setting the value from code fires no event, and Angular's forms read a text field on
      // "input".
      field.dispatchEvent(new Event('input'));
      press('Yes');
    };
    const says = (text: string) => vi.waitFor(() => expect(alert()!.textContent).toContain(text));
    press('Yes');
    await says('Order name is required.');
    // This name has 25 characters, one more than the limit.
    enter('A name of twenty-five let');
    await says('Name must be no more than 24 characters long.');
    enter('Friday');
    expect(await answered).toBe('primary');
    expect(app.state.favoriteName).toBe('Friday');
  });

  it('runs nothing that a text brings', async () => {
    const hostile = '<img src="x" onerror="alert(1)"><script>alert(1)</script>';
    void asked({ title: hostile, button: hostile, description: [hostile] });
    // The title equals the whole string, tags included, so it was drawn as text and not parsed.
    await shown(hostile);
    expect(alert()!.querySelectorAll('script, [onerror]')).toHaveLength(0);
  });
});
