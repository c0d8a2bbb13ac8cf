/**
 * Accounts and sign-in at the loyalty service, which holds the guests' profiles.
 *
 * There are four guests from the start, each with the password "Welcome1!":
 *
 *     ann@vellani.example    a regular: past orders, favourites, saved cards, a stored-value card, rewards
 *     ben@vellani.example    new, has not verified the e-mail address yet
 *     cleo@vellani.example   waits to be moved from the brand's former app
 *     dana@vellani.example   no phone, birthday or favourite; a gift card, a card that can't be removed, duplicate addresses
 *
 * Whoever signs in as ann+anything@vellani.example (or ben+, cleo+, dana+) gets a copy of that guest's data of their own, so
 * that tests never meet. A verification mail is written to the console; its link verifies the address.
 */
import { type Call, Reply, type Routes } from '../server/frame.ts';
import { addGuest, type Guest, guestWith, member, openSession, removeGuest, sameEmail } from './people.ts';
import { refuse, refuseLoyalty } from '../server/refusals.ts';
import { regularWith } from './regulars.ts';
import type { RequestBody } from '../server/request-body.ts';

export const findGuest = (email: unknown) => (email ? (guestWith(email) ?? regularWith(email)) : undefined);

/** The answer to every loyalty sign-in. */
function signIn(guest: Guest) {
  const { bearer } = openSession(guest);
  return { user: guest.profile, access_token: { token: bearer, refresh_token: `${bearer}-next` } };
}

function sendVerification({ profile }: Guest, origin: string) {
  const link = `${origin}/api/verify-email/${encodeURIComponent(String(profile.email))}`;
  console.log(`Mail to ${profile.email}: please verify your address at ${link}`);
}

/** An unknown address gets the same answer as a known one, so that nobody learns who has an account. */
function sendPasswordReset({ body }: Call) {
  const guest = findGuest(body.user?.email);
  if (guest?.awaitsMigration)
    refuseLoyalty({ error: 'This account has not been moved yet. Please sign in to set a new password.' });
  if (guest) console.log(`Mail to ${guest.profile.email}: here is how to reset your password.`);
  return {};
}

function checkPassword(password: unknown, confirmation: unknown = password) {
  if (!/^(?=.*[A-Z])(?=.*[a-z])(?=.*\d)(?=.*[#?!@$%^&*-]).{8,25}$/.test(String(password)))
    refuseLoyalty({ errors: { password: ['Password does not meet the requirements'] } });
  if (password !== confirmation)
    refuseLoyalty({ errors: { password_confirmation: ["Passwords don't match"] } });
}

function checkNew(email: unknown) {
  if (!/^\S+@\S+\.\S+$/.test(String(email)))
    refuseLoyalty({ errors: { email: ['Please enter a valid e-mail address'] } });
  if (findGuest(email)) refuseLoyalty({ errors: { email: ['Email has already been taken'] } });
}

function login({ body }: Call) {
  const guest = findGuest(body.user?.email);
  if (guest?.awaitsMigration) refuseLoyalty({ awaitingMigration: true });
  if (!guest || guest.password !== body.user.password)
    refuseLoyalty({ error: 'The e-mail address or password is incorrect. Please try again.' });
  return signIn(guest);
}

function create({ body, origin }: Call) {
  const { email, password, password_confirmation, ...profile } = body.user;
  checkNew(email);
  checkPassword(password, password_confirmation);
  const guest = addGuest({ email }, password);
  update(guest, profile);
  sendVerification(guest, origin);
  return signIn(guest);
}

/** Writes the keys that were sent, and no others. A null wipes a field, except the two that every account has. */
export function update(
  guest: Guest,
  { current_password, password, password_confirmation, ...sent }: RequestBody,
) {
  if (sent['email'] && !sameEmail(sent['email'], guest.profile.email)) checkNew(sent['email']);
  if (password) {
    if (current_password !== guest.password)
      refuseLoyalty({ errors: { current_password: ['Current password is invalid'] } });
    if (password === current_password) refuseLoyalty({ errors: { user: { password: ['cannot be same'] } } });
    checkPassword(password, password_confirmation);
    guest.password = password;
  }
  for (const kept of ['email', 'terms_and_conditions']) if (sent[kept] === null) delete sent[kept];
  Object.assign(guest.profile, sent);
  if ('favourite_location_ids' in sent)
    guest.profile.favourite_store_numbers = sent['favourite_location_ids'];
}

/** Signs in whoever an outside provider vouches for; each of its tokens is a guest. */
export function socialGuest(provider: string, token: unknown, names: Record<string, unknown> = {}): Guest {
  const email = `${provider}-${String(token).slice(-30)}@vellani.example`.replace(/[^\w@.-]/g, '');
  return guestWith(email) ?? addGuest({ ...names, email });
}

export const accountRoutes: Routes = {
  'POST /api/punchhv2/login-user': login,
  'POST /api/punchhv2/login': login,
  'POST /api/punchhv2/create': create,
  'POST /api/punchhv2/facebook': ({ body }) =>
    signIn(socialGuest('facebook', body.user.facebook_access_token)),
  'POST /api/apple/signin': ({ body }) => {
    const { external_source_id, first_name, last_name } = body.user;
    return signIn(socialGuest('apple', external_source_id, { first_name, last_name }));
  },
  'GET /api/punchhv2/user': (call) => ({ user: member(call).profile }),
  'DELETE /api/user': (call) => {
    removeGuest(member(call));
    return {};
  },
  'PUT /api/punchhv2/update': (call) => {
    const guest = member(call);
    update(guest, call.body.user);
    return { user: guest.profile };
  },
  'POST /api/punchhv2/password': sendPasswordReset,
  'POST /api/punchhv2/user/migrate': ({ body, origin }) => {
    const { email, password, ...profile } = body.user;
    const guest = findGuest(email);
    const errors = !guest?.awaitsMigration
      ? { email: ['There is no account to move for this e-mail address.'] }
      : guest.password === password && { password: ['Please choose a new password.'] };
    if (errors || !guest) refuseLoyalty({ error: { errors } });
    Object.assign(guest, { password, awaitsMigration: false });
    Object.assign(guest.profile, profile);
    sendVerification(guest, origin);
    return signIn(guest);
  },
  'POST /api/punchhv2/users/send_verification_email': (call) => {
    sendVerification(member(call), call.origin);
    return {};
  },
  'GET /api/verify-email/:email': ({ params }) => {
    const guest = findGuest(params['email']) ?? refuse('We don’t know this e-mail address.', 0, 404);
    guest.profile.email_verified = true;
    return new Reply(200, 'Thank you, your e-mail address is verified.');
  },
};
