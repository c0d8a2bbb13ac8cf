/** Guests whose wallets show every kind of reward. */
import { activate, give } from '../loyalty/rewards.ts';
import { addGuest, type Guest } from './people.ts';

/** Has two activated rewards, one for online orders only, and one without picture and expiry. One point is missing. */
function priya(email: string): Guest {
  const profile = {
    first_name: 'Priya',
    last_name: 'Raman',
    email,
    phone: '7735550140',
    email_verified: true,
  };
  const guest = addGuest(profile, 'Welcome1!');

  activate(guest, give(guest, 401, 7).reward_id);
  const { redemption } = activate(guest, give(guest, 404, 12).reward_id);
  if (redemption) redemption.redeemed_value = '$5';
  give(guest, 405, 21, 'online_only');
  give(guest, 406, 0).expiring_at = null;

  return Object.assign(guest, { points: 2499, lifetimePoints: 9999, bankedDollars: 4.5 });
}

export const guestsWithRewards = { priya };
