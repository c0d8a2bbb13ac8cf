/*
 * Mounts the wallet page in a headless app with a signed-in guest and visits it twice, spending
 * the stored value between the visits. The component is created directly, so the test calls the
 * Ionic view hooks itself.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { textsOf } from '../../../testing/forms';
import { HeadlessApp } from '../../../testing/headless-app';
import { spendElsewhere } from '../../../testing/spend-elsewhere';
import { provideTexts } from '../../core/texts/provide-texts';
import { PaymentsService } from '../payments.service';
import { CustomManagePaymentsPageComponent } from './custom-manage-payments-page.component';

let app: HeadlessApp;

beforeEach(async () => {
  app = new HeadlessApp([provideTexts(), provideIonicAngular(), provideRouter([])]);
  await app.signIn();
});
afterEach(() => app.close());

it('shows at each visit what is left after paying at a register', async () => {
  const balance = () => textsOf('.balance .heading');
  const page = TestBed.createComponent(CustomManagePaymentsPageComponent).componentInstance;
  page.ionViewWillEnter();
  await expect.poll(balance).toEqual(['$18.40']);
  page.ionViewDidLeave();

  // The money goes while no visit is open, so only a fresh read at the second entry can turn
  // $18.40 into $0.00.
  await spendElsewhere(TestBed.inject(PaymentsService).glimmets()!);
  page.ionViewWillEnter();
  await expect.poll(balance).toEqual(['$0.00']);
});
