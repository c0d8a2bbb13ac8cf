import { Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { HeadlessApp } from '../../../testing/headless-app';
import { spendElsewhere } from '../../../testing/spend-elsewhere';
import { ScanPaymentType, ScanToken } from '../../core/models/payment/wallet';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { RootStore } from '../../state/root-state';
import { LocalApiHelperService } from '../../state/wallet/local-api-helper.service';
import { PaymentsService } from '../../wallet/payments.service';
import { PageVisit } from '../../widgets/page/page-visit';
import { ScanVisit } from './scan-visit';

@Component({ template: '', providers: [PageVisit, ScanVisit] })
class ScanPage {
  readonly visit = inject(PageVisit);
  readonly scanVisit = inject(ScanVisit);
}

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
  const issue = vi
    .spyOn(TestBed.inject(LocalApiHelperService), 'generateScanToken')
    .mockResolvedValue(payingCode('own'))
    .mockReturnValueOnce(new Promise((resolve) => (answerFormer = resolve)));
  const { visit, scanVisit } = TestBed.createComponent(ScanPage).componentInstance;
  const shownAndStored = () => [
    scanVisit.session()?.code(),
    TestBed.inject(RootStore).getValue().localAppState.scanCode?.single_scan_code,
  ];

  await app.signIn();
  visit.begin();
  scanVisit.begin();
  await expect.poll(() => issue.mock.calls).toHaveLength(1);
  if (hasLeft) visit.end();
  await app.signIn();
  await expect.poll(shownAndStored).toEqual([code, code]);

  answerFormer(payingCode('former'));
  await new Promise((resolve) => setTimeout(resolve));
  expect(shownAndStored()).toEqual([code, code]);
});

it('pays with a card once the stored value has been spent at the register', async () => {
  const issue = vi.spyOn(TestBed.inject(LocalApiHelperService), 'generateScanToken');
  const paysWith = () => issue.mock.lastCall?.[0].payment_type;
  const { visit, scanVisit } = TestBed.createComponent(ScanPage).componentInstance;
  const enter = () => {
    visit.begin();
    scanVisit.begin();
  };

  await app.signIn();
  await TestBed.inject(LocalAppStateActions).getPaymentMethods();
  enter();
  await expect.poll(paysWith).toBe(ScanPaymentType.GIFT_CARD);
  visit.end();
  await spendElsewhere(TestBed.inject(PaymentsService).glimmets()!);
  enter();
  await expect.poll(paysWith).toBe(ScanPaymentType.CREDIT_CARD);
});
