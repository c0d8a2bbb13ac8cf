/*
 * Drives the component for promo codes and rewards through its own methods, while a test backend
 * refuses calls or loses their answers on demand. Each test starts with a signed-in guest and ten
 * juice boxes; `enter` then creates the component and submits a code. Expectations read the
 * component, the shared state and the calls sent. A disturbance that should hit only a later call
 * is set up after `enter`.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideDialogs } from '../../../testing/dialogs';
import { HeadlessApp, allModes } from '../../../testing/headless-app';
import { Basket } from '../../core/models/basket/basket';
import type { OloReward } from '../../core/models/loyalty/olo-reward';
import { provideTexts } from '../../core/texts/provide-texts';
import { RootStore } from '../../state/root-state';
import { CustomPromosRewardsComponent } from './custom-promos-rewards.component';

describe('The promo-code box', () => {
  let app: HeadlessApp;
  const events = () => TestBed.inject(RootStore).getValue().eventState;

  beforeEach(async () => {
    app = new HeadlessApp([provideTexts(), provideRouter([]), provideDialogs()]);
    await app.signIn();
    await app.actions.createBasket(allModes);
    await app.actions.addToBasket([app.line('Apple Juice Box', 10)]);
  });

  afterEach(() => {
    // One test pretends that the browser is offline; without this the pretence would last into the
    // next tests.
    vi.restoreAllMocks();
    return app.close();
  });

  async function enter(code: string) {
    const fixture = TestBed.createComponent(CustomPromosRewardsComponent);
    const box = fixture.componentInstance;
    box.couponCodeInput.setValue(code);
    // Both calls start before either has an answer, like a double tap. As `handleCoupon` also
    // removes an applied code, the second call must neither send the code again nor take it off.
    await Promise.all([box.handleCoupon(), box.handleCoupon()]);
    // The field is read after change detection, so this tells what the guest sees rather than what
    // the form control holds.
    const shownCode = () => (fixture.detectChanges(), fixture.nativeElement.querySelector('input').value);
    return { box, shownCode };
  }

  it('sends a code once, and counts it as applied when only the answer is lost', async () => {
    app.backend.loseAnswers(/^PUT .*coupon/);
    const { box } = await enter('WELCOME10');
    expect(app.backend.sent.filter((call) => call.includes('coupon'))).toHaveLength(1);
    expect(box.promoError()).toBeNull();
    // Ten boxes at $1.95 make $19.50, of which the expected discount is a tenth.
    expect(events().discountAdded).toMatchObject({ discount_name: 'WELCOME10', discount_amount: 1.95 });
  });

  it.each([
    ['was refused', 400],
    ['found the server down', 503],
  ])('holds the guest back once with a typed code that %s', async (_, status) => {
    // Nobody waits for a late answer then.
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    const { box } = await enter('');
    box.couponCodeInput.setValue('WELCOME10');
    app.backend.refuse(/^PUT .*coupon/, 'Not now.', 0, status);
    // The second call starts only after the first has resolved: the same code stops the guest once
    // and then lets them pass.
    expect([await box.applyTyped(), await box.applyTyped()]).toEqual([false, true]);
  });

  it("keeps nothing of an order's code for the next order", async () => {
    const { box, shownCode } = await enter('NOPE');
    expect(box.promoError()).toContain('NOPE');
    await app.actions.createBasket(allModes);
    expect([shownCode(), box.promoError()]).toEqual(['', null]);

    box.couponCodeInput.setValue('NOPE');
    expect(await box.applyTyped()).toBe(false);
  });

  it('sends no code again that was applied once, when the order has lost it', async () => {
    const { box, shownCode } = await enter('WELCOME10');
    // Sending the code again would now fail, so the true below shows that it wasn't tried.
    app.backend.refuse(/^PUT .*coupon/, 'Not at this restaurant.');
    app.actions.setBasket(new Basket({ ...app.state.basket, coupon: null }));
    expect([shownCode(), await box.applyTyped()]).toEqual(['', true]);
  });

  it('shows the code again, and says why, when its removal is refused', async () => {
    const { box, shownCode } = await enter('WELCOME10');
    app.backend.refuse(/^DELETE .*coupon/, 'Not now.');
    // Not awaited yet, to see the field while the removal is on its way: it empties at once and
    // gets the code back after the refusal.
    const removal = box.handleCoupon();
    expect(shownCode()).toBe('');
    await removal;
    expect(shownCode()).toBe('WELCOME10');
    expect(app.state.alertContent?.description).toEqual(['Not now.']);
  });

  it('applies a code that was typed while another was being removed', async () => {
    const { box, shownCode } = await enter('WELCOME10');
    // The removal is still under way when the next code is typed; if it took effect last, it would
    // take that code off as well.
    void box.handleCoupon();
    box.couponCodeInput.setValue('WELCOME10');
    expect([await box.applyTyped(), shownCode()]).toEqual([true, 'WELCOME10']);
  });

  it('waits for a code that is being applied already', async () => {
    const { box } = await enter('');
    box.couponCodeInput.setValue('WELCOME10');
    void box.handleCoupon();
    expect(await box.applyTyped()).toBe(true);
  });

  it('drops its error once a reward is applied; only choosing that reward again takes it off, no typed code', async () => {
    const { box } = await enter('NOPE');
    expect(box.promoError()).toContain('NOPE');
    await app.actions.getRewards();
    const banked = app.state.rewards![0] as OloReward;

    await box.handleRewardSelection(banked);
    expect([box.rewardIsApplied(banked), box.promoError()]).toEqual([true, null]);
    box.couponCodeInput.setValue('WELCOME10');
    expect([await box.applyTyped(), box.rewardIsApplied(banked)]).toEqual([true, true]);
    await box.handleRewardSelection(banked);
    expect(app.state.basket?.appliedrewards).toEqual([]);
  });
});
