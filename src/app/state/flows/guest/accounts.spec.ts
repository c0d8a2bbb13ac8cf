/*
 * Runs the account actions of a whole app against a simulated backend, and checks the state, the
 * events and the requests sent. The first group covers sign-up, including replies that come too
 * late or fail; the second starts from a signed-in guest and covers profile, contact data, outages
 * and saved items. Each test builds its own app and closes it afterwards. Calls are held, refused
 * or disconnected by patterns that match the request.
 */
import { TestBed } from '@angular/core/testing';
import { HeadlessApp, allModes } from '../../../../testing/headless-app';
import { LoyaltySignUp, SignUpPendingResult } from '../../../core/models/account/account';
import { ContactDetails, ContactOptionsUpdate } from '../../../core/models/account/contact';
import { ProfileForm } from '../../../core/models/account/profile-form';
import { SavedProductItem } from '../../../core/models/menu/menu-parts';
import { PunchhUser } from '../../../core/models/loyalty/loyalty';
import { OvertakenSignIn } from '../../app/sign-in-attempts';
import { RootStore } from '../../root-state';
import { PunchhIDPService } from '../../sso/punchh-idp.service';

const password = 'Welcome1!';

describe("A guest's account", () => {
  let app: HeadlessApp;
  // A function, because each call has to read the store anew: a value kept from before an action
  // would not show its events.
  const events = () => TestBed.inject(RootStore).getValue().eventState;

  beforeEach(() => {
    app = new HeadlessApp();
  });

  afterEach(() => app.close());

  describe('when it is new', () => {
    // Every call makes a new random address, so no two sign-ups share an account.
    const signUp = () =>
      new LoyaltySignUp({
        user: {
          email: `hana-${crypto.randomUUID()}@vellani.example`,
          first_name: 'Hana',
          last_name: 'Lind',
          phone: '3125550161',
          password,
          password_confirmation: password,
        },
      });

    it('signs the guest in, with the bag', async () => {
      await app.actions.getLocation(allModes);
      // The bag is filled before the sign-up, so the last expectation shows that it survives the
      // change from no guest to a new one.
      await app.actions.addToBasket([app.line('Apple Juice Box')]);
      await app.actions.createUser(signUp());
      expect(app.state.authentication).toMatchObject({
        firstname: 'Hana',
        idpProfile: { first_name: 'Hana' },
        loyaltyProfile: { first_name: 'Hana' },
      });
      expect(events().accountCreated).toMatchObject({ type: 'email', success: true });
      expect(app.bag).toEqual(['1 Apple Juice Box']);
    });

    // The two patterns hold the sign-up at different points: while the account is created, and
    // while the user is read afterwards.
    it.each([/create$/, /GET .users/])('signs nobody in who was slow to get %s', async (call) => {
      const release = app.backend.hold(call, { once: true });
      const overtaken = app.actions.createUser(signUp());
      // The second guest may sign in only after the held request has gone out, or the sign-up
      // would not be waiting at the point under test.
      await vi.waitFor(() => expect(app.backend.sent.some((sent) => call.test(sent))).toBe(true));
      await app.signIn();
      const { state } = app;
      release();
      await expect(overtaken).rejects.toBeInstanceOf(OvertakenSignIn);
      // Compares identity, not content: after the late reply the state must still be the very
      // object that the other guest's sign-in left.
      expect(app.state).toBe(state);
    });

    it('belongs to nobody here until the guest is in', async () => {
      // The account gets created here, but reading its user fails. The tokens and the profile
      // obtained on the way must be gone again.
      app.backend.refuse(/GET .punchhv2.user/);
      await expect(app.actions.createUser(signUp())).rejects.toBeTruthy();
      expect(app.state).toMatchObject({ authenticationOauth: null, punchhUser: null });

      const pending = new SignUpPendingResult({ email: 'hana@vellani.example' });
      vi.spyOn(TestBed.inject(PunchhIDPService), 'createUser').mockResolvedValue(pending as never);
      // The same object has to come back, which shows that the provider's answer is handed on
      // untouched.
      expect(await app.actions.createUser(signUp())).toBe(pending);
      expect(app.state.authentication).toBeFalsy();
      // Covers both attempts above: neither the failed sign-up nor the pending one may announce an
      // account.
      expect(events().accountCreated).toBeUndefined();
    });
  });

  describe('when the guest is signed in', () => {
    beforeEach(() => app.signIn());

    it('takes a new name, and the ordering backend knows it', async () => {
      // Read before the update, which sends a first name alone: the last name has to come through
      // unchanged.
      const { last_name } = app.state.punchhUser!;
      await app.actions.updateUser(new ProfileForm(new PunchhUser({ first_name: 'Anna' })));
      expect(app.state.authentication).toMatchObject({
        firstname: 'Anna',
        lastname: last_name,
        loyaltyProfile: { first_name: 'Anna' },
      });
      expect(events().accountUpdated).toMatchObject({ type: 'profile', success: true });
    });

    it('keeps how the guest may be reached', async () => {
      const { actions } = app;
      await actions.getContactOptions();
      const { contactOptions } = app.state;
      await actions.updateContactOptions(new ContactOptionsUpdate({ emailreceipts: false, optin: true }));
      // Saving leaves the stored options alone, down to the same object. Only the next read brings
      // the new values.
      expect(app.state.contactOptions).toBe(contactOptions);
      await actions.getContactOptions();
      expect(app.state.contactOptions).toMatchObject({ emailreceipts: false, optin: true });

      await actions.updateContactDetails(new ContactDetails({ contactdetails: '3125550162' }));
      expect(app.state.contactDetails).toMatchObject({ contactdetails: '3125550162' });

      // From here on the save is refused, and the event has to go out all the same, with `success`
      // false.
      app.backend.refuse(/contactoptions/);
      await expect(actions.updateContactOptions(new ContactOptionsUpdate({}))).rejects.toBeTruthy();
      expect(events().accountUpdated).toMatchObject({ success: false });
    });

    it.each(['getContactDetails', 'getContactOptions'] as const)(
      'is left when %s can not read it',
      async (read) => {
        app.backend.refuse(/contact/, 'No such account.');
        await expect(app.actions[read]()).rejects.toMatchObject({ error: { message: 'No such account.' } });
        // Waits, because the session is ended in the background and may still be there when the
        // read rejects.
        await vi.waitFor(() => expect(app.state.authentication).toBeNull());
      },
    );

    // Status 0 stands for a lost connection and is simulated by `disconnect`; the others are
    // answers with that status. None of them may cost the guest the session.
    it.each([0, 408, 429, 503])('is not left for an outage with status %i', async (status) => {
      const { actions } = app;
      const fail = (on: RegExp) =>
        status ? app.backend.refuse(on, 'Busy', 0, status) : app.backend.disconnect(on);
      // First every request fails. The reads reject, while `refreshAuthentication` has to resolve
      // even so.
      fail(/./);
      await expect(actions.getContactDetails()).rejects.toBeDefined();
      await expect(actions.getContactOptions()).rejects.toBeDefined();
      await expect(actions.refreshZenmurUser()).rejects.toBeDefined();
      await actions.refreshAuthentication();
      app.backend.recover();
      // Then only the contact details fail while the rest of the backend answers, which must not
      // sign the guest out either.
      fail(/contactdetails/);
      await actions.refreshAuthentication();
      expect(app.state.authentication).toMatchObject({ firstname: 'Ann' });
      expect(app.backend.sent).not.toContainEqual(expect.stringContaining('DELETE'));
    });

    it('shows at once what the guest saved or threw away', async () => {
      const { actions } = app;
      await actions.getUserBillingAccounts();
      await actions.getUserAddresses();
      // No list is loaded again by the test, so the shorter lists below show that the actions
      // themselves update the state.
      await actions.deleteUserBillingAccount(app.state.billingAccounts![0]);
      await actions.deleteUserDeliveryAddress(app.state.addresses![0]);
      expect(app.state.billingAccounts).toHaveLength(1);
      expect(app.state.addresses).toHaveLength(1);

      await actions.addSavedProduct(new SavedProductItem({ name: 'My Tea', chainproductid: 1001 }));
      expect(app.state.savedProducts).toEqual([expect.objectContaining({ name: 'My Tea' })]);
      await actions.deleteSavedProduct(app.state.savedProducts![0]);
      expect(app.state.savedProducts).toEqual([]);
    });

    it('makes a favourite of a basket or a past order, and leaves the bag alone', async () => {
      const { actions } = app;
      await actions.getLocation(allModes);
      await actions.addToBasket([app.line('Apple Juice Box')]);
      const { basket } = app.state;
      await actions.addFavoriteBasket(basket!, 'Juice');
      await actions.getRecentOrders();
      await actions.addFavoriteOrder(app.state.recent!.at(-1)!, 'First');
      // The newest favourite comes first: 'Juice' was added before 'First'. The slice ignores
      // favourites that the guest had already.
      expect(app.state.favoriteOrders!.slice(0, 2).map(({ name }) => name)).toEqual(['First', 'Juice']);
      // Making a favourite of an order must not touch the open basket, so the same object is
      // expected.
      expect(app.state.basket).toBe(basket);
      await actions.deleteFavoriteOrder(app.state.favoriteOrders![0]);
      expect(app.state.favoriteOrders![0].name).toBe('Juice');

      // With the connection lost, the action has to reject and also leave an alert for the guest
      // in the state.
      app.backend.disconnect(/createfromorder/);
      await expect(actions.addFavoriteOrder(app.state.recent![0], 'Again')).rejects.toBeTruthy();
      expect(app.state.alertContent).toMatchObject({ title: 'Error', button: 'Okay' });
    });
  });
});
