/*
 * Drives a ScanSession against a hand-operated backend and checks the code the page would show,
 * the request bodies, the switch and the kept token. Tests call the session's public methods, then
 * settle requests through Counter, which holds them open until told to answer or refuse. Time is
 * faked, since expiry depends on both timers and the clock, and presetPaying sends its request
 * from a microtask. The kept token lives on the Counter, so a second session in the same test
 * inherits it as a later visit would.
 */
import { LoyaltyAccountBalance, PunchhGiftCard } from '../../../core/models/loyalty/loyalty';
import { PunchhReward } from '../../../core/models/loyalty/punchh-reward';
import { PaymentCard, ScanToken } from '../../../core/models/payment/wallet';
import type { ScanRequest } from '../../../state/wallet/local-api-helper.service';
import type { WalletPayment } from '../../../wallet/payment-rules';
import { type ScanServices, ScanSession } from './scan-session';

const visa = new PaymentCard({ uuid: 'visa' });
const amex = new PaymentCard({ uuid: 'amex' });
/**
 * Separate calls give separate objects with the same uuid, as successive wallet reads do. The
 * session finds a payment in the wallet by uuid, so a changed balance still belongs to the same
 * card.
 */
const storedValue = (balance: number | string) =>
  new PunchhGiftCard({ uuid: 'own', last_fetched_amount: balance });
/**
 * A fresh object per call: chooseReward skips a reward by identity, whereas the expectations
 * compare by content.
 */
const fries = () => new PunchhReward({ reward_id: 42, name: 'Fries' });
const banked = new LoyaltyAccountBalance({ banked_currency: '4.00' });
const byVisa = { client: 'Vellani', payment_type: 'recurring', transaction_token: 'visa' };

const minute = 60_000;
const day = 24 * 60 * minute;
const fromNow = (milliseconds: number) => new Date(Date.now() + milliseconds).toISOString();
/**
 * Even with zero milliseconds this lets pending promises and microtasks run, among them the
 * fitCode that presetPaying queues.
 */
const pass = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds);

/** A backend that answers when told to. A token's code is its request's body, so a test reads what a code carries. */
class Counter implements ScanServices {
  /**
   * Requests stay in the list after they are settled, so its length counts what was asked, index 0
   * is the oldest and -1 the newest.
   */
  readonly requests: {
    body: ScanRequest;
    resolve(token: ScanToken): void;
    reject(failure?: unknown): void;
  }[] = [];
  preferred: WalletPayment | null = null;
  stored: ScanToken | null = null;
  failures = 0;
  hasRedeemed = false;

  issue = (body: ScanRequest) =>
    new Promise<ScanToken>((resolve, reject) => this.requests.push({ body, resolve, reject }));
  store = (token: ScanToken | null) => (this.stored = token);
  findPreferredPayment = () => this.preferred;
  reportFailure = () => this.failures++;
  reloadRewards = () => {};
  isUsedUp = async () => this.hasRedeemed;

  /**
   * The first wait lets a queued fitCode send its request before the list is read; the last lets
   * the session take the token in. The token's type matters to a later visit, which starts with
   * paying on unless the type is banked currency.
   */
  async answer({ index = -1, expires_in = fromNow(5 * minute) } = {}) {
    await pass();
    const { body, resolve } = this.requests.at(index)!;
    const type = body.payment_type ?? 'banked_currency';
    resolve(new ScanToken({ single_scan_code: JSON.stringify(body), expires_in, type }));
    await pass();
  }

  /**
   * The default status counts as a real refusal, after which a renewal looks up whether the reward
   * is used up. Status 0 plays an outage, which says nothing about the reward.
   */
  async refuse(index = -1, status = 422) {
    await pass();
    this.requests.at(index)!.reject({ status });
    await pass();
  }
}

describe('ScanSession', () => {
  let counter: Counter;
  let session: ScanSession;
  const carried = () =>
    session.code() ? (JSON.parse(session.code()!) as ScanRequest) : "the guest's own code";

  // Leaves the first request unanswered. Both wallet calls queue a fitCode, but the second finds
  // its body already requested, so a guest who can pay causes one request. Passing the stored
  // token on makes a repeated call act as the next visit.
  async function begin(cards = [visa, amex], card: PunchhGiftCard | null = null) {
    counter.preferred = card ?? cards[0];
    session = new ScanSession(counter, counter.stored);
    session.followWallet(cards, card);
    session.finishWalletRead({ hasFailed: false });
    await pass();
  }

  async function beginPaying() {
    await begin();
    await counter.answer();
  }

  beforeEach(() => {
    vi.useFakeTimers();
    counter = new Counter();
  });
  afterEach(() => vi.useRealTimers());

  // The read is left unfinished on purpose: until finishWalletRead, followWallet picks the
  // preferred method anew, so the balance falling from 18.4 to 0 moves the payment to the card and
  // changes the body.
  it('pays with the preferred card when the stored value of the last read turns out to be spent', async () => {
    counter.preferred = storedValue(18.4);
    session = new ScanSession(counter);
    session.followWallet([visa], storedValue(18.4));
    await counter.answer();
    counter.preferred = visa;
    session.followWallet([visa], storedValue(0));
    await counter.answer();
    expect(carried()).toEqual({ ...byVisa, tip: '0' });
  });

  it.each<[string, () => void, object]>([
    ['a tip', () => session.chooseTip('2.50'), { ...byVisa, tip: '2.50' }],
    ['a reward', () => session.chooseReward(fries()), { ...byVisa, reward_id: 42, tip: '0' }],
    [
      'the stored-value card and banked dollars',
      () => [session.choosePayment(storedValue(5)), session.chooseReward(banked)],
      {
        client: 'Vellani',
        payment_type: 'GiftCard',
        gift_card_uuid: 'own',
        banked_reward_amount: '4.00',
        tip: '0',
      },
    ],
    [
      'a reward alone once paying is off',
      () => [session.chooseTip('3'), session.chooseReward(fries()), session.switchPaying(false)],
      { reward_id: 42 },
    ],
    [
      'no tip after paying was off',
      () => [session.chooseTip('3'), session.switchPaying(false), session.switchPaying(true)],
      { ...byVisa, tip: '0' },
    ],
    [
      'the preferred card when the chosen one has left the wallet',
      () => [session.choosePayment(amex), session.followWallet([visa], null)],
      { ...byVisa, tip: '0' },
    ],
    [
      'the payment again when the profile switches paying on',
      () => [session.chooseReward(fries()), session.switchPaying(false), session.presetPaying(true)],
      { ...byVisa, reward_id: 42, tip: '0' },
    ],
  ])('carries %s, in whatever order the answers come', async (_, choose, body) => {
    await begin();
    choose();
    await counter.answer();
    // Answers the replaced requests after the newest one. With three requests the order is 2, 0,
    // 1, and the late answers must not displace the code from request 2.
    for (let index = 0; index < counter.requests.length - 1; index++) await counter.answer({ index });
    expect(carried()).toEqual(body);
  });

  // The two rewards differ in identity, so the second choice isn't skipped as a repeat, and the
  // body takes its 9.00 instead of 4.00.
  it('carries the banked dollars as they are when the guest picks them again', async () => {
    await beginPaying();
    session.chooseReward(banked);
    session.chooseReward(new LoyaltyAccountBalance({ banked_currency: '9.00' }));
    await counter.answer();
    expect(carried()).toMatchObject({ banked_reward_amount: '9.00' });
  });

  // The copied card has the same uuid and so yields the same body, null equals the current reward,
  // and the token is still live. The new stored value doesn't take over, because the wallet read
  // is complete.
  it('asks once for a guest with a card, and not again for what changes nothing', async () => {
    await beginPaying();
    session.followWallet([new PaymentCard(visa)], storedValue(10));
    session.chooseReward(null);
    session.checkScanStillValid();
    await pass();
    expect(counter.requests).toHaveLength(1);
  });

  it.each([0, '0.00'])('leaves paying off for a stored-value card that holds %j', async (balance) => {
    await begin([], storedValue(balance));
    expect([session.isSwitchKnown(), session.isScanToggled()]).toEqual([true, false]);
    expect([session.needsSetUp(), counter.requests]).toEqual([true, []]);
  });

  // The wallet itself turns paying on, and the guest turns it off again. The last expectation
  // therefore rests on the guest's decision, as no wallet read has finished.
  it('knows the switch only from the wallet, unless the guest has moved it before', () => {
    session = new ScanSession(counter);
    expect(session.isSwitchKnown()).toBe(false);
    session.followWallet([visa], null);
    session.switchPaying(false);
    expect(session.isSwitchKnown()).toBe(true);
  });

  // A tip needs a payment or a reward beside it, so with neither the body stays empty rather than
  // carrying a tip of 0.
  it('sends an empty body for a guest who switches on without a way to pay', async () => {
    await begin([]);
    session.switchPaying(true);
    await counter.answer();
    expect([session.isScanToggled(), carried()]).toEqual([true, {}]);
  });

  // An empty first part would turn paying off if it counted as the whole wallet. The guest's flip
  // holds until the read is complete, by which time the stored value has arrived.
  it('stays on for a guest who switched on before the wallet brought the stored-value card', async () => {
    session = new ScanSession(counter);
    session.switchPaying(true);
    session.followWallet([], null);
    counter.preferred = storedValue(5);
    session.followWallet([], storedValue(5));
    session.finishWalletRead({ hasFailed: false });
    await counter.answer();
    expect(carried()).toMatchObject({ gift_card_uuid: 'own' });
  });

  it.each([
    ['the whole wallet prefers', () => {}, { gift_card_uuid: 'own' }],
    ['the guest has chosen meanwhile', () => session.choosePayment(amex), { transaction_token: 'amex' }],
  ])('pays with what %s, in whatever parts the wallet arrives', async (_, choose, body) => {
    session = new ScanSession(counter);
    counter.preferred = visa;
    session.followWallet([visa, amex], null);
    choose();
    counter.preferred = storedValue(5);
    session.followWallet([visa, amex], storedValue(5));
    session.finishWalletRead({ hasFailed: false });
    await counter.answer();
    expect(carried()).toMatchObject(body);
  });

  // The request with the tip is still open when paying goes off. Its late answer must not be
  // stored, and the finished wallet read must not turn the switch on again.
  it('shows no paying code from the moment that paying is off, whatever arrives later', async () => {
    await beginPaying();
    session.chooseTip('3');
    session.switchPaying(false);
    await counter.answer();
    session.finishWalletRead({ hasFailed: false });
    await pass();
    expect([session.isScanToggled(), session.isBusy(), counter.stored]).toEqual([false, false, null]);
  });

  it('ignores the failure of a request that a newer one has replaced', async () => {
    await begin();
    session.chooseTip('1');
    await counter.refuse(0);
    expect([counter.failures, session.isScanToggled(), session.isBusy()]).toEqual([0, true, true]);
  });

  // No token was held before the failure, so there is no retry. The text 9000 is a case of its own
  // because JavaScript's Date would accept it as the year 9000.
  it.each<[string, () => Promise<void>]>([
    ['is refused', () => counter.refuse()],
    ['has expired on arrival', () => counter.answer({ expires_in: fromNow(-1000) })],
    ['has an expiry that cannot be read', () => counter.answer({ expires_in: 'soon' })],
    ['has a duration for an expiry', () => counter.answer({ expires_in: '9000' })],
  ])('switches paying off and asks no more when a token %s', async (_, fail) => {
    await begin();
    await fail();
    await pass(day);
    expect([counter.failures, counter.requests.length, session.isScanToggled()]).toEqual([1, 1, false]);
    expect(carried()).toBe("the guest's own code");
  });

  // The first code was still held when the reward's request failed, which earns one retry without
  // payment. That failure cleared the code, so the second finds none and deselects the reward:
  // three requests in total.
  it('tries a reward once by itself after a failure, then deselects it', async () => {
    await beginPaying();
    session.chooseReward(fries());
    await counter.refuse();
    expect([counter.requests.at(-1)!.body, carried()]).toEqual([{ reward_id: 42 }, "the guest's own code"]);
    await counter.refuse();
    expect([counter.requests.length, session.selectedReward()]).toEqual([3, null]);
  });

  describe('whose code with a reward runs out', () => {
    const byVisaAlone = { ...byVisa, tip: '0' };

    // Ends with the renewal open: the token lasts one minute, and its expiry makes the session ask
    // again with the same choices.
    beforeEach(async () => {
      await begin();
      session.chooseReward(fries());
      await counter.answer({ expires_in: fromNow(minute) });
      await pass(minute);
      expect(counter.requests.at(-1)!.body).toEqual({ ...byVisaAlone, reward_id: 42 });
    });

    // Dropping the reward sends a new request before the refusal is passed on, so the refusal
    // belongs to a replaced request and isn't reported.
    it('drops a reward that the register has redeemed, and keeps paying', async () => {
      counter.hasRedeemed = true;
      await counter.refuse();
      await counter.answer();
      expect([carried(), session.selectedReward(), counter.failures]).toEqual([byVisaAlone, null, 0]);
    });

    // The expired token still counts as held, so the failed renewal is reported, paying goes off
    // and the reward is requested by itself.
    it('keeps a reward that is still there', async () => {
      await counter.refuse();
      await counter.answer();
      expect([carried(), session.selectedReward(), counter.failures]).toEqual([
        { reward_id: 42 },
        fries(),
        1,
      ]);
    });

    // The reward counts as redeemed here, yet an outage must not lead to that lookup. Nothing is
    // retried until checkScanStillValid finds a selected reward without a token.
    it('keeps the reward through an outage, and asks again when the guest comes back', async () => {
      counter.hasRedeemed = true;
      await counter.refuse(-1, 0);
      expect([session.selectedReward(), session.isBusy(), counter.failures]).toEqual([fries(), false, 1]);
      session.checkScanStillValid();
      await counter.answer();
      expect(carried()).toEqual({ reward_id: 42 });
    });
  });

  // Forty days are 3,456,000,000 ms, above the 2,147,483,647 ms that one JavaScript timer can
  // hold; a longer delay would fire at once. After expiry the old code stays up while the renewal
  // is open.
  it.each([5000, 40 * day])('renews a token after its %d ms, and shows it until then', async (lifetime) => {
    await begin();
    await counter.answer({ expires_in: fromNow(lifetime) });
    await pass(lifetime - 1);
    expect(counter.requests).toHaveLength(1);
    await pass(1);
    expect([counter.requests.length, carried()]).toEqual([2, { ...byVisa, tip: '0' }]);
  });

  // Moving the clock fires no timers, so the check itself must notice the expiry. The second check
  // finds a request pending and adds none.
  it('renews a token once that expired while timers stood still', async () => {
    await beginPaying();
    vi.setSystemTime(Date.now() + 10 * minute);
    session.checkScanStillValid();
    session.checkScanStillValid();
    expect(counter.requests).toHaveLength(2);
  });

  // The token stored before the end must survive it, because the next visit shows it at once. Even
  // the failed wallet read, which turns paying off, must not clear it.
  it('neither asks nor stores after its end', async () => {
    await beginPaying();
    const kept = counter.stored;
    session.chooseTip('3');
    session.end();
    await counter.answer();
    session.chooseReward(fries());
    session.finishWalletRead({ hasFailed: true });
    await pass(day);
    expect([counter.requests.length, counter.stored]).toEqual([2, kept]);
  });

  it("shows the last visit's code at once, and replaces it with one without that visit's tip", async () => {
    await begin();
    session.chooseTip('3');
    await counter.answer();
    session.end();
    await begin();
    expect([session.isScanToggled(), session.isBusy(), carried()]).toEqual([
      true,
      true,
      { ...byVisa, tip: '3' },
    ]);
    await counter.answer();
    expect(carried()).toEqual({ ...byVisa, tip: '0' });
  });
});
