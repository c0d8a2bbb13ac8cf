import { HTTP_INTERCEPTORS } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { filter, pairwise } from 'rxjs';
import { type Exchange, FlakyNetwork, seededRandom } from '../../../testing/flaky-network';
import { HeadlessApp, allModes, newRegular, pickupOnly } from '../../../testing/headless-app';
import { paymentFor } from '../../../testing/payment';
import { OloOrderingService } from '../../core/clients/ordering-client';
import type { Basket } from '../../core/models/basket/basket';
import { CustomField } from '../../core/models/basket/basket-parts';
import { BasketProduct } from '../../core/models/basket/basket-product';
import { environment } from '../../core/settings/environment';
import { guestIdentity } from '../app/guest-identity';
import { ChangeNotice } from '../notices/change-notice';
import { RootStore } from '../root-state';

/** `SEEDS=1-600` runs other or more sequences. */
const [firstSeed, lastSeed] = (process.env['SEEDS'] ?? '1-10').split('-').map(Number);
const seeds = Array.from({ length: lastSeed - firstSeed + 1 }, (_, index) => firstSeed + index);

const sellsNoJuice = 2203;
const juice = 'Apple Juice Box';
const cookie = 'One Very Good Cookie';

/** Lines are told apart by their special instructions, which survive moves and re-creations. */
type Lines = { products?: { specialinstructions: string | null }[] };
const tagsOf = (basket?: Lines | null) => basket?.products?.map((line) => line.specialinstructions) ?? [];

/** What the guest chooses apart from the lines: how it is read from the basket, and how the guest hears of its loss. */
const aspects = {
  tip: { read: ({ tip }: Basket): unknown => tip, told: /tip is no longer|takes no tips/ },
  code: { read: ({ coupon }: Basket) => coupon?.couponcode, told: /promo code or reward is no longer/ },
  mode: { read: ({ deliverymode }: Basket) => deliverymode, told: /order is now set for/ },
  time: { read: ({ timewanted }: Basket) => timewanted?.hour, told: /couldn’t keep the time/ },
  answer: { read: ({ customfields }: Basket) => customfields?.[0]?.value, told: /answer this again/ },
};
type Aspect = keyof typeof aspects;

/** A guest who does things at random, and an account of what that guest may rely on. */
class RandomVisit {
  readonly app: HeadlessApp;
  readonly violations: string[] = [];
  readonly log: string[] = [];

  private readonly random: () => number;
  private network: FlakyNetwork;
  private readonly exchanges: Exchange[] = [];
  /** The names of the lines that were added and must still be there, by tag. */
  private readonly expected = new Map<string, string>();
  /** What the guest chose and saw accepted. */
  private readonly chosen = new Map<Aspect, unknown>();
  /** The tags of the lines that the guest removed and saw disappear. */
  private readonly removed = new Set<string | null>();
  /** What the guest was told during this round. */
  private told: string[] = [];
  /** Everybody who was signed in during this round. */
  private guestsOfRound = new Set<unknown>();
  /** Whose session each of the ordering backend's tokens stands for. */
  private readonly members = new Map<unknown, unknown>();
  private tags = 0;
  private movesUnderWay = 0;
  private readonly member = newRegular();

  constructor(seed: number) {
    this.random = seededRandom(seed);
    this.network = this.connect(seed);
    this.app = new HeadlessApp([{ provide: HTTP_INTERCEPTORS, useFactory: () => this.network, multi: true }]);
    this.listen();
  }

  async run(): Promise<void> {
    await this.start();
    await this.add();
    this.network.faultRate = this.pick([0, 0.05, 0.1, 0.2]);
    for (let round = 0; round < 8; round++) await this.playRound();
  }

  /** One to four steps that overlap, sometimes cut short by a restart. */
  private async playRound(): Promise<void> {
    const { start, add, change, remove, move, signIn, signOut, checkout, read, choose } = this;
    const steps = Object.entries({
      start,
      add,
      addMore: add,
      choose,
      chooseMore: choose,
      change,
      remove,
      move,
      signIn,
      signOut,
      checkout,
      read,
    });
    const firstExchange = this.exchanges.length;
    this.app.actions.closeAlertModal();
    this.told = [];
    this.guestsOfRound = new Set([this.guest]);
    const pending: Promise<void>[] = [];
    for (let count = this.pick([1, 1, 2, 3, 4]); count > 0; count--) {
      const [name, step] = this.pick(steps);
      pending.push(this.perform(name, step));
      await new Promise((resolve) => setTimeout(resolve, this.pick([0, 0, 10, 40])));
    }
    if (this.random() < 0.2) {
      if (this.random() < 0.5) await Promise.all(pending);
      pending.push(this.perform('restart', this.restart));
    }
    // A promise that never settles fails the test by its time limit.
    await Promise.all(pending);
    await vi.dynamicImportSettled();
    await this.checkBag(this.exchanges.slice(firstExchange));
  }

  private async perform(name: string, step: () => Promise<unknown>): Promise<void> {
    this.log.push(`> ${name}`);
    const outcome = await step().then(
      () => 'done',
      () => 'failed',
    );
    this.log.push(`< ${name} ${outcome}`);
    // After a move that fails or is cut off, the guest is asked to check the order: the new restaurant may have no juice,
    // offer another way of picking up, or be closed at that time.
    if (outcome === 'failed' && ['start', 'move', 'restart'].includes(name)) {
      this.told.push(juice);
      this.chosen.delete('mode');
      this.chosen.delete('time');
    }
  }

  private readonly start = () => this.app.actions.getLocation(this.app.state.basket?.vendorid ?? allModes);

  private readonly add = async () => {
    const [tag, name] = [`line ${++this.tags}`, this.pick([juice, cookie])];
    await this.app.actions.addToBasket(
      [new BasketProduct({ ...this.app.line(name), specialinstructions: tag })],
      null,
      this.random() < 0.2,
    );
    this.expected.set(tag, name);
  };

  private readonly change = async () => {
    const line = this.pick(this.app.state.basket?.products ?? []);
    if (line) await this.app.actions.updateInBasket([new BasketProduct({ ...line, quantity: 2 })]);
  };

  private readonly choose = async () => {
    const { actions, state } = this.app;
    const basket = state.basket!;
    const mode = this.pick(['pickup', 'curbside', 'drivethru']);
    const hour = this.pick([12, 13]);
    const tip = this.pick([2, 3]);
    const [question] = basket.customfields ?? [];
    const answer = new CustomField({ ...question, value: this.pick(['Red', 'Blue']) });
    const tomorrow = basket.getCurrentTime().plus({ days: 1 }).set({ hour, minute: 0 });
    const [aspect, value, send] = this.pick<[Aspect, unknown, () => Promise<void>]>([
      ['tip', tip, () => actions.applyTip(0, tip)],
      ['code', 'WELCOME10', () => actions.applyCoupon('WELCOME10')],
      ['mode', mode, () => actions.setDeliveryMode(mode)],
      ['time', hour, () => actions.setTimeWanted(tomorrow)],
      ['answer', answer.value, () => actions.setCustomField(answer, basket.id)],
    ]);
    // Not every restaurant asks.
    if (aspect === 'answer' && !question) return;
    // Until it is accepted, and after a failure, the guest can't rely on either value.
    this.chosen.delete(aspect);
    await send();
    // The app lets nobody choose while the order moves, so what the order loses then is not told.
    if (this.movesUnderWay) this.chosen.delete(aspect);
    else this.chosen.set(aspect, value);
  };

  private readonly remove = async () => {
    const line = this.pick(this.app.state.basket!.products!);
    this.told.push(`${line.specialinstructions} removed`);
    await this.app.actions.deleteFromBasket(line);
    if (!tagsOf(this.app.state.basket).includes(line.specialinstructions))
      this.removed.add(line.specialinstructions);
  };

  private readonly move = async () => {
    this.movesUnderWay++;
    await this.app.actions.waitForBasketTurns();
    const { basket: before } = this.app.state;
    const id = this.pick([allModes, pickupOnly, sellsNoJuice]);
    await (
      this.random() < 0.5 ? this.app.actions.getLocation(id) : this.app.actions.transferBasket(id)
    ).finally(() => {
      this.movesUnderWay--;
      TestBed.inject(ChangeNotice).tellMove(before, {});
    });
  };

  private readonly read = () => this.app.actions.refreshBasket();

  /** Mostly the same member. */
  private readonly signIn = () => this.app.signIn(this.random() < 0.8 ? this.member : newRegular());

  private readonly signOut = () => this.app.actions.userLoggedOut();

  private readonly checkout = async () => {
    const basket = this.app.state.basket!;
    const payment = paymentFor(basket);
    const ordering = TestBed.inject(OloOrderingService);
    const submit = this.pick([undefined, () => ordering.multiplePayments(basket, payment)]);
    const { actions } = this.app;
    for (let presses = this.pick([1, 2]); presses > 0; presses--) {
      await actions.checkout(payment, submit).catch((failure) => {
        if (this.isKnownAsPaid(basket.id)) this.report('A paid order was reported as failed.');
        throw failure;
      });
      if (this.app.state.basket?.id !== basket.id) return;
    }
  };

  private readonly restart = async () => {
    // Notices are loaded when they are needed, and nobody reloads before one can show.
    await vi.dynamicImportSettled();
    const { faultRate } = this.network;
    this.network.cutOff();
    this.network = Object.assign(this.connect(this.exchanges.length), { faultRate });
    this.app.restart();
    this.listen();
    const { actions } = this.app;
    await actions.refreshAuthentication();
    await actions.refreshLocation();
    await actions.refreshBasket();
  };

  private checkRequest({ call }: Exchange): void {
    const [, id] = /^(?:POST|PUT|DELETE) \/(?:baskets|pci\/submit)\/([\w-]{36})/.exec(call) ?? [];
    const owner = id && this.ownerOf(id);
    const isSubmit = call.includes('submit');
    if (isSubmit && this.isKnownAsPaid(id)) this.report('A paid basket was submitted again.');
    // A change that the owner began before leaving may run to its end, and so may a sign-in's re-creation.
    const hadLeft = !this.guestsOfRound.has(owner);
    if (owner && owner !== this.guest && (isSubmit || hadLeft))
      this.report(`A former guest's basket was used: ${call}`);
  }

  private async checkBag(round: Exchange[]): Promise<void> {
    const { basket, formerGuestBasketId } = this.app.state;
    const owner = basket && this.ownerOf(basket.id);
    if (owner && owner !== this.guest && basket.id !== formerGuestBasketId)
      this.report("A former guest's basket is held unmarked.");

    const atBackend =
      basket && (await (await fetch(`${environment.apiBaseUrl}/baskets/${basket.id}`)).json());
    const ordered = round.flatMap(({ call, reply }) =>
      call.includes('submit') ? tagsOf(reply as Lines) : [],
    );
    const wasRefused = round.some(
      ({ call, fault }) => call.startsWith('GET /baskets') && fault === 'refusal',
    );
    // What became of a submitted basket is told by the watch over the pending submit.
    const isSubmitted = !!this.app.state.pendingSubmit || round.some(({ call }) => call.includes('submit'));
    const isGivenUp = wasRefused && (this.told.includes('bag given up') || isSubmitted);
    if (isSubmitted) this.chosen.clear();
    for (const [tag, name] of this.expected) {
      const isShown = !basket?.products || tagsOf(basket).includes(tag);
      if (isShown && tagsOf(atBackend).includes(tag)) continue;
      this.expected.delete(tag);
      const isTold = this.told.some(
        (text) => text.includes(name) || text === `${tag} removed` || text.includes('another account'),
      );
      if (!isTold && !isGivenUp && !ordered.includes(tag)) this.report(`${tag} (${name}) was lost.`);
    }
    this.checkChoices(basket);
    for (const tag of tagsOf(basket)) if (this.removed.delete(tag)) this.report(`${tag} came back.`);
    // The checkout page replaces a paid basket, unless the guest is quicker.
    if (basket && this.isKnownAsPaid(basket.id) && this.random() < 0.5) {
      this.app.actions.clearBasket();
      this.chosen.clear();
    }
  }

  private checkChoices(basket?: Basket | null): void {
    // Tip and code go with the lines, and everything goes with the bag.
    const isOtherBag = ['bag given up', 'bag of another account'].some((text) => this.told.includes(text));
    if (!basket?.products || isOtherBag) return this.chosen.clear();
    if (basket.isEmpty()) for (const aspect of ['tip', 'code'] as const) this.chosen.delete(aspect);
    // Not every restaurant asks.
    if (!basket.customfields?.length) this.chosen.delete('answer');
    for (const [aspect, value] of this.chosen) {
      const { read, told } = aspects[aspect];
      if (read(basket) === value) continue;
      this.chosen.delete(aspect);
      if (!this.told.some((text) => told.test(text)))
        this.report(`The ${aspect} ${value} became ${read(basket)}.`);
    }
  }

  private connect(seed: number): FlakyNetwork {
    const network: FlakyNetwork = new FlakyNetwork(seededRandom(-seed), (exchange) => {
      if (network !== this.network) return;
      this.checkRequest(exchange);
      this.exchanges.push(exchange);
      this.log.push(`    ${exchange.call} ${exchange.fault ?? ''}`);
    });
    return network;
  }

  private listen(): void {
    const store = TestBed.inject(RootStore);
    store
      .select(({ appState }) => appState.itemsnottransferred)
      .subscribe((names) => this.told.push(...(names ?? [])));
    store
      .select(({ appState }) => appState.alertContent)
      .subscribe((alert) => this.told.push(String(alert?.description)));
    store
      .select(({ appState }) => appState.authentication)
      .subscribe((user) => {
        this.members.set(user?.authtoken, guestIdentity(user));
        this.guestsOfRound.add(this.guest);
      });
    // Another member finds no bag, and is told if there was one.
    store
      .select(({ appState }) => appState.memberId)
      .pipe(filter(Boolean), pairwise())
      .subscribe(() => this.told.push('bag of another account'));
    store
      .select(({ appState }) => appState.errors)
      .subscribe((recorded) => {
        if (recorded && !this.app.state.basket) this.told.push('bag given up');
      });
  }

  private report(violation: string): void {
    this.violations.push(violation);
    this.log.push(`! ${violation}`);
  }

  private get guest() {
    return guestIdentity(this.app.state.authentication);
  }

  private ownerOf(id: string) {
    const creation = this.exchanges.find(({ reply }) => (reply as { id?: string } | undefined)?.id === id);
    return this.members.get((creation?.body as { authtoken?: string } | undefined)?.authtoken);
  }

  private isKnownAsPaid(id: string): boolean {
    return this.exchanges.some(({ call, isDelivered }) => isDelivered && call.endsWith(`submit/${id}`));
  }

  private pick<T>(choices: readonly T[]): T {
    return choices[Math.floor(this.random() * choices.length)];
  }
}

describe('Random steps over a flaky network', () => {
  let visit: RandomVisit;

  beforeEach(() => void vi.spyOn(console, 'error').mockReturnValue());

  afterEach(() => {
    vi.restoreAllMocks();
    visit.app.close();
  });

  it.each(seeds)(
    "lose no line in silence, fail no paid order, use no former guest's basket, and all settle: seed %i",
    async (seed) => {
      visit = new RandomVisit(seed);
      await visit.run();
      expect(visit.violations, visit.log.join('\n')).toEqual([]);
    },
    60_000,
  );
});
