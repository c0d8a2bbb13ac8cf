/** Verified guests without a stored-value card, for the checkout's other ways to pay. */
import { saveCard } from '../wallet/wallet.ts';
import { addGuest, type Guest, nextId } from './people.ts';

const card = (card_type: string, cc_4: string) => ({
  card_type,
  cc_4,
  expiry_month: '09',
  expiry_year: String(new Date().getFullYear() + 3).slice(-2),
});

function guestWithCard(first_name: string, last_name: string, email: string, phone: string): Guest {
  const guest = addGuest({ first_name, last_name, email, phone, email_verified: true }, 'Welcome1!');
  saveCard(guest, card('VIC', '1881'), true);
  return guest;
}

/** Has a second card, with which every order is refused. */
function eli(email: string): Guest {
  const guest = guestWithCard('Eli', 'Novak', email, '7735550121');
  saveCard(guest, card('MCC', '9995'), false);
  return guest;
}

/** Has a saved gift card of $12.50, which the billing schemes offer. */
function fay(email: string): Guest {
  const guest = guestWithCard('Fay', 'Adeyemi', email, '7735550122');
  guest.giftCardAccounts.push({ id: nextId(), number: '6035710000004410', balance: 12.5 });
  return guest;
}

export const guestsAtCheckout = { eli, fay };
