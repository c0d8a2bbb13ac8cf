/*
 * Checks how failures become an alert, how an ended session signs the guest out, and when a notice
 * is due. The first group drives the actions of a headless app and reads the resulting state or
 * the requests its backend received. The second calls `isShownAt` directly with one fixed moment,
 * so its results don't depend on the clock.
 */
import { HeadlessApp } from '../../../../testing/headless-app';
import { DateTime } from '../../../core/time/date-time';
import { isShownAt } from './welcome-time';

describe('Recorded failures and the global alert', () => {
  let app: HeadlessApp;

  beforeEach(() => {
    app = new HeadlessApp();
  });

  afterEach(() => app.close());

  it('gathers failures and shows those that say something', async () => {
    const { actions } = app;
    // Nothing is recorded yet, so this must not open an alert.
    await actions.openModalWithErrors('Heads Up');
    expect(app.state.openAlert).toBeUndefined();

    actions.errors({ error: { num: 7, message: 'Sold out.' } });
    // The progress event carries no text: four failures are recorded, but only three lines are
    // expected below.
    actions.appendErrors(['Closed.', { error: new ProgressEvent('error') }]);
    actions.appendError({ message: 'Too late.' });
    await actions.openModalWithErrors('Heads Up', 'These changed:', 'Got It');
    expect(app.state.alertContent).toMatchObject({
      title: 'Heads Up',
      subTitle: 'These changed:',
      description: ['Sold out.', 'Closed.', 'Too late.'],
      button: 'Got It',
    });
    actions.clearErrors();
    expect(app.state.errors).toBeNull();
  });

  it('end a session that the backend no longer accepts, once', async () => {
    await app.signIn();
    const ended = { error: { num: 101, message: 'Your session has ended.' } };
    // The first call starts the sign-out; the next two come while it runs and must not start
    // another.
    for (let i = 0; i < 3; i++) app.actions.errors(ended);
    expect(app.state.errors).toBe(ended);
    // `errors` returns nothing to wait for, as the sign-out runs on its own, so the state is
    // polled.
    await vi.waitFor(() => expect(app.state.authentication).toBeNull());
    // By now nobody is signed in, which stops this one: the flag that covered the calls above may
    // already be reset.
    app.actions.errors(ended);
    app.actions.errors(null);
    expect(app.backend.sent.filter((call) => call.startsWith('DELETE /users'))).toHaveLength(1);
  });

  it('opens with what it is given, and leaves the rest to whoever shows it', () => {
    app.actions.openAlertModalWith('', 'One line');
    expect(app.state.alertContent).toMatchObject({ title: 'Alert', description: ['One line'], button: 'OK' });
    expect(app.state.alertContent!.kitAlert).toBeUndefined();
    // An empty button text is kept, as the default 'OK' stands in only for an omitted one.
    app.actions.openAlertModalWith('Title', ['A', 'B'], '');
    expect(app.state.alertContent).toMatchObject({ description: ['A', 'B'], button: '' });
  });
});

describe('A notice', () => {
  // This day is a Friday, which the weekday cases rely on, and 18:30 lies between the hours they
  // name.
  const friday = DateTime.fromISO('2026-01-09T18:30');

  // A start at or after the end means a run past midnight. From 7 PM to 2 AM, 18:30 is after the
  // end and before the start, so the notice is hidden. From 8 PM to 7 PM, 18:30 still belongs to
  // the run that began on Thursday, so Thursday's notice shows on Friday.
  it.each([
    { when: 'always', notice: {}, shown: true },
    { when: 'before its first day', notice: { startsAt: '2026-01-10 00:00:00' }, shown: false },
    { when: 'after its last day', notice: { endsAt: '2026-01-08 23:59:59' }, shown: false },
    { when: 'between both', notice: { startsAt: '2026-01-01', endsAt: '2026-01-31' }, shown: true },
    { when: 'within its hours', notice: { startTime: '6:00 PM', endTime: '7:00 PM' }, shown: true },
    { when: 'after its hours', notice: { startTime: '6:00 AM', endTime: '6:00 PM' }, shown: false },
    { when: 'on its weekday', notice: { daysOfWeek: 'Monday,Friday' }, shown: true },
    { when: 'on another weekday', notice: { daysOfWeek: 'Thursday' }, shown: false },
    { when: 'in an evening', notice: { startTime: '6:00 PM', endTime: '2:00 AM' }, shown: true },
    { when: 'between two evenings', notice: { startTime: '7:00 PM', endTime: '2:00 AM' }, shown: false },
    {
      when: 'on the night after its weekday',
      notice: { startTime: '8:00 PM', endTime: '7:00 PM', daysOfWeek: 'Thursday' },
      shown: true,
    },
  ])('$when is shown: $shown', ({ notice, shown }) => {
    expect(isShownAt(notice, friday)).toBe(shown);
  });
});
