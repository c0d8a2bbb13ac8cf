/** The guests, and who of them is signed in. */
import { randomUUID } from 'node:crypto';
import type { Call } from '../server/frame.ts';
import type { GiftCard } from '../wallet/gift-cards.ts';
import type { FavouriteOrder } from './guest-lists.ts';
import type { Order } from '../baskets/orders.ts';
import { refuse, refuseLoyalty } from '../server/refusals.ts';
import type { HistoryEvent, WalletReward } from '../loyalty/rewards.ts';
import type { AddressRecord } from '../server/records.ts';

export interface PaymentCard {
  uuid: string;
  preferred: boolean;
  /** The backend doesn't let the guest remove it from the account. */
  isLocked?: boolean;
  /** Its bank refuses to fund the stored-value card. */
  isDeclined?: boolean;
  card_details: { card_type: string; cc_4: string; expiry_month: string; expiry_year: string };
}

/** The loyalty fields that an account starts with. Further fields are kept as the app sent them. */
interface NewProfile {
  email?: string;
  first_name?: string | null;
  last_name?: string | null;
  phone?: string | null;
  email_verified?: boolean;
  favourite_store_numbers?: string | null;
  [other: string]: unknown;
}

interface Profile extends NewProfile {
  user_id: number;
  user_as_qrcode: string;
}

export interface Guest {
  userguid: string;
  password: string;
  /** Has an account from the brand's former app and sets a new password before the first sign-in. */
  awaitsMigration: boolean;
  /** The guest as the loyalty service writes it; names, e-mail and phone of the ordering account come from here. */
  profile: Profile;
  contactOptions: Record<string, string>;
  /** Newest first. */
  orders: Order[];
  favouriteOrders: FavouriteOrder[];
  favouriteRestaurants: number[];
  addresses: (AddressRecord & { id: number })[];
  savedProducts: { id: number }[];
  cards: PaymentCard[];
  /** Gift cards that the ordering account keeps beside its credit cards. */
  giftCardAccounts: { id: number; number: string; balance: number }[];
  storedValueCard?: GiftCard;
  /** Points on their way to the next banked dollars; they also buy rewards. */
  points: number;
  lifetimePoints: number;
  bankedDollars: number;
  bankedDollarsExpireAt?: string;
  rewards: WalletReward[];
  history: HistoryEvent[];
}

interface Session {
  guest: Guest;
  /** Names the guest in the ordering backend's paths. */
  authtoken: string;
  /** Names the guest in the loyalty service's headers. */
  bearer: string;
}

const guests: Guest[] = [];
const sessions: Session[] = [];
let lastId = 70_000;

/** A number no other record has. */
export const nextId = () => ++lastId;

export const sameEmail = (a: unknown, b: unknown) => String(a).toLowerCase() === String(b).toLowerCase();
export const guestWith = (email: unknown) => guests.find((guest) => sameEmail(guest.profile.email, email));

/** A new account: nothing in it yet, and its e-mail address not verified. */
export function addGuest(profile: NewProfile, password: string = randomUUID()): Guest {
  const id = nextId();
  const guest: Guest = {
    userguid: randomUUID(),
    password,
    awaitsMigration: false,
    profile: {
      user_id: id,
      first_name: null,
      last_name: null,
      phone: null,
      birthday: null,
      anniversary: null,
      zip_code: null,
      email_verified: false,
      terms_and_conditions: true,
      marketing_email_subscription: false,
      marketing_pn_subscription: false,
      sms_subscription: false,
      favourite_location_ids: null,
      favourite_store_numbers: null,
      user_as_qrcode: `VELLANI${id}`,
      ...profile,
    },
    contactOptions: { followups: 'true', upsell: 'true', emailreceipts: 'true', optin: 'false' },
    orders: [],
    favouriteOrders: [],
    favouriteRestaurants: [],
    addresses: [],
    savedProducts: [],
    cards: [],
    giftCardAccounts: [],
    points: 0,
    lifetimePoints: 0,
    bankedDollars: 0,
    rewards: [],
    history: [],
  };
  guests.push(guest);
  return guest;
}

export function removeGuest(guest: Guest) {
  guests.splice(guests.indexOf(guest), 1);
  for (const session of sessions.filter((open) => open.guest === guest)) close(session);
}

export function openSession(guest: Guest): Session {
  const session = { guest, authtoken: randomUUID(), bearer: randomUUID() };
  sessions.push(session);
  return session;
}

const close = (session: Session) => sessions.splice(sessions.indexOf(session), 1);

/** The open session of a token of either kind. */
export const sessionOf = (token: unknown) =>
  sessions.find((session) => session.authtoken === token || session.bearer === token);

export function signOut(authtoken: string) {
  const session = sessionOf(authtoken);
  if (session) close(session);
}

/** The guest whose ordering token a path, query or body carries. */
export const guestOf = (authtoken: unknown): Guest =>
  sessionOf(authtoken)?.guest ?? refuse('Your session has ended. Please sign in again.', 101, 401);

/** As `guestOf`, for calls that also work without a guest. */
export const guestOrNobody = (authtoken: unknown) => (authtoken ? guestOf(authtoken) : undefined);

/** The guest whose loyalty token a request's header carries. */
export const member = (call: Call): Guest =>
  sessionOf(call.bearer)?.guest ??
  refuseLoyalty({ error: 'You need to sign in or sign up before continuing.' }, 401);
