/*
 * Follows links to other restaurants in a headless app and checks where the order ends up. Each
 * test begins with a juice and a cookie in a bag at `allModes`; the backend is then told to
 * refuse, drop or hold the transfer. `whereabouts` is compared before and after, because the
 * basket's restaurant, the chosen restaurant and the lines must move together or not at all.
 */
import { TestBed } from '@angular/core/testing';
import { answerAlert, openAlert } from '../../../testing/alerts';
import { HeadlessApp, allModes, pickupOnly } from '../../../testing/headless-app';
import { provideTexts } from '../../core/texts/provide-texts';
import { readStartNote } from '../../state/persistence/start-note';
import { LinkedOrder } from './linked-order';

const sellsNoJuice = 2203;
const closedDown = 2107;
const [juice, cookie] = ['Apple Juice Box', 'One Very Good Cookie'];

describe('A link to another restaurant than the order’s', () => {
  let app: HeadlessApp;

  beforeEach(async () => {
    app = new HeadlessApp([provideTexts()]);
    await app.actions.getLocation(allModes);
    await app.actions.addToBasket([app.line(juice), app.line(cookie)]);
  });

  afterEach(() => app.close());

  const follow = (id: number) => TestBed.inject(LinkedOrder).follow(id);
  // Read anew at each call, so a result kept from before a move can be compared with a later one.
  const whereabouts = () => [app.state.basket?.vendorid, app.state.selectedLocation?.id, app.bag];

  it('takes the order there, and tells in one notice what it has lost, but not of cutlery', async () => {
    await app.actions.addToBasket([app.line('Cutlery Set')]);
    await app.actions.setDeliveryMode('drivethru');
    expect(await follow(sellsNoJuice)).toMatchObject({ id: sellsNoJuice });
    expect(whereabouts()).toEqual([sellsNoJuice, sellsNoJuice, [`1 ${cookie}`]]);
    // The `$` ends the match at the juice, so the notice would fail if it also named the cutlery.
    // Both changes, the lost drive-thru and the lost line, must come in this single alert.
    expect((await openAlert()).description).toEqual([
      'Your order is now set for pickup.',
      expect.stringMatching(/no longer in your bag: Apple Juice Box$/),
    ]);
  });

  it('asks before a refused order gives way to a new one', async () => {
    // A refusal is an answer, so the move goes on to the question. A lost connection would end it
    // without one.
    app.backend.refuse(/transfer/, 'This restaurant is currently unavailable.');
    await app.actions.addToBasket([app.line('Cutlery Set')]);
    const before = whereabouts();
    // Not awaited yet: `follow` settles only after the question is answered, so awaiting it here
    // would hang the test.
    const declined = follow(pickupOnly);
    expect(await answerAlert('secondary')).toMatchObject({
      title: 'Start a New Order?',
      description: [expect.stringMatching(`without: ${juice}, ${cookie}$`)],
    });
    // After a no, `follow` resolves with the restaurant that kept the order instead of failing.
    expect(await declined).toMatchObject({ id: allModes });
    expect(whereabouts()).toEqual(before);

    // The order hasn't moved, so the same link leads to the same question again. This time a new,
    // empty basket takes the place of the old one.
    const accepted = follow(pickupOnly);
    await answerAlert('primary');
    expect(await accepted).toMatchObject({ id: pickupOnly });
    expect(whereabouts()).toEqual([pickupOnly, pickupOnly, []]);
    // The question has named the lines.
    expect(app.state.openAlert).toBeFalsy();
  });

  it('names the lines also of a bag that the app has just found in storage', async () => {
    app.restart();
    // Makes sure that the stored basket really comes without lines. `follow` has to fetch them
    // before the move, or it would have no names to tell.
    expect(app.state.basket?.products).toBeUndefined();
    await follow(sellsNoJuice);
    expect((await openAlert()).description).toEqual([expect.stringMatching(/in your bag: Apple Juice Box$/)]);
  });

  it('leaves the order where it is when nobody answers, or no order can be had there', async () => {
    const stays = [allModes, allModes, [`1 ${juice}`, `1 ${cookie}`]];
    // Without an answer nobody knows whether the transfer could work, so the failure is passed on
    // and the guest isn't asked to start over.
    app.backend.disconnect(/transfer/);
    await expect(follow(pickupOnly)).rejects.toBeDefined();
    expect(whereabouts()).toEqual(stays);

    // With the connection back, the next rejection comes from the restaurant itself.
    app.backend.recover();
    await expect(follow(closedDown)).rejects.toBeDefined();
    expect(whereabouts()).toEqual(stays);
    expect(app.state.openAlert).toBeFalsy();
  });

  it('leaves a note for the case that a reload cuts the move short', async () => {
    await app.actions.addToBasket([app.line('Cutlery Set')]);
    // Keeps the transfer unanswered, which gives the test time to read the note that exists only
    // between the start and the end of a move.
    const release = app.backend.hold(/transfer/);
    const followed = follow(sellsNoJuice);
    // Polled, since `follow` looks up the restaurant and the lines before it begins the move. The
    // cutlery is left out of the names here too.
    await vi.waitFor(() => expect(readStartNote()).toMatchObject({ lineNames: [juice, cookie] }));
    release();
    await followed;
    expect(readStartNote()).toBeFalsy();
  });
});
