/*
 * Tests the activation of a wallet reward against a headless app whose backend records the calls
 * it receives. `setUp` signs in, loads the wallet, hands its first reward to a bare card and stubs
 * the dialog, so that the rewards shown can be read from the stub's calls.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { HeadlessApp } from '../../../testing/headless-app';
import { PunchhRedemption } from '../../core/models/loyalty/punchh-reward';
import { provideTexts } from '../../core/texts/provide-texts';
import { PunchhService } from '../punchh.service';
import { RewardCardBase } from './reward-card-base';

/**
 * The base class is abstract, so `TestBed` needs a concrete component to create. This one adds
 * nothing.
 */
@Component({ template: '' })
class CardComponent extends RewardCardBase {}

/**
 * The `$` keeps calls to longer paths from being counted as activations.
 */
const activation = /POST \/punchhv2\/reward$/;

describe('RewardCardBase', () => {
  async function setUp() {
    const app = new HeadlessApp([provideTexts(), provideIonicAngular()]);
    onTestFinished(() => app.close());
    await app.signIn();
    // The wallet is read from the state after the load has finished; earlier it might still be
    // empty, and the `!` would not hold.
    const [reward] = await app.actions.getWalletRewards().then(() => app.state.walletRewards!);
    const card = TestBed.createComponent(CardComponent).componentInstance;
    card.reward.set(reward);
    const open = vi.spyOn(TestBed.inject(PunchhService), 'openScanReward').mockResolvedValue();
    return { app, reward, card, open };
  }

  it('activates a reward once, and shows its code', async () => {
    const { app, card, open } = await setUp();
    await card.openScanReward();
    await card.openScanReward();
    expect(app.backend.sent.filter((call) => activation.test(call))).toHaveLength(1);
    // The first press swaps the card's reward for its redemption. The second finds a code on it
    // and shows it without another request.
    expect(open.mock.calls.map(([shown]) => shown)).toEqual([expect.any(PunchhRedemption), card.reward()]);
  });

  it('keeps its reward and stops waiting when the activation is refused', async () => {
    const { app, reward, card, open } = await setUp();
    app.backend.refuse(activation);
    await expect(card.openScanReward()).rejects.toMatchObject({ status: 400 });
    // `setLoading` runs before the request and again in `finally`, where it resolves this promise
    // even though the activation failed.
    await expect(card.loadingPromise()).resolves.toBeUndefined();
    expect(card.reward()).toBe(reward);
    expect(open).not.toHaveBeenCalled();
  });
});
