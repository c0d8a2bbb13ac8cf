/*
 * Logs a newly named guest in over plain HTTP and merges the card into that guest's account. The
 * login comes first because its token authorizes the merge.
 */
import { environment } from '../app/core/settings/environment';
import { newRegular } from './headless-app';

/** Empties a gift card or stored-value card past the app, as paying at a register does. */
export async function spendElsewhere({ card_number, epin }: { card_number: string; epin: string }) {
  const send = async (path: string, body: object, token?: string) => {
    const headers = {
      'Content-Type': 'application/json',
      ...(token && { Authorization: `Bearer ${token}` }),
    };
    const url = `${environment.apiBaseUrl}/punchhv2/${path}`;
    const reply = await fetch(url, { method: 'POST', headers, body: JSON.stringify(body) });
    // `fetch` also resolves on error statuses, so a refused merge would otherwise pass unnoticed.
    if (!reply.ok) throw new Error(await reply.text());
    return reply.json();
  };
  const { access_token } = await send('login', { user: newRegular('mia') });
  await send('gift_cards/merge', { card_number, epin }, access_token.token);
}
