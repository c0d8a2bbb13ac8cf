/*
 * Runs the notices against the store of a headless app and plays the guest by answering whichever
 * alert is open. The cases follow a notice as it gathers texts, waits behind questions and returns
 * after another alert has displaced it. Each test gets a new app, since unread texts and the open
 * alert would otherwise carry over.
 */
import { TestBed } from '@angular/core/testing';
import { answerAlert, openAlert } from '../../../testing/alerts';
import { HeadlessApp } from '../../../testing/headless-app';
import { ask } from '../app/ask';
import { RootStore } from '../root-state';
import { HeadsUp } from './heads-up';

describe('A notice of changes that nobody asked for', () => {
  let app: HeadlessApp;
  let notice: HeadsUp;
  let store: RootStore;

  beforeEach(() => {
    app = new HeadlessApp();
    store = TestBed.inject(RootStore);
    notice = TestBed.inject(HeadsUp);
  });

  afterEach(() => app.close());

  const isOpen = () => !!store.getValue().appState.openAlert;

  it('is one alert with all that has been told since the guest closed the last one', async () => {
    notice.tell([undefined, '']);
    expect(isOpen()).toBe(false);
    notice.tell(['The tip is gone.']);
    // The notice's own alert is open, so it is replaced by one with both texts. They are kept in a
    // set, which drops the repeated one.
    notice.tell(['The tip is gone.', 'The order is a pickup.']);
    const content = await answerAlert('primary');
    expect(content).toMatchObject({
      title: 'Heads Up',
      description: ['The tip is gone.', 'The order is a pickup.'],
      button: 'Okay',
    });
    expect(isOpen()).toBe(false);
    notice.tell(['The code is gone.']);
    expect((await openAlert()).description).toEqual(['The code is gone.']);
  });

  it('waits until a question, and the one that follows it, are answered', async () => {
    const first = ask(store, { title: 'Sure?' });
    notice.tell(['The tip is gone.']);
    // The notice looks for an open alert in a timeout, which leaves this promise callback time to
    // ask the second question first.
    const second = first.then(() => ask(store, { title: 'Really?' }));
    expect(await answerAlert('primary')).toMatchObject({ title: 'Sure?' });
    await first;
    await vi.waitFor(async () => expect(await openAlert()).toMatchObject({ title: 'Really?' }));
    await answerAlert('secondary');
    expect(await second).toBe('secondary');
    expect((await openAlert()).description).toEqual(['The tip is gone.']);
  });

  it('comes back after an alert that took its place, without what that alert has said', async () => {
    notice.tell(['The tip is gone.', 'Your session has ended.']);
    // When this alert closes, its description is struck from the unread texts, which leaves one of
    // the two.
    void ask(store, { title: 'Not saved', description: ['Your session has ended.'] });
    expect(await answerAlert('primary')).toMatchObject({ title: 'Not saved' });
    expect((await openAlert()).description).toEqual(['The tip is gone.']);
  });
});
