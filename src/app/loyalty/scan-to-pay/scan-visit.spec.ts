/*
 * Tests the scan visit without the real page: a bare component provides the two visit services,
 * and the tests begin and end visits by hand, the page visit before the scan visit. The outcome is
 * read from the session and from the spied-on token requests. The cases cover a change of guest
 * while a token is on its way, a reward redeemed at the register, and the payment that a later
 * visit starts with.
 */
import { Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { MockInstance } from 'vitest';
import { filter, firstValueFrom } from 'rxjs';
import { HeadlessApp } from '../../../testing/headless-app';
import { spendElsewhere } from '../../../testing/spend-elsewhere';
import { PunchhReward } from '../../core/models/loyalty/punchh-reward';
import { ScanPaymentType, ScanToken } from '../../core/models/payment/wallet';
import { environment } from '../../core/settings/environment';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { StoreConfigLoader } from '../../state/persistence/store-config-loader';
import { RootStore } from '../../state/root-state';
import { LocalApiHelperService } from '../../state/wallet/local-api-helper.service';
import { PaymentsService } from '../../wallet/payments.service';
import { PageVisit } from '../../widgets/page/page-visit';
import { ScanVisit } from './scan-visit';
import { ScanWallet } from './scan-wallet';

/**
 * Provided by the component, as on the real page, so each ScanPage has its own pair of services.
 */
@Component({ template: '', providers: [PageVisit, ScanVisit] })
class ScanPage {
  readonly visit = inject(PageVisit);
  readonly scanVisit = inject(ScanVisit);
}

/**
 * The expiry lies a minute ahead, well past the end of a test, so these codes don't run out on the
 * way.
 */
const payingCode = (single_scan_code: string) =>
  new ScanToken({
    single_scan_code,
    expires_in: new Date(Date.now() + 60_000).toISOString(),
    type: ScanPaymentType.CREDIT_CARD,
  });

let app: HeadlessApp;

beforeEach(() => {
  app = new HeadlessApp([provideIonicAngular(), provideRouter([])]);
});
afterEach(() => app.close());

it.each([
  ['during the visit', false, 'own'],
  ['after it', true, undefined],
])("keeps a former guest's late code from one who signs in %s", async (_, hasLeft, code) => {
  let answerFormer!: (token: ScanToken) => void;
  // The first request gets a promise that stays open until answerFormer is called, and later
  // requests resolve to "own" at once. The promise's executor runs immediately, so answerFormer is
  // set before it is used.
  const issue = vi
    .spyOn(TestBed.inject(LocalApiHelperService), 'generateScanToken')
    .mockResolvedValue(payingCode('own'))
    .mockReturnValueOnce(new Promise((resolve) => (answerFormer = resolve)));
  const { visit, scanVisit } = TestBed.createComponent(ScanPage).componentInstance;
  // Both places are compared, since a late code could turn up in the session, in the store or in
  // both.
  const shownAndStored = () => [
    scanVisit.session()?.code(),
    TestBed.inject(RootStore).getValue().localAppState.scanCode?.single_scan_code,
  ];

  await app.signIn();
  visit.begin();
  scanVisit.begin();
  // The first guest's request has to be out before the next sign-in; otherwise the open promise
  // could go to the second guest.
  await expect.poll(() => issue.mock.calls).toHaveLength(1);
  if (hasLeft) visit.end();
  await app.signIn();
  await expect.poll(shownAndStored).toEqual([code, code]);

  answerFormer(payingCode('former'));
  // One timer turn lets the pending promise callbacks run, so a late code has had its chance to
  // appear.
  await new Promise((resolve) => setTimeout(resolve));
  expect(shownAndStored()).toEqual([code, code]);
});

it('goes on without a reward that the register has redeemed', async () => {
  const api = TestBed.inject(LocalApiHelperService);
  // Bound before the spy takes the method's place; calling it through the service inside the mock
  // would call the mock again.
  const generate = api.generateScanToken.bind(api);
  const issue = vi.spyOn(api, 'generateScanToken').mockImplementation(async (body) => {
    const token = await generate(body);
    // Only codes that carry a reward get the short life of 300 ms, so the code after the redeemed
    // one is due within the test's time.
    if (body.reward_id) token.expires_in = new Date(Date.now() + 300).toISOString();
    return token;
  });
  const { visit, scanVisit } = TestBed.createComponent(ScanPage).componentInstance;
  await app.signIn();
  visit.begin();
  scanVisit.begin();
  const rewards = await firstValueFrom(scanVisit.rewards$.pipe(filter(Boolean)));
  await expect.poll(() => scanVisit.session()?.code()).toBeTruthy();
  const session = scanVisit.session()!;
  const formerCode = session.code();
  session.chooseReward(rewards.find((reward) => reward instanceof PunchhReward)!);
  await expect.poll(() => session.code()).not.toBe(formerCode);
  // Plays the register: the code is redeemed at the backend without the app being told.
  await fetch(`${environment.apiBaseUrl}/register/scans/${session.code()}`, { method: 'POST' });

  await expect.poll(() => session.selectedReward()).toBeNull();
  await expect.poll(() => session.isBusy()).toBe(false);
  // The latest request carries no reward, and paying by scan stays switched on without an alert
  // for the guest.
  expect(issue.mock.lastCall![0]).not.toHaveProperty('reward_id');
  expect([session.isScanToggled(), app.state.alertContent]).toEqual([true, undefined]);
  visit.end();
});

describe('A later visit', () => {
  let issue: MockInstance<LocalApiHelperService['generateScanToken']>;
  let payments: PaymentsService;
  let page: ScanPage;
  const paysWith = () => issue.mock.lastCall?.[0];
  const enter = () => {
    // Forgets the calls of an earlier visit, so that a poll of paysWith can be satisfied only by a
    // request made from here on.
    issue.mockClear();
    page.visit.begin();
    page.scanVisit.begin();
  };

  // Separate from the sign-in because a restart calls for the spy, the service and the page to be
  // set up again.
  const open = () => {
    issue = vi.spyOn(TestBed.inject(LocalApiHelperService), 'generateScanToken');
    payments = TestBed.inject(PaymentsService);
    page = TestBed.createComponent(ScanPage).componentInstance;
  };

  beforeEach(async () => {
    open();
    await app.signIn();
    // The tests pick their cards from the payment methods, so these have to be loaded first.
    await TestBed.inject(LocalAppStateActions).getPaymentMethods();
  });

  it('pays with a card once the stored value has been spent at the register', async () => {
    enter();
    await expect.poll(paysWith).toMatchObject({ payment_type: ScanPaymentType.GIFT_CARD });
    page.visit.end();
    // The value is spent outside the app and between the visits, so the second visit has to find
    // out for itself.
    await spendElsewhere(payments.glimmets()!);
    enter();
    await expect.poll(paysWith).toMatchObject({ payment_type: ScanPaymentType.CREDIT_CARD });
  });

  it('pays with the card that the guest chose last, though there is stored value, also after a restart', async () => {
    // Picks a card that isn't preferred yet, so that its later use can come only from the guest's
    // choice.
    const other = payments.creditCards().find(({ preferred }) => !preferred)!;
    await TestBed.inject(ScanWallet).markPreferred(other);
    // The preference moves: exactly one card has it afterwards.
    expect(payments.creditCards().filter(({ preferred }) => preferred)).toMatchObject([{ uuid: other.uuid }]);
    enter();
    await expect.poll(paysWith).toMatchObject({ transaction_token: other.uuid });

    page.visit.end();
    app.restart();
    open();
    // Loaded before the visit begins, because the choice now has to come from what was kept across
    // the restart.
    await TestBed.inject(StoreConfigLoader).load();
    enter();
    await page.scanVisit.readWallet();
    await expect.poll(paysWith).toMatchObject({ transaction_token: other.uuid });
  });
});
