import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { extractErrorMessage } from '../../core/http/failures';
import { Basket } from '../../core/models/basket/basket';
import { BasketProduct } from '../../core/models/basket/basket-product';
import { sameId } from '../../core/models/ids';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { calendarText } from '../../core/time/calendar-text';
import { getNow } from '../../core/time/store-time';
import { AppStateActions } from '../../state/app/app-state-actions';
import type { StartNote } from '../../state/persistence/start-note';
import { RootStore } from '../../state/root-state';
import {
  findMissingLines,
  hasLostDiscount,
  hasLostTip,
  hasSameHandoff,
  hasSameWantedTime,
} from './rules/order-changes';

export interface KnownChanges {
  /** Lines that the guest has agreed to leave out for this restaurant. */
  agreedRemovals?: BasketProduct[];
  /** The order has been at other restaurants on its way, so this one may not be why a line is gone. */
  hasMadeDetour?: boolean;
}

const pickupLabels: Record<string, string> = {
  [Basket.MODE_PICKUP]: 'Order_Start.now_pickup',
  [Basket.MODE_CURBSIDE]: 'Order_Start.now_curbside',
  [Basket.MODE_DRIVE_THRU]: 'Order_Start.now_drive_thru',
};

/**
 * Tells the guest what a start did to the order. It compares the basket with the one before, so nothing depends on the
 * step in which a line or the time got lost. Nothing changed, nothing is said.
 */
@Injectable({ providedIn: 'root' })
export class ChangeNotice {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly translate = inject(TranslateService);

  /** For an order that has begun at `store`; also tells the failures that were recorded on the way, and clears them. */
  tellChanges(store: Restaurant, before?: Basket | null, known: KnownChanges = {}): void {
    const { basket, errors } = this.state;
    const lost = findMissingLines(before?.products, [
      ...(basket?.products ?? []),
      ...(known.agreedRemovals ?? []),
    ]);
    const isAllLost = !!lost.length && !!basket?.isEmpty();
    const texts = [
      ...[errors].flat().map(extractErrorMessage),
      before && basket && this.describeTime(before, basket),
      known.hasMadeDetour ? this.describeLostLines(lost) : this.describeUnsoldLines(lost, store, isAllLost),
    ];
    this.actions.clearNonTransferable();
    this.actions.clearErrors();
    this.tell(texts, isAllLost ? undefined : 'Common.Labels.the_following_updates_have_been_made');
  }

  /** After `getLocation`, which may have moved the order and leaves the names of the lost lines in the state. */
  tellLinesNotTransferred(): void {
    const names = this.state.itemsnottransferred?.join(', ');
    if (!names) return;
    this.actions.clearNonTransferable();
    this.tell([this.text('Order_Start.lines_lost', { names })]);
  }

  tellLostLines(before?: Basket | null): void {
    this.actions.clearNonTransferable();
    this.tell([this.describeLostLines(findMissingLines(before?.products, this.state.basket?.products))]);
  }

  /** For a start that a reload cut short, so that it could neither put the order back nor tell what it had done. */
  tellInterruption({ vendorid, storeName, lineNames }: StartNote): void {
    const { basket } = this.state;
    if (!basket?.products) return;
    const byName = (name: string | null) => new BasketProduct({ name });
    const lost = findMissingLines(lineNames.map(byName), basket.products);
    const names = { former: storeName, current: nameOf(basket.restaurant) };
    const hasMoved = !sameId(vendorid, basket.vendorid);
    this.tell([hasMoved ? this.text('Order_Start.interrupted', names) : null, this.describeLostLines(lost)]);
  }

  /** For a start that came to nothing: in what the order still differs from `before`. */
  describeLeftovers(before?: Basket | null): string[] {
    const { basket } = this.state;
    return [before && basket && this.describePlace(before, basket), ...this.describeLosses(before)].filter(
      isText,
    );
  }

  /** `describeLeftovers` without the restaurant, for a guest who has chosen another one. */
  describeLosses(before?: Basket | null): string[] {
    const { basket } = this.state;
    if (!before) return [];
    return [
      basket && this.describeHandoff(before, basket),
      basket && this.describeTime(before, basket),
      this.describeLostLines(findMissingLines(before.products, basket?.products)),
      basket && hasLostDiscount(before, basket) && this.text('Order_Start.discount_lost'),
      basket && hasLostTip(before, basket) && this.text('Order_Start.tip_lost'),
    ].filter(isText);
  }

  describeLostLines(lines: BasketProduct[] = []): string | undefined {
    return lines.length ? this.text('Order_Start.lines_lost', { names: listNames(lines) }) : undefined;
  }

  /** Opens a "Heads Up", unless there is nothing to say. */
  tell(texts: (string | null | undefined)[], subTitleKey?: string): void {
    const description = texts.filter(isText);
    if (!description.length) return;
    this.actions.openAlertModalWith(
      this.text('Common.Labels.heads_up'),
      description,
      this.text('Common.Labels.Okay'),
      subTitleKey && this.text(subTitleKey),
    );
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
    if (sameId(before.vendorid, now.vendorid)) return undefined;
    return this.text('Order_Start.not_moved_back', {
      former: nameOf(before.restaurant),
      current: nameOf(now.restaurant),
    });
  }

  private describeHandoff(before: Basket, now: Basket) {
    if (hasSameHandoff(before, now)) return undefined;
    const key = pickupLabels[now.deliverymode ?? ''] ?? 'Order_Start.now_delivery';
    return this.text(key, { address: now.deliveryaddress?.streetaddress });
  }

  private describeTime(before: Basket, now: Basket) {
    if (hasSameWantedTime(before, now)) return undefined;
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

  private get state() {
    return this.store.getValue().appState;
  }
}

const isText = (text: unknown): text is string => typeof text === 'string' && text !== '';

const listNames = (lines: BasketProduct[]) => lines.map(({ name }) => name).join(', ');

const nameOf = (store?: Restaurant | null) => store?.storename ?? store?.name;
