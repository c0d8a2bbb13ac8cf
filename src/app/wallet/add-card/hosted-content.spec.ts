/*
 * Checks when a kept page is reused and what storage holds afterwards. The clock stands still, so
 * both limits can be tested at their exact edge.
 */
import { TestBed } from '@angular/core/testing';
import { LocalApiHelperService } from '../../state/wallet/local-api-helper.service';
import { HostedContent } from './hosted-content';

const now = 1_900_000_000;
const liveSession = JSON.stringify({ expiresAt: now * 1000 + 1 });

beforeEach(() => vi.useFakeTimers({ now: now * 1000 }));
afterEach(() => {
  vi.useRealTimers();
  localStorage.clear();
});

// An age of 599 seconds is fresh, 600 is not, and a session that expires this very millisecond is
// over. A missing start counts as 0, a missing session fails to parse, and "{}" gives an undefined
// expiry, with which no comparison holds. A new page also removes the old session.
it.each([
  { start: now - 599, session: liveSession, content: 'kept' },
  { start: now - 600, session: liveSession, content: 'new' },
  { start: null, session: liveSession, content: 'new' },
  { start: now - 10, session: null, content: 'new' },
  { start: now - 10, session: '{}', content: 'new' },
  { start: now - 10, session: JSON.stringify({ expiresAt: now * 1000 }), content: 'new' },
])(
  'gives the $content page for a start of $start and the session $session',
  async ({ start, session, content }) => {
    TestBed.overrideProvider(LocalApiHelperService, {
      useValue: { getNewCreditCardIFrame: async () => 'new' },
    });
    localStorage.setItem('ccIframe', 'kept');
    if (start) localStorage.setItem('ccIframe_session_start', String(start));
    if (session) localStorage.setItem('NRBA_SESSION', session);

    expect(await TestBed.inject(HostedContent).get()).toBe(content);
    expect(
      ['ccIframe', 'ccIframe_session_start', 'NRBA_SESSION'].map((key) => localStorage.getItem(key)),
    ).toEqual(content === 'kept' ? ['kept', String(start), session] : ['new', String(now), null]);
  },
);
