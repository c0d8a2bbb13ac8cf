/*
 * Drives the order-type dialog through its real DOM against a headless app with a simulated
 * backend. A test starts an order, opens the dialog at one step, clicks and fills its controls,
 * and then compares the store, the requests sent and the dialog's outcome. All tests share `app`
 * and `outcome`, which are set anew for each of them, and the dialog must be closed before the
 * next one begins, since selectors search the whole document.
 */
import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { ModalController } from '@ionic/angular/modal-controller';
import { provideDialogs } from '../../../testing/dialogs';
import { fill, textsOf } from '../../../testing/forms';
import { HeadlessApp, allModes } from '../../../testing/headless-app';
import { environment } from '../../core/settings/environment';
import { provideTexts } from '../../core/texts/provide-texts';
import { getNow } from '../../core/time/store-time';
import { customOrderTypeViews } from './custom-order-type-views';
import { OrderTypeViews } from './order-type-views';
import { SharedComponentService } from './shared-component.service';

const asapOnly = 2312;
const withGeneralQuestion = 2313;
/**
 * ASAP is saved by deleting the wanted time and a later order by putting one, so a test can refuse
 * or hold one of the two without touching the other.
 */
const asapRequest = /DELETE .*timewanted/;
const timeRequest = /PUT .*timewanted/;

let app: HeadlessApp;
/** True once the dialog is completed, null once it is left. */
let outcome: unknown;

// On a busy machine, loading the dialog's code takes longer than a test waits for the dialog.
beforeAll(() => import('./custom-mode-selection.component'), 60_000);
beforeEach(() => {
  const views = { provide: OrderTypeViews, useValue: customOrderTypeViews };
  app = new HeadlessApp([provideRouter([]), provideTexts(), provideDialogs(), views]);
  environment.isMobileApp = false;
});
afterEach(async () => {
  // Some tests end with the dialog still open. It has to go before the next test, or `find` could
  // pick up its elements. Where nothing is open, `getTop` gives undefined and the step is skipped.
  await (await TestBed.inject(ModalController).getTop())?.dismiss();
  app.close();
});

/**
 * Renders pending changes before it looks, so repeated calls from `until` see the current state.
 * The result is typed as present but can be null, and `isIdle` relies on that.
 */
const find = <T extends HTMLElement = HTMLInputElement>(selector: string) => {
  TestBed.inject(ApplicationRef).tick();
  return document.querySelector<T>(selector)!;
};
const until = (check: () => unknown) => vi.waitFor(() => expect(check()).toBeTruthy());
const radio = (value: string) => find(`input[value=${value}]`);
const proceed = () => find('.btn--primary').click();
const isIdle = () => !find('.is-busy');
const alertText = () => app.state.openAlert && app.state.alertContent?.description?.[0];
const picked = (label: string) => find<HTMLSelectElement>(`[aria-label="${label}"]`).selectedOptions[0].text;

function pick(label: string, index: number) {
  const list = find<HTMLSelectElement>(`[aria-label="${label}"]`);
  // Setting the value from code fires no event, so the change event is sent by hand.
  list.value = String(index);
  list.dispatchEvent(new Event('change'));
}

async function startOrder(restaurant = allModes) {
  await app.actions.getLocation(restaurant);
  await app.actions.addToBasket([app.line('Apple Juice Box')]);
}

/**
 * Half past twelve tomorrow is the stored time that later tests expect to find unchanged.
 */
const orderForTomorrow = () =>
  app.actions.setTimeWanted(
    app.state.basket!.getCurrentTime().plus({ days: 1 }).set({ hour: 12, minute: 30 }),
  );

async function open(step: 'handoff' | 'time') {
  outcome = undefined;
  const settle = (result: unknown) => (outcome = result);
  // Not awaited, because the promise settles only when the dialog closes. Both ways of settling
  // write `outcome`, so undefined means that the dialog is still open.
  TestBed.inject(SharedComponentService).showTimeModeSelection(step).then(settle, settle);
  await until(() => find('input[type=radio]'));
}

describe('the handoff step', () => {
  it('stays, with the reason and the stored mode, when the mode is refused', async () => {
    await startOrder();
    app.backend.refuse(/deliverymode/, 'The lane is closed.');
    await open('handoff');
    radio('drivethru').click();
    proceed();

    await until(() => alertText() === 'The lane is closed.');
    // Pickup is the mode still stored, so the refused choice jumps back to it.
    expect([radio('pickup').checked, radio('drivethru').checked]).toEqual([true, false]);
  });

  it('keeps the guest’s choice when the answer to an earlier tip arrives, and reads it out once saved', async () => {
    await startOrder();
    await open('handoff');
    radio('drivethru').click();
    // The answer to the tip updates the order in the store while the drive-thru choice exists only
    // in the dialog.
    await app.actions.applyTip(0, 2);
    expect(radio('drivethru').checked).toBe(true);
    proceed();
    await until(() => find('.place a').textContent!.includes('Drive Thru from'));
  });
});

describe('the time step', () => {
  it('writes ASAP only once the guest goes on', async () => {
    await startOrder();
    await orderForTomorrow();
    await open('time');
    radio('asap').click();
    // The pause lets a write that the click might have started get under way. `validateBasket`
    // then queues behind it, so the check can't pass merely because a write was still travelling.
    await new Promise((turn) => setTimeout(turn, 20));
    // Takes its turn after any write.
    await app.actions.validateBasket(false);
    expect(app.state.basket!.timewanted).toMatchObject({ hour: 12, minute: 30 });

    proceed();
    await until(() => outcome);
    expect(app.state.basket!.inASAPMode()).toBe(true);
  });

  it('says when an order made at once is ready, also when no later one can be had today', async () => {
    await startOrder();
    const { basket } = app.state;
    // An earliest time of 23:50 leaves ten minutes of the day, so the label is expected to name
    // midnight of the next one.
    const earliestreadytime = basket!.getCurrentTime().set({ hour: 23, minute: 50 });
    app.actions.setBasket(Object.assign(basket!, { earliestreadytime }));
    await open('time');
    expect(textsOf('label').join()).toContain('Tomorrow 12:00 am');
  });

  it('keeps a picked time when the basket is read again', async () => {
    await startOrder();
    await orderForTomorrow();
    await open('time');
    pick('Select a time', 4);
    // The text is remembered instead of a fixed time, because the entry at index 4 depends on when
    // the test runs.
    const time = picked('Select a time');
    await app.actions.refreshBasket();
    expect(picked('Select a time')).toBe(time);
  });

  it('keeps the later time when ASAP was chosen only for a moment', async () => {
    await startOrder();
    await orderForTomorrow();
    await open('time');
    radio('asap').click();
    radio('later').click();
    proceed();
    await until(() => outcome);
    await new Promise((turn) => setTimeout(turn, 20));
    // Takes its turn after any write.
    await app.actions.validateBasket(false);

    expect(app.state.basket!.timewanted).toMatchObject({ hour: 12, minute: 30 });
  });

  it('waits for ASAP, and stays with Later when it is refused', async () => {
    await startOrder();
    await orderForTomorrow();
    await open('time');
    app.backend.refuse(asapRequest);
    // The answer is held until both clicks are made, so the refusal meets a dialog that is already
    // saving.
    const release = app.backend.hold(asapRequest);
    radio('asap').click();
    proceed();
    release();

    // Waiting for the busy mark to go ensures that the save has ended. The undefined outcome then
    // shows that the dialog stayed open, and 12:30 PM that the stored time survived.
    await until(() => radio('asap').disabled && isIdle());
    expect([outcome, picked('Select a time')]).toEqual([undefined, '12:30 PM']);
  });

  it('blames the connection, not the restaurant, when ASAP gets no answer', async () => {
    await startOrder();
    await orderForTomorrow();
    await open('time');
    app.backend.disconnect();
    radio('asap').click();
    proceed();

    await until(alertText);
    // Unlike a refusal, a lost connection leaves ASAP chosen and enabled, so the guest can try
    // again.
    expect([outcome, radio('asap').checked, radio('asap').disabled]).toEqual([undefined, true, false]);
  });

  // Refusals 14 minutes before or after now disable ASAP, while 16 minutes ago or a day ahead
  // don't, so distance counts in both directions. The last row names another restaurant than the
  // order's, where even a refusal for this very moment has no effect.
  it.each([
    [-14, allModes, true],
    [-16, allModes, false],
    [14, allModes, true],
    [24 * 60, allModes, false],
    [0, asapOnly, false],
  ])(
    'when %i minutes from now were refused for too many orders at %i, ASAP is disabled: %s',
    async (minutes, vendorid, isDisabled) => {
      await startOrder();
      app.actions.setOrderVolumeErrorMoment({ vendorid, time: getNow().plus({ minutes }) });
      await open('time');
      // One flag covers both values: Later is preselected exactly when ASAP is disabled.
      expect([radio('asap').disabled, radio('later').checked]).toEqual([isDisabled, isDisabled]);
    },
  );

  it('keeps ASAP chosen where there are no later orders', async () => {
    await startOrder(asapOnly);
    await open('time');
    radio('asap').click();
    expect([radio('asap').checked, radio('later').disabled]).toEqual([true, true]);
  });

  // Confirming keeps the named line in the bag and discarding removes it. Neither completes the
  // dialog, so the outcome stays undefined.
  it.each([
    ['confirmAlert', ['1 Apple Juice Box']],
    ['discardAlert', []],
  ] as const)('after %s on a refused time that names a line, the bag holds %j', async (answer, bag) => {
    await startOrder();
    await open('time');
    app.backend.refuse(timeRequest, 'Apple Juice Box is not served then.');
    radio('later').click();
    proceed();
    await until(alertText);
    app.actions[answer]();
    app.actions.closeAlertModal();
    await new Promise((turn) => setTimeout(turn, 20));
    // Takes its turn after any removal.
    await app.actions.validateBasket(false);

    expect([app.bag, outcome]).toEqual([bag, undefined]);
  });
});

describe('the curbside step', () => {
  const fieldWrites = () => app.backend.sent.filter((call) => call.includes('customfields'));
  const answers = () => app.state.basket!.customfields!.map(({ value }) => value);

  // Curbside is stored before the dialog opens, so saving the time step leads on to the car
  // questions. Only the first required answer is filled in; the colour is left open for each test
  // to deal with.
  beforeEach(async () => {
    await startOrder(withGeneralQuestion);
    await app.actions.makeCurbside();
    await open('time');
    proceed();
    await until(() => find('#curbside-info-11'));
    fill('curbside-info-11', 'Fiat');
  });

  it('asks the curbside questions alone, sends nothing while one is open, and then writes every field', async () => {
    expect(textsOf('.field label')).toEqual(['Vehicle Make & Model', 'Vehicle Color', 'Other Details']);
    proceed();
    expect([textsOf('.error'), fieldWrites()]).toEqual([['Vehicle Color is required'], []]);

    fill('curbside-info-12', 'Red');
    proceed();
    // The second click falls into the first save and must not start another: four writes are
    // expected, not eight.
    proceed();
    await until(() => outcome);
    // Four fields are written though the form asks three questions. The general one goes along
    // with its null, while the optional question left blank is sent as an empty string, the form's
    // starting value.
    expect([answers(), fieldWrites().length]).toEqual([['Fiat', 'Red', '', null], 4]);
  });

  it('closes with the reason when an answer is refused, and keeps it out of the store', async () => {
    app.backend.refuse(/customfields/, 'Not now.');
    fill('curbside-info-12', 'Red');
    proceed();

    await until(() => outcome === null && alertText() === 'Not now.');
    // Writing stops at the first refusal, so one request goes out instead of four. The answers
    // were sent as copies, which is why the stored fields still hold null.
    expect([answers(), fieldWrites().length]).toEqual([[null, null, null, null], 1]);
  });
});
