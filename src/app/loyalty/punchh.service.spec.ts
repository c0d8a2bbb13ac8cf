import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { HeadlessApp } from '../../testing/headless-app';
import { provideTexts } from '../core/texts/provide-texts';
import { PunchhService } from './punchh.service';

const codes = { external_source_id: 'identity', authorization_code: 'code' };
const authorization = { id_token: 'identity', code: 'code', state: 'from Apple' };
const native = { identityToken: 'identity', authorizationCode: 'code' };
const ownState = expect.stringContaining('redirect_uri');

describe('PunchhService', () => {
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
    const app = new HeadlessApp([provideTexts(), provideIonicAngular()]);
    onTestFinished(() => app.close());
    const request = TestBed.inject(PunchhService).getPunchhAppleConnect(answer);
    expect(request).toEqual({ user: { first_name, last_name, ...codes }, state });
  });
});
