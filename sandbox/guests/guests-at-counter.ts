/** Guests who pay with their code in the restaurant. */
import { earn, give, remember } from '../loyalty/rewards.ts';
import { daysAhead } from '../server/times.ts';
import { saveCard } from '../wallet/wallet.ts';
import { addGuest, type Guest } from './people.ts';

/** Has scan to pay switched on in the profile, banked dollars that expire, and three pages of points earned and spent. */
function sam(email: string): Guest {
  const profile = {
    first_name: 'Sam',
    last_name: 'Adeyemi',
    email,
    phone: '7735550150',
    email_verified: true,
  };
  const guest = addGuest({ ...profile, profile_field_answers: { scan_settings: 'true' } }, 'Welcome1!');
  const expiry_year = String(new Date().getFullYear() + 3).slice(-2);
  saveCard(guest, { card_type: 'VIC', cc_4: '6120', expiry_month: '04', expiry_year }, true);
  give(guest, 401, 10);

  for (let week = 23; week > 0; week--) {
    const when = new Date(daysAhead(-7 * week));
    const redeem = (description: string, event_value: string) =>
      remember(guest, { event_type: 'Redemption', description, event_value }, when);
    if (week % 10 === 3) redeem('Free Soft Serve', '-1500 punches');
    else if (week === 6) redeem('$3 Off Any Bowl', '(0)');
    else earn(guest, 9 + ((week * 1.35) % 11), week % 2 ? 'Vellani Lakeview' : 'Vellani Bucktown', when);
  }
  return Object.assign(guest, { bankedDollars: 6, bankedDollarsExpireAt: daysAhead(45) });
}

export const guestsAtCounter = { sam };
