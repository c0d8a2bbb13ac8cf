import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Subscription, skip, take } from 'rxjs';
import { extractErrorMessage, provesNothing } from '../../core/http/failures';
import { Basket } from '../../core/models/basket/basket';
import { BasketProduct } from '../../core/models/basket/basket-product';
import { listedLines } from '../../core/models/basket/listed-lines';
import { sameId } from '../../core/models/ids';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { compareOrders, contentsOf, findMissingLines } from '../../core/ordering/order-contents';
import { calendarText } from '../../core/time/calendar-text';
import { getNow } from '../../core/time/store-time';
import { type StartNote, dropStartNote, keepStartNote, readStartNote } from '../persistence/start-note';
import { RootStore } from '../root-state';
import { HeadsUp } from './heads-up';

type MaybeBasket = Basket | null | undefined;

/** What goes without saying, or is known about the rest. */
export interface KnownChanges {
  /** The guest has chosen the restaurant. */
  isPlaceAsked?: boolean;
  /** The guest has chosen how to get the order. */
  isHandoffAsked?: boolean;
  /** Lines that the guest has agreed to leave out. */
  agreedRemovals?: BasketProduct[];
  /** The restaurant whose menu lacks the lines that are gone. */
  notSoldAt?: Restaurant;
  /** The backend's refusals on the way. */
  refusals?: unknown[];
}

const pickupLabels: Record<string, string> = {
  [Basket.MODE_PICKUP]: 'Order_Start.now_pickup',
  [Basket.MODE_CURBSIDE]: 'Order_Start.now_curbside',
  [Basket.MODE_DRIVE_THRU]: 'Order_Start.now_drive_thru',
};

/**
 * Tells the guest what has become of an order that was moved, re-created or put back. It compares the order with the one
 * before, so nothing depends on the step in which a line or the time got lost. Nothing changed, nothing is said.
 */
@Injectable({ providedIn: 'root' })
export class ChangeNotice {
  private readonly store = inject(RootStore);
  private readonly headsUp = inject(HeadsUp);
  private readonly translate = inject(TranslateService);

  /** For the basket that shows what became of the last start. */
  private wait = Subscription.EMPTY;

  tellChanges(before: MaybeBasket, now: MaybeBasket, known: KnownChanges = {}): void {
    const changes = this.describeChanges(before, now, known);
    const isAllLost = !!before?.products?.length && !now?.products?.length;
    const subTitle = this.text('Common.Labels.the_following_updates_have_been_made');
    this.headsUp.tell(
      [...(known.refusals ?? []).map(extractErrorMessage), ...changes],
      known.notSoldAt && !isAllLost ? { subTitle } : {},
    );
  }

  /** For an order that has gone where the guest wanted it. What the state has recorded on the way is told and cleared. */
  tellMove(before: MaybeBasket, known: KnownChanges = {}): void {
    const { basket, errors } = this.store.getValue().appState;
    this.tellChanges(before, basket, { isPlaceAsked: true, refusals: [errors].flat(), ...known });
    this.store.dispatch('CLEAR_NON_TRANSFERABLE', null);
    this.store.dispatch('SET_ERRORS', null);
  }

  /** For changes to a placed order whose guest's session ended before they were sent. */
  tellDroppedChanges(): void {
    this.headsUp.tell([this.text('Order_Start.changes_dropped')]);
  }

  /** For a basket that the backend has given up, with its reason if that is meant for the guest. */
  tellLoss(basket: Basket, reason?: string | null): void {
    const isUnknown = !basket.products && basket.hasLines() && !reason;
    this.headsUp.tell(
      [reason, this.describeLostLines(listedIn(basket)), isUnknown && this.text('Order_Start.bag_lost')],
      reason ? { title: 'Alert', button: 'Continue' } : {},
    );
  }

  /** For an order start that a reload cut short, so that it could neither put the order back nor tell what it had done. */
  tellInterruption({ vendorid, storeName, lineNames }: StartNote, now: MaybeBasket): void {
    if (!now?.products) return;
    const byName = (name: string | null) => new BasketProduct({ name });
    const names = { former: storeName, current: nameOf(now.restaurant) };
    const hasMoved = !sameId(vendorid, now.vendorid);
    const lost = findMissingLines(lineNames.map(byName), now.products);
    this.headsUp.tell([
      hasMoved && this.text('Order_Start.interrupted', names),
      this.describeLostLines(lost),
    ]);
  }

  /** Notes where the order is and what it holds, for `endStart` or the run after a reload. */
  beginStart(basket: MaybeBasket): void {
    this.wait.unsubscribe();
    keepStartNote(basket);
  }

  /** A start that nobody answered may have moved the order all the same. The next basket shows it, also after a reload. */
  endStart(failure?: unknown): void {
    if (!provesNothing(failure)) return dropStartNote();
    const { basket: left } = this.store.getValue().appState;
    this.wait = this.store
      .select(({ appState }) => appState.basket)
      .pipe(skip(1), take(1))
      .subscribe((basket) => {
        const note = readStartNote();
        dropStartNote();
        // Any other difference is what the guest has done since.
        const hasMoved = basket?.id === left?.id && !sameId(basket?.vendorid, left?.vendorid);
        if (note && hasMoved) this.tellInterruption(note, basket);
      });
  }

  /** In what the order differs from `before`. An order that is gone has lost its lines. */
  describeChanges(before: MaybeBasket, now: MaybeBasket, known: KnownChanges = {}): string[] {
    if (!before) return [];
    if (!now) return [this.describeLostLines(listedIn(before))].filter(isText);
    const { agreedRemovals = [], isPlaceAsked, isHandoffAsked, notSoldAt } = known;
    const changes = compareOrders({ ...contentsOf(before), lines: listedIn(before) }, contentsOf(now));
    const lines = now.products ? findMissingLines(changes.lines, agreedRemovals) : [];
    return [
      changes.place && !isPlaceAsked && this.describePlace(before, now),
      changes.handoff && !isHandoffAsked && this.describeHandoff(now),
      changes.time && this.describeTime(before, now),
      notSoldAt ? this.describeUnsoldLines(lines, notSoldAt, now.isEmpty()) : this.describeLostLines(lines),
      changes.discount && this.text('Order_Start.discount_lost'),
      changes.tip &&
        this.text(now.allowstip === false ? 'Order_Start.tip_not_taken' : 'Order_Start.tip_lost'),
      changes.answers.length &&
        this.text('Order_Start.answers_lost', { questions: listLabels(changes.answers) }),
    ].filter(isText);
  }

  private describeLostLines(lines: BasketProduct[] = []): string | undefined {
    return lines.length ? this.text('Order_Start.lines_lost', { names: listNames(lines) }) : undefined;
  }

  private describeUnsoldLines(lines: BasketProduct[], store: Restaurant, isAll: boolean) {
    if (!lines.length) return undefined;
    const [selectedLocation, removed] = [nameOf(store), listNames(lines)];
    return isAll
      ? this.text('Common.Labels.the_following_items_were_removed_transfer_msg', {
          selectedLocation,
          removed,
        })
      : this.text('Error.item_not_added_current_availability', { selectedLocation }) + removed;
  }

  private describePlace(before: Basket, now: Basket) {
    return this.text('Order_Start.not_moved_back', {
      former: nameOf(before.restaurant),
      current: nameOf(now.restaurant),
    });
  }

  private describeHandoff(now: Basket) {
    const key = pickupLabels[now.deliverymode ?? ''] ?? 'Order_Start.now_delivery';
    return this.text(key, { address: now.deliveryaddress?.streetaddress });
  }

  private describeTime(before: Basket, now: Basket) {
    const [former, time] = [before, now].map(
      ({ timewanted }) => timewanted && calendarText(timewanted, getNow(), 'MMMM D [at] h:mm A'),
    );
    return [
      former && this.text('Order_Start.time_not_kept', { time: former }),
      time ? this.text('Order_Start.now_scheduled', { time }) : this.text('Order_Start.now_asap'),
      this.text('Order_Start.time_can_change'),
    ]
      .filter(isText)
      .join(' ');
  }

  private text(key: string, values?: object): string {
    return this.translate.instant(key, values);
  }
}

/** Nobody misses cutlery and the like, which no screen lists. */
const listedIn = ({ products, restaurant }: Basket) => listedLines(products, restaurant?.menu);

const isText = (text: unknown): text is string => typeof text === 'string' && text !== '';

const listNames = (lines: BasketProduct[]) => lines.map(({ name }) => name).join(', ');

const listLabels = (questions: { label: string | null }[]) => questions.map(({ label }) => label).join(', ');

const nameOf = (store?: Restaurant | null) => store?.storename ?? store?.name;
