/** The guest's account at the ordering backend, whose token stands in the paths. */
import { findGuest, socialGuest, update } from './accounts.ts';
import type { Routes } from '../server/frame.ts';
import { orderOf } from '../baskets/orders.ts';
import { addGuest, guestOf, openSession, removeGuest, sessionOf, signOut } from './people.ts';
import { refuse } from '../server/refusals.ts';
import type { ContactRecord } from '../server/records.ts';

/**
 * Serves the ordering account: signing in and out, registering, and changing the profile, password
 * and contact settings. Registration and sign-in open a session and answer with its token, which
 * the later paths carry and `guestOf` turns back into the guest. Names, e-mail and phone are kept
 * once, in the loyalty profile, and are translated between the two vocabularies on the way in and
 * out.
 */
function accountOf(authtoken: string) {
  const { userguid, profile } = guestOf(authtoken);
  return {
    authtoken,
    userguid,
    firstname: profile.first_name,
    lastname: profile.last_name,
    emailaddress: profile.email,
    contactdetails: profile.phone,
  };
}

/** The names of a guest in the loyalty service's words. */
const profileOf = ({ firstname, lastname, emailaddress, contactnumber }: ContactRecord) => ({
  first_name: firstname,
  last_name: lastname,
  email: emailaddress,
  ...(contactnumber && { phone: contactnumber }),
});

/**
 * Shared by the sign-up form and by an order's contact, whose guest only adds a password. An
 * address already taken is refused before a guest or session is made.
 */
function register(contact: ContactRecord, password: string) {
  if (findGuest(contact.emailaddress)) refuse('There is an account with this e-mail address already.');
  return accountOf(openSession(addGuest(profileOf(contact), password)).authtoken);
}

export const userRoutes: Routes = {
  'POST /api/users/getorcreate': ({ body }) => {
    const { provider = 'guest', providertoken, contactnumber } = body;
    // The provider's token may itself belong to an open session, being its loyalty token for
    // instance. That session is then reused and its ordering token answered, rather than a second
    // one opened.
    const known = sessionOf(providertoken);
    if (!known && /punchh/i.test(provider)) refuse('Your session has ended. Please sign in again.', 101, 401);
    const { guest, authtoken } = known ?? openSession(socialGuest(provider, providertoken));
    // Fills in the phone number only where the profile has none; a stored one is kept.
    guest.profile.phone ??= contactnumber ?? null;
    return { authtoken };
  },
  'POST /api/users/exists': ({ body }) => ({ exists: !!findGuest(body.email) }),
  'POST /api/users/create': ({ body }) => register(body, body.password),
  'POST /api/orders/:id/createuser': (call) => register(orderOf(call).contact, call.body.password),
  'POST /api/users/authenticate': ({ body }) => {
    const guest = findGuest(body.login);
    // An unknown address and a wrong password get the same answer, so it doesn't reveal which of
    // them failed.
    if (!guest || guest.password !== body.password) refuse('The e-mail address or password is incorrect.');
    return { user: accountOf(openSession(guest).authtoken) };
  },
  'POST /api/users/forgotpassword': () => ({}),
  'GET /api/migration': ({ query }) =>
    findGuest(query.get('email'))?.awaitsMigration
      ? {}
      : refuse('There is no account to move for this e-mail address.'),

  'GET /api/users/:token': ({ params }) => accountOf(params['token']),
  'PUT /api/users/:token': ({ params, body }) => {
    // A body without a contact number leaves the phone out of the change, so the stored number
    // isn't overwritten with nothing.
    update(guestOf(params['token']), profileOf(body));
    return accountOf(params['token']);
  },
  'DELETE /api/users/:token': ({ params }) => {
    // Called only for its refusal, because `signOut` passes over an unknown token in silence. Just
    // this session ends; the guest's others stay open.
    guestOf(params['token']);
    signOut(params['token']);
    return {};
  },
  'DELETE /api/users/:token/account': ({ params }) => {
    // Removing the guest also closes all their sessions, this one included.
    removeGuest(guestOf(params['token']));
    return {};
  },
  'POST /api/users/:token/password': ({ params, body }) => {
    const guest = guestOf(params['token']);
    if (body.currentpassword !== guest.password) refuse('The current password is incorrect.');
    guest.password = body.newpassword;
    return {};
  },

  'GET /api/users/:token/contactdetails': ({ params }) => ({
    contactdetails: guestOf(params['token']).profile.phone,
  }),
  'PUT /api/users/:token/contactdetails': ({ params, body: { contactdetails } }) => {
    guestOf(params['token']).profile.phone = contactdetails;
    return { contactdetails };
  },
  'GET /api/users/:token/contactoptions': ({ params }) => guestOf(params['token']).contactOptions,
  'PUT /api/users/:token/contactoptions': ({ params, body }) => {
    const { contactOptions } = guestOf(params['token']);
    // Goes through the stored names, so unknown ones in the body are ignored and omitted ones keep
    // their value. Values are kept as text: false becomes "false".
    for (const name of Object.keys(contactOptions)) {
      if (name in body) contactOptions[name] = String(body[name]);
    }
    return contactOptions;
  },
};
