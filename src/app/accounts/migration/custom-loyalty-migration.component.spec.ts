/*
 * Drives the rendered form as a guest would, through its fields, boxes and submit, and watches the
 * errors and the `migrate` output. Each case starts with two equal, valid passwords, so only what
 * it changes can cause an error.
 */
import { TestBed } from '@angular/core/testing';
import { fill, submit, textsOf } from '../../../testing/forms';
import { provideTexts } from '../../core/texts/provide-texts';
import { DeviceService } from '../../device/device.service';
import { CustomLoyaltyMigrationComponent } from './custom-loyalty-migration.component';

const migrate = vi.fn();

beforeEach(async () => {
  // The mock is shared by all cases, so calls of an earlier one must go.
  migrate.mockClear();
  TestBed.configureTestingModule({ providers: [provideTexts(), { provide: DeviceService, useValue: {} }] });
  const fixture = TestBed.createComponent(CustomLoyaltyMigrationComponent);
  fixture.componentInstance.migrate.subscribe(migrate);
  await fixture.whenStable();
  fill('password', 'Orchard-tea-9');
  fill('confirmPassword', 'Orchard-tea-9');
});

it('checks the confirmation again when the password changes, and calls an empty one only missing', () => {
  fill('password', 'Orchard-tea-8');
  expect(textsOf('.error')).toEqual(['Passwords do not match']);
  fill('confirmPassword', '');
  expect(textsOf('.error')).toEqual(['Password is required.']);
});

it('moves nothing without the terms', () => {
  const terms = document.querySelector<HTMLInputElement>('[type=checkbox][aria-required]')!;
  // Ticks and unticks: the box ends up empty but dirty, which the message requires.
  terms.click();
  terms.click();
  submit();
  expect(textsOf('.error')).toEqual(['You must accept the terms and conditions']);
  expect(migrate).not.toHaveBeenCalled();
});

it('moves the account with the consents that the guest leaves ticked', () => {
  // The boxes come as e-mails, push notifications, terms; the second is skipped because it stays
  // ticked.
  const [emails, , terms] = document.querySelectorAll<HTMLInputElement>('[type=checkbox]');
  emails.click();
  terms.click();
  submit();
  expect(migrate.mock.lastCall).toMatchObject([
    { marketing_email_subscription: false, marketing_pn_subscription: true },
  ]);
});
