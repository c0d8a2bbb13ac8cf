/*
 * Turns the result of `nextStep` into a route change or a dialog, judging by the basket, the
 * restaurant, the settings and the restaurant's own clock. The questions about a closed restaurant
 * or a minimum lead on to the order-type dialog or the menu, and a chosen order type leads to the
 * menu as well. The basket is read from the root store at each step, not passed in, so the order
 * must be in the store before `handleBeginOrderSuccess` is called.
 */
import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { injectPart } from '../../core/load-part';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { menuRoute } from '../../core/ordering/menu-route';
import { environment } from '../../core/settings/environment';
import { atStore, getNow } from '../../core/time/store-time';
import { ask } from '../../state/app/ask';
import { HeadsUp } from '../../state/notices/heads-up';
import { RootStore } from '../../state/root-state';
import { DeliveryDialogs } from './dialogs/delivery-dialogs';
import type { AttemptOptions } from './order-attempt';
import { nextStep } from './rules/next-step';
import { tellStartFailure } from './tell-start-failure';

/** Leads the guest on once an order has begun at a restaurant. */
@Injectable({ providedIn: 'root' })
export class BegunOrder {
  private readonly store = inject(RootStore);
  private readonly notice = inject(HeadsUp);
  private readonly dialogs = inject(DeliveryDialogs);
  private readonly translate = inject(TranslateService);
  private readonly router = inject(Router);
  private readonly modeSelection = injectPart(
    () => import('../order-type/shared-component.service'),
    (part) => part.SharedComponentService,
  );

  /** Doesn't await the "closed" and "minimum" questions, so the finder isn't busy while the guest reads them. */
  async handleBeginOrderSuccess(store: Restaurant, attempt: AttemptOptions): Promise<void> {
    const step = nextStep(this.state.basket!, store, environment, atStore(getNow(), store));
    // The two questions below run without an await, so no caller can catch their errors; each
    // needs this handler, or a failure would end as an unhandled rejection.
    const tellFailure = () => tellStartFailure(this.notice, this.translate);
    if (step === 'closed') this.openStoreClosedModal(store, attempt).catch(tellFailure);
    else if (step === 'minimum') this.showMinimumConfirmation(store, attempt).catch(tellFailure);
    else if (step === 'handoff') await this.showMode(store, attempt);
    else if (step === 'bag') await this.router.navigate(['/order/my-bag']);
    else await this.redirectToMenu(store);
  }

  /** The menu opens a product that waits for it by itself. */
  async redirectToMenu(store: Restaurant): Promise<void> {
    const { productRedirect, selectedMenu } = this.state;
    // The restaurant's own menu goes before the selected one. With the setting off, or without
    // categories, the empty list leaves `first` undefined.
    const [first] = (environment.redirectToFirstCategory && (store.menu ?? selectedMenu)?.categories) || [];
    // With a first category "salads", the route is built from the store and "salads"; when a
    // product is waiting, from the store alone.
    const category = first?.slug && !productRedirect ? [first.slug] : [];
    await this.router.navigate(menuRoute(store, ...category));
  }

  /** Opens the order-type dialog. A guest who closes it stays on the page. */
  async showMode(store: Restaurant, { modeDialog, dialogOptions }: AttemptOptions): Promise<void> {
    // Loading stands outside the catch below, so a failed import reaches the caller instead of
    // passing for a guest who closed the dialog.
    const modeSelection = await this.modeSelection();
    const mode = this.state.basket?.isPickup() ? 'handoff' : 'time';
    // The dialog rejects when the guest leaves it, and when it can't be shown.
    const isChosen = await modeSelection
      .showTimeModeSelection(mode, true, null, modeDialog, dialogOptions)
      .catch(() => false);
    if (isChosen) await this.redirectToMenu(store);
  }

  private async openStoreClosedModal(store: Restaurant, attempt: AttemptOptions) {
    const answer = await ask(this.store, {
      title: this.translate.instant('Error.something_wrong'),
      description: [this.translate.instant('Error.location_is_closed_you_can_browse_menu')],
      button: this.translate.instant('Common.Labels.browse_the_menu'),
      closeButton: this.translate.instant('Common.Labels.place_future_day_order'),
      hasCloseButton: store.supportedtimemodes?.includes('advance'),
    });
    // Any answer but "primary" leads to the order-type dialog, where a later time can be chosen.
    await (answer === 'primary' ? this.redirectToMenu(store) : this.showMode(store, attempt));
  }

  private async showMinimumConfirmation(store: Restaurant, attempt: AttemptOptions) {
    // A refusal leads nowhere: the guest stays on the page, and the order that has begun is left
    // as it is.
    if (await this.dialogs.confirmMinimum(store, attempt.dialogOptions)) await this.showMode(store, attempt);
  }

  private get state() {
    return this.store.getValue().appState;
  }
}
