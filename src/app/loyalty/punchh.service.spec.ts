/*
 * Covers three tasks of the service: opening reward dialogs, building the sign-on address and
 * reading Apple's sign-in answers. The dialogs are really opened, with a bare component in place
 * of a brand's, and the tests press its button in the document. As such a call settles only when
 * its dialog closes, each test starts it, acts on the dialog and awaits it last.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { ModalController } from '@ionic/angular/modal-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideDialogs } from '../../testing/dialogs';
import { HeadlessApp } from '../../testing/headless-app';
import { PunchhReward } from '../core/models/loyalty/punchh-reward';
import { PurchasableReward } from '../core/models/loyalty/purchasable-reward';
import { environment } from '../core/settings/environment';
import { provideTexts } from '../core/texts/provide-texts';
import { PunchhService } from './punchh.service';
import { PunchhRewardDetailsBase } from './reward-details/punchh-reward-details-base';

/**
 * What all of Apple's answers below must come down to, whichever shape they arrive in.
 */
const codes = { external_source_id: 'identity', authorization_code: 'code' };
/**
 * This shape nests the codes and brings a state, which has to be passed on unchanged.
 */
const authorization = { id_token: 'identity', code: 'code', state: 'from Apple' };
/**
 * The flat shape has other names for the codes and no state, so the service must supply one.
 */
const native = { identityToken: 'identity', authorizationCode: 'code' };
/**
 * Matches any text that contains 'redirect_uri', leaving the rest of the service's own state open.
 */
const ownState = expect.stringContaining('redirect_uri');

const priced = (points: number) => new PurchasableReward({ points_required_to_redeem: points });

/**
 * Shows `isUnlocked` as the button's text, so that a test can read the answer and press in the
 * same place.
 */
@Component({ template: '<button id="redeem" (click)="redeemReward()">{{ isUnlocked() }}</button>' })
class OfferComponent extends PunchhRewardDetailsBase {}

/**
 * Waits for a button that has its text; one found before the first rendering would still be empty.
 */
const findRedeemButton = () => vi.waitUntil(() => document.querySelector<HTMLElement>('#redeem:not(:empty)'));

describe('PunchhService', () => {
  let app: HeadlessApp;
  let service: PunchhService;

  beforeEach(() => {
    app = new HeadlessApp([provideTexts(), provideIonicAngular(), provideDialogs()]);
    service = TestBed.inject(PunchhService);
  });

  afterEach(() => app.close());

  // 500 points reach a price of 500, but 499 don't. A price of 0 doesn't count as reached, and a
  // wallet reward has no price to reach.
  it.each([
    ['a reward that the points reach', priced(500), 500, true],
    ['a reward that costs one point more', priced(500), 499, false],
    ['a reward without a price', priced(0), 500, false],
    ['a reward of the wallet', new PunchhReward({ reward_id: 1 }), 500, false],
  ])('tells its dialog whether %s is unlocked', async (_name, reward, points, isUnlocked) => {
    // Not awaited here, because the dialog must first be found and pressed.
    const isWanted = service.openRewardDetails(reward, points, OfferComponent);
    const button = await findRedeemButton();
    expect(button.textContent).toBe(String(isUnlocked));
    button.click();
    // The press counts even for a locked reward: the result tells what the guest asked for, not
    // whether the points suffice.
    expect(await isWanted).toBe(true);
  });

  it('leads from a code to the menu only when the guest asks for it', async () => {
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
    const swipedAway = service.openScanReward(priced(500), 0, OfferComponent);
    await findRedeemButton();
    // Closes the dialog as a swipe does, without any data, which must not count as a wish to
    // redeem.
    await TestBed.inject(ModalController).dismiss(undefined, 'gesture');
    await swipedAway;
    expect(navigate).not.toHaveBeenCalled();

    const redeemed = service.openScanReward(priced(500), 0, OfferComponent);
    (await findRedeemButton()).click();
    await redeemed;
    // The count covers both dialogs, so it also confirms that the swiped one led nowhere.
    expect(navigate).toHaveBeenCalledExactlyOnceWith('/menu');
  });

  it('builds the address of the sign-on page', () => {
    // The service already exists at this point, so it has to read these settings when asked and
    // not when created.
    Object.assign(environment, {
      punchhEndpoint: 'https://sso.example/authorize',
      punchhResponseType: 'code',
      punchhClientId: 'app',
      punchhRedirectUri: 'https://order.example/oauth',
    });
    // In the redirect address the slashes are escaped but the colon is not; the state is the name
    // of the current host.
    expect(service.redirectUri()).toBe(
      'https://sso.example/authorize?response_type=code&client_id=app&redirect_uri=https:%2F%2Forder.example%2Foauth' +
        `&sso=true&force_logout=true&state=${location.hostname}`,
    );
  });

  // The names come from `user.name` in the nested shape and from `fullName` in the flat one. Where
  // an answer has neither, both must be null and not undefined, which `toEqual` would tell apart
  // here.
  it.each([
    [
      { authorization, user: { email: '', name: { firstName: 'Ann', lastName: 'Lee' } } },
      'Ann',
      'Lee',
      'from Apple',
    ],
    [{ authorization }, null, null, 'from Apple'],
    [{ ...native, fullName: { givenName: 'Ann', familyName: 'Lee' } }, 'Ann', 'Lee', ownState],
    [native, null, null, ownState],
  ])('turns Apple’s answer %j into a sign-in request', (answer, first_name, last_name, state) => {
    const request = service.getPunchhAppleConnect(answer);
    // The empty email of the first answer must not turn up in the request.
    expect(request).toEqual({ user: { first_name, last_name, ...codes }, state });
  });
});
