/*
 * Drives the password dialog through its fields in both modes and reads the outcome from the
 * notice. The promise of an opened dialog settles only when it closes, so it is kept in `closed`
 * and not awaited at once. The dialog is closed after each test and before the app, so a test may
 * leave it open.
 */
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { provideRouter } from '@angular/router';
import { ModalController } from '@ionic/angular/modal-controller';
import { provideDialogs } from '../../../testing/dialogs';
import { fill, submit, textsOf } from '../../../testing/forms';
import { HeadlessApp, newRegular } from '../../../testing/headless-app';
import { provideTexts } from '../../core/texts/provide-texts';
import { matchFieldValidator } from '../../widgets/forms/match-field-validator';
import { newPasswordValidators } from '../forms/account-validators';
import type { ResetPasswordForm } from './custom-forgot-password.component';
import { PasswordDialog } from './custom-password-dialog';

let app: HeadlessApp;
let closed: Promise<void>;

/**
 * dismiss() rejects when no dialog is open, as after a test that has closed it itself; the catch
 * lets the cleanup go on. Waiting for `closed` also covers what openReset does after the dialog,
 * the emptying of the form.
 */
const close = () =>
  TestBed.inject(ModalController)
    .dismiss()
    .catch(() => false)
    .then(() => closed);
/**
 * Polls, since the notice comes only after the backend's answer. The list of one also proves that
 * no second notice is on show.
 */
const expectNotice = (text: unknown) => expect.poll(() => textsOf('.notice')).toEqual([text]);

beforeEach(() => {
  app = new HeadlessApp([provideDialogs(), provideTexts(), provideRouter([])]);
});
afterEach(async () => {
  await close();
  app.close();
});

describe('changing the password', () => {
  let guest: ReturnType<typeof newRegular>;
  let form: ResetPasswordForm;

  beforeEach(async () => {
    guest = newRegular();
    await app.signIn(guest);
    form = new FormGroup({
      currentpassword: new FormControl(null, Validators.required),
      newpassword: new FormControl(null, newPasswordValidators),
      newpasswordconfirm: new FormControl(null, [Validators.required, matchFieldValidator('newpassword')]),
    });
    closed = TestBed.inject(PasswordDialog).openReset(form);
    await expect.poll(() => textsOf('h2')).toEqual(['Reset Password']);
    fill('newpassword', 'Orchard-tea-9');
    fill('newpasswordconfirm', 'Orchard-tea-9');
  });

  it('keeps the fields after a refusal, sends a double press once, and empties them after the change', async () => {
    fill('currentpassword', 'wrong');
    submit();
    await expectNotice('Current Password invalid. Please try again.');

    fill('currentpassword', guest.password);
    submit();
    submit();
    await expectNotice('Your password has been updated');
    // Two in all: one for the refused attempt with the wrong password, and one for the double
    // press.
    expect(app.backend.sent.filter((call) => call === 'PUT /punchhv2/update')).toHaveLength(2);
    expect(Object.values(form.value)).toEqual([null, null, null]);
    // The emptied fields are required and so invalid again, which must not show as errors beside
    // the success notice.
    expect(textsOf('.error')).toEqual([]);
    // The backend itself has to accept the new password now.
    await app.signIn({ ...guest, password: 'Orchard-tea-9' });
  });

  it('leaves no password in the form when the dialog closes', async () => {
    await close();
    expect(Object.values(form.value)).toEqual([null, null, null]);
  });
});

it('says when the request for a reset mail got no answer, and sends it again', async () => {
  closed = TestBed.inject(PasswordDialog).openForgot();
  await expect.poll(() => textsOf('h2')).toEqual(['Forgot Password?']);
  fill('emailaddress', 'ann@');
  submit();
  // An address without a domain fails the form's own rules, so nothing is sent.
  expect(app.backend.sent).toEqual([]);

  fill('emailaddress', newRegular().email);
  app.backend.disconnect();
  submit();
  await expectNotice('Sorry, something went wrong. Please try again.');
  app.backend.recover();
  submit();
  await expectNotice(expect.stringContaining('Thank you.'));
});
