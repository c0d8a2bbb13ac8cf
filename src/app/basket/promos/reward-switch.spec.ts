/*
 * Puts `RewardSwitch` through failing calls and compares its result with the rewards on the stored
 * basket and with the alert. Each test starts with a signed-in guest, a filled basket and the
 * loaded rewards, of which the first is the one to apply. Failures of the write and of the
 * validation after it are set up by separate patterns, because they can lead to different
 * outcomes.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideDialogs } from '../../../testing/dialogs';
import { HeadlessApp, allModes } from '../../../testing/headless-app';
import type { OloReward } from '../../core/models/loyalty/olo-reward';
import { provideTexts } from '../../core/texts/provide-texts';
import { RewardSwitch } from './reward-switch';

describe('A change of reward that goes wrong', () => {
  let app: HeadlessApp;
  let rewards: RewardSwitch;
  let banked: OloReward;
  const writes = /^(PUT|DELETE) .*loyaltyrewards/;
  // The pattern picks the messages that blame the reward: "This reward has expired." matches, "We
  // are closed." doesn't.
  const add = () => rewards.add(banked, /reward/i);
  const applied = () => app.state.basket!.appliedrewards!;
  const alert = () => app.state.alertContent?.description?.[0];

  beforeEach(async () => {
    app = new HeadlessApp([provideTexts(), provideRouter([]), provideDialogs()]);
    await app.signIn();
    await app.actions.createBasket(allModes);
    await app.actions.addToBasket([app.line('Apple Juice Box', 10)]);
    await app.actions.getRewards();
    banked = app.state.rewards![0] as OloReward;
    rewards = TestBed.inject(RewardSwitch);
  });

  afterEach(() => app.close());

  it('says so when the reward can’t be applied without a connection', async () => {
    app.backend.disconnect();
    expect(await add()).toBe(false);
    expect(alert()).toContain('We couldn’t update your bag');
  });

  it('says why the applied reward stays, and applies no other', async () => {
    await add();
    app.backend.refuse(writes, 'Not now.');
    const apply = vi.fn();
    // `choose` has to take the applied reward off first. That is refused here, so it returns
    // before it calls `apply`.
    await rewards.choose(app.state.rewards![1] as OloReward, apply);
    expect([alert(), applied().length, apply.mock.calls]).toEqual(['Not now.', 1, []]);
  });

  it.each([
    ['only the answer is lost', () => app.backend.loseAnswers(writes)],
    ['the basket is invalid for another reason', () => app.backend.refuse(/validate/, 'We are closed.')],
  ])('counts as done when %s', async (_, disturb) => {
    disturb();
    expect([await add(), applied().length]).toEqual([true, 1]);
    expect([await rewards.remove(applied()[0]), applied().length]).toEqual([true, 0]);
    expect(alert()).toBeUndefined();
  });

  it('takes off again a reward that the validation refuses', async () => {
    app.backend.refuse(/validate/, 'This reward has expired.');
    // Taking the reward off is followed by the same refused validation; `RewardSwitch` ignores
    // that second failure, and the reward is gone all the same.
    expect([await add(), applied()]).toEqual([false, []]);
    await vi.waitFor(() => expect(alert()).toBe('This reward has expired.'));
  });
});
