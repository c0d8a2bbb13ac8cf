/*
 * The tests drive the provider against the backend of a HeadlessApp, which also lists the requests
 * it was sent. The first follows a single account, and its steps must stay in order, since each
 * builds on what the former ones left at the backend. The second checks that wrong credentials are
 * stopped before any request.
 */
import { TestBed } from '@angular/core/testing';
import { HeadlessApp } from '../../../testing/headless-app';
import { Login, SignUp } from '../../core/models/account/account';
import { ContactDetails, ContactOptionsUpdate } from '../../core/models/account/contact';
import { ProfileForm } from '../../core/models/account/profile-form';
import { RootStore } from '../root-state';
import { OloIDPService } from './olo-idp.service';

describe('OloIDPService', () => {
  let sso: OloIDPService;
  let app: HeadlessApp;

  beforeEach(() => {
    app = new HeadlessApp();
    sso = TestBed.inject(OloIDPService);
  });

  afterEach(() => app.close());

  it('keeps an account from its creation to its end', async () => {
    const emailaddress = 'finn@vellani.example';
    const password = 'Welcome1!';
    const form = {
      firstname: 'Finn',
      lastname: 'Abara',
      emailaddress,
      contactnumber: '3125550177',
      password,
    };
    await sso.createUser(new SignUp(form));
    // The later calls need this user, as they take the `authtoken` from the guest they are given.
    const user = await sso.login(new Login({ login: emailaddress, password }));
    expect(user).toMatchObject({ firstname: 'Finn', contactdetails: '3125550177' });

    // The empty number must not wipe the stored one: `updateUser` sends undefined in its place, so
    // only the last name changes.
    const changed = await sso.updateUser(
      new ProfileForm({ ...form, lastname: 'Reed', contactnumber: '' }),
      user,
    );
    expect(changed).toMatchObject({ lastname: 'Reed', contactdetails: '3125550177' });
    await sso.updateContactDetails(user, new ContactDetails({ contactdetails: '3125550178' }));
    expect((await sso.contactDetails(user)).contactdetails).toBe('3125550178');
    await sso.updateContactOptions(user, new ContactOptionsUpdate({ emailreceipts: false, optin: true }));
    expect(await sso.contactOptions(user)).toMatchObject({ emailreceipts: false, optin: true });

    // `deleteUser` takes the token from the store, not from an argument, and nobody has been
    // stored there yet. The dispatch on the next line makes the second call succeed.
    await expect(sso.deleteUser()).rejects.toBe('No auth token found!');
    TestBed.inject(RootStore).dispatch('AUTHENTICATE', user);
    await sso.deleteUser();
    await expect(sso.getUser(user)).rejects.toMatchObject({ error: { error: { num: 101 } } });
  });

  it("refuses another provider's credentials without asking the backend", async () => {
    // The cast gets a plain object past the compiler. Its fields would fit, but it is an instance
    // of neither class.
    const credentials = { login: 'ann@vellani.example', password: 'Welcome1!' } as Login & SignUp;
    await expect(sso.login(credentials)).rejects.toEqual({ error: 'login must be instanceof Login' });
    await expect(sso.createUser(credentials)).rejects.toEqual({ error: 'create must be instanceof SignUp' });
    expect(app.backend.sent).toEqual([]);
  });
});
