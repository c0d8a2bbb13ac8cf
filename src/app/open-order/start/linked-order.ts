import { DOCUMENT, Injectable, SecurityContext, inject } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { Router } from '@angular/router';
import { createUnanswered, provesNothing } from '../../core/http/failures';
import type { Basket } from '../../core/models/basket/basket';
import { sameId } from '../../core/models/ids';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { AppStateActions } from '../../state/app/app-state-actions';
import { ChangeNotice } from '../../state/notices/change-notice';
import { RootStore } from '../../state/root-state';
import { Alerts } from '../../widgets/alerts/alerts';
import { knowsLines } from './knows-lines';
import { StartOver } from './start-over';

/** Takes the guest's order to the restaurant that a link names, by its slug or id. */
@Injectable({ providedIn: 'root' })
export class LinkedOrder {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly notice = inject(ChangeNotice);
  private readonly alerts = inject(Alerts);
  private readonly startOver = inject(StartOver);
  private readonly router = inject(Router);
  private readonly sanitizer = inject(DomSanitizer);
  private readonly window = inject(DOCUMENT).defaultView!;

  /**
   * For a page about one restaurant: gives it once the order is there, or leads the guest elsewhere and says why. Fails when
   * nothing is known about the restaurant, so that the page can offer another try.
   */
  async open(link: string, hasLeft: () => boolean, deadLinkPage = '/menu'): Promise<Restaurant | undefined> {
    const found = await this.follow(link).catch((failure) => {
      if (provesNothing(failure)) throw failure;
      return null;
    });
    if (hasLeft()) return undefined;
    if (found && isNamed(found, link)) {
      const site = found.zenmur?.redirect;
      if (site) this.window.location.replace(this.sanitizer.sanitize(SecurityContext.URL, site) ?? '');
      return site ? undefined : found;
    }
    // "/menu" leads to the chosen restaurant's menu, so for that restaurant it would lead here again and again.
    if (isNamed(this.state.selectedLocation, link)) throw new Error(`No order can be begun at ${link}`);
    await this.router.navigateByUrl(found === undefined ? deadLinkPage : '/menu', { replaceUrl: true });
    // Without a word, the guest would take the chosen restaurant's menu for the one in the link.
    if (!found) this.alerts.tellError('Error.restaurant_not_opened');
    return undefined;
  }

  /** Gives the restaurant that has the order afterwards, which the guest may have kept where it was; undefined for a dead link. */
  async follow(link: string | number): Promise<Restaurant | undefined> {
    if (this.isAt(link)) return this.state.selectedLocation!;
    const found = await this.actions.getLocation(link, false);
    if (!(found instanceof Restaurant && found.id)) return undefined;
    if (!(await knowsLines(this.actions, this.store))) throw createUnanswered();
    const { basket } = this.state;
    if (basket?.hasLines() && !sameId(basket.vendorid, found.id)) await this.move(basket, found);
    // The same key again, so that the cache answers.
    else await this.actions.getLocation(link);
    return this.state.selectedLocation ?? found;
  }

  /** Whether the restaurant is the chosen one, and no order is anywhere else. */
  isAt(link: string | number): boolean {
    const { selectedLocation, basket } = this.state;
    return isNamed(selectedLocation, link) && (!basket || sameId(basket.vendorid, selectedLocation?.id));
  }

  private async move(before: Basket, restaurant: Restaurant): Promise<void> {
    this.notice.beginStart(before);
    try {
      const isNew = await this.transferOrStartOver(restaurant);
      // The question has named the lines.
      this.notice.tellMove(before, { agreedRemovals: isNew ? before.products : [] });
      this.notice.endStart();
    } catch (failure) {
      this.notice.tellChanges(before, this.state.basket, { isPlaceAsked: true });
      this.notice.endStart(failure);
      throw failure;
    }
  }

  /** True when the guest has agreed to a new order in place of the open one. */
  private async transferOrStartOver(restaurant: Restaurant): Promise<boolean> {
    if (!restaurant.supportsonlineordering) throw new Error(`${restaurant.name} takes no orders`);
    try {
      if (restaurant.supportsbaskettransfers) {
        await this.actions.transferBasket(restaurant);
        return false;
      }
    } catch (failure) {
      if (provesNothing(failure)) throw failure;
    }
    const isNew = await this.startOver.isWantedAt(restaurant);
    if (isNew) await this.actions.createBasket(restaurant);
    return isNew;
  }

  private get state() {
    return this.store.getValue().appState;
  }
}

const isNamed = (store: Restaurant | null | undefined, link: string | number): boolean =>
  !!store && [store.slug, String(store.id)].includes(String(link));
