/*
 * Shows the arrival widget for a curbside order and for one held until the guest fires it, then
 * presses its button while the backend answers, refuses or stays silent. The orders come from the
 * signed-in guest's recent ones, and the tests look at the widget's text, the calls sent and the
 * order in the state.
 */
import { TestBed } from '@angular/core/testing';
import { HeadlessApp, newRegular } from '../../../testing/headless-app';
import type { Order } from '../../core/models/order/order';
import { provideTexts } from '../../core/texts/provide-texts';
import { CustomCurbsideNotificationsComponent } from './custom-curbside-notifications.component';

describe('The arrival widget', () => {
  let app: HeadlessApp;

  async function show(order: Order) {
    const fixture = TestBed.createComponent(CustomCurbsideNotificationsComponent);
    fixture.componentRef.setInput('orderResponse', order);
    await fixture.whenStable();
    const view: HTMLElement = fixture.nativeElement;
    return { view, press: () => view.querySelector('button')!.click() };
  }

  // Functions, because the table rows are built before `beforeEach` has made the app, and because
  // the state's order may be replaced during a test.
  const curbside = () => app.state.recent!.find((order) => order.isCurbside())!;
  const held = () => app.state.recent!.find((order) => order.inManualFireMode())!;

  beforeEach(async () => {
    app = new HeadlessApp([provideTexts()]);
    await app.signIn(newRegular('gus'));
    await app.actions.getRecentOrders();
  });

  afterEach(() => app.close());

  it.each([
    { order: curbside, call: '/arrival', news: 'We know you’re here' },
    { order: held, call: '/manualfire', news: 'The kitchen has started' },
  ])('sends $call once for a double press, and remembers it', async ({ order, call, news }) => {
    const before = order();
    const { view, press } = await show(before);
    // Both presses come in the same turn, before the view can take the button away, so the widget
    // itself has to hold back the second call.
    press();
    press();
    await vi.waitFor(() => expect(view.textContent).toContain(news));
    expect(view.querySelector('button')).toBeNull();
    expect(app.backend.sent.filter((sent) => sent.endsWith(call))).toHaveLength(1);

    // Once the state holds a new order object, a second widget made from it must show the same
    // news. That proves that the news is kept with the order and not just in the first widget.
    await vi.waitFor(() => expect(order()).not.toBe(before));
    expect((await show(order())).view.textContent).toContain(news);
  });

  it('learns that the kitchen has started when only the answer got lost', async () => {
    // The widget gets no answer here, so the new status can reach the state only by another way
    // than the reply to the press.
    app.backend.loseAnswers(/manualfire/);
    (await show(held())).press();
    await vi.waitFor(() => expect(held().status).toBe('In Progress'));
  });

  it.each([curbside, held])('promises nothing after an answer without the order', async (order) => {
    // An answer that lacks the order must not pass for success, so the guest sees the connection
    // hint in place of the news.
    app.backend.refuse(/arrival|manualfire/, 'Not now', 0, 200);
    const { view, press } = await show(order());
    press();
    await vi.waitFor(() => expect(view.textContent).toContain('check your connection'));
  });

  it('says why the restaurant wasn’t told, and lets the guest try again', async () => {
    const { view, press } = await show(curbside());
    const expectText = (text: string) => vi.waitFor(() => expect(view.textContent).toContain(text));

    app.backend.refuse(/arrival/, 'We are closed.');
    press();
    await expectText('We are closed.');

    // The refusal is lifted first, so that the next press fails for want of an answer and shows
    // the other text.
    app.backend.recover();
    app.backend.disconnect(/arrival/);
    press();
    await expectText('check your connection');

    app.backend.recover();
    press();
    await expectText('We know you’re here');
    // A success must also clear the message of the failed tries before it.
    expect(view.querySelector('[role=alert]')).toBeNull();
  });
});
