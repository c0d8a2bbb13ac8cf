/** Guests whose cards and stored value show every state that the wallet knows. */
import { move } from '../wallet/gift-cards.ts';
import { saveCard, storedValueCardOf } from '../wallet/wallet.ts';
import { addGuest, type Guest } from './people.ts';

const member = (first_name: string, last_name: string, email: string) =>
  addGuest({ first_name, last_name, email, phone: '7735550130', email_verified: true }, 'Welcome1!');

function addCard(guest: Guest, card_type: string, cc_4: string, preferred = false) {
  const expiry_year = String(new Date().getFullYear() + 2).slice(-2);
  return saveCard(guest, { card_type, cc_4, expiry_month: '06', expiry_year }, preferred);
}

/** Has neither a saved card nor a stored-value card. */
const mia = (email: string) => member('Mia', 'Castellano', email);

/** Has $4.50, which is below the threshold, and a Discover card that is declined when it is charged. */
function noah(email: string): Guest {
  const guest = member('Noah', 'Brandt', email);
  addCard(guest, 'NVC', '9995').isDeclined = true;
  addCard(guest, 'VIC', '1881', true);
  move(storedValueCardOf(guest), 4.5, 'Increment', 'Gift Card');
  return guest;
}

/** Has an empty stored-value card and no saved card. */
function olga(email: string): Guest {
  const guest = member('Olga', 'Marchenko', email);
  storedValueCardOf(guest);
  return guest;
}

/** Has $32 and auto-reload on. */
function omar(email: string): Guest {
  const guest = member('Omar', 'Haddad', email);
  const storedValue = storedValueCardOf(guest);
  move(storedValue, 32, 'Increment', 'Vellani App');
  storedValue.auto_reload_enabled = true;
  storedValue.gc_user_auto_reload_preferred_payment = addCard(guest, 'MCC', '2260', true).uuid;
  return guest;
}

export const guestsWithWallets = { mia, noah, olga, omar };
