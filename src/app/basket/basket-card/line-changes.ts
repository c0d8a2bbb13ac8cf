import { Injectable, inject, signal } from '@angular/core';
import { BasketProduct } from '../../core/models/basket/basket-product';
import { listedLines } from '../../core/models/basket/listed-lines';
import { AddToBasketSource } from '../../core/models/enums';
import { AddedToBasketEvent, RemovedFromBasketEvent } from '../../core/models/events/events';
import { sameId } from '../../core/models/ids';
import { AppStateActions } from '../../state/app/app-state-actions';
import { injectOrderEnd } from '../../state/app/order-end';
import { EventStateActions } from '../../state/events/event-state-actions';
import { RootStore } from '../../state/root-state';
import { Alerts } from '../../widgets/alerts/alerts';
import { BagService } from '../bag.service';

const keyOf = (line: BasketProduct) => String(line.id);

/**
 * Brings the guest's changes of lines to the backend. A line has one write under way; of the taps that come meanwhile
 * only the last is sent. It outlives the bag's page, so a guest who taps and leaves loses nothing.
 */
@Injectable({ providedIn: 'root' })
export class LineChanges {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly events = inject(EventStateActions);
  private readonly bagService = inject(BagService);
  private readonly alerts = inject(Alerts);

  private readonly wanted = signal<Record<string, number | undefined>>({});
  private readonly writes = new Map<string, Promise<void>>();
  /** While the guest is asked about a placed order: whether its last lines stay. */
  private keeping?: Promise<boolean>;

  constructor() {
    injectOrderEnd().subscribe(() => this.wanted.set({}));
  }

  /** What the guest has asked for and the store doesn't have yet; 0 while the line is being removed. */
  pendingQuantity(line: BasketProduct): number | undefined {
    return this.wanted()[keyOf(line)];
  }

  /** 0 removes the line. Never fails: the guest is told, and the line is again what the store has. */
  setQuantity(line: BasketProduct, quantity: number): Promise<void> {
    const key = keyOf(line);
    this.wanted.update((wanted) => ({ ...wanted, [key]: quantity }));
    if (!this.writes.has(key)) this.writes.set(key, this.writeUntilCurrent(line));
    return this.writes.get(key)!;
  }

  /** Resolves once the store has every change that was asked for so far. */
  async settled(): Promise<void> {
    await Promise.all(this.writes.values());
  }

  private async writeUntilCurrent(line: BasketProduct): Promise<void> {
    let sent: number | undefined;
    try {
      do {
        sent = this.pendingQuantity(line)!;
        await this.write(this.findStored(line) ?? line, sent);
      } while (this.isWanted(line) && sent !== this.pendingQuantity(line));
    } catch (failure) {
      if (this.isWanted(line)) this.bagService.showFailure(failure);
    }
    this.writes.delete(keyOf(line));
    this.wanted.update(({ [keyOf(line)]: _, ...others }) => others);
  }

  /** False once the order is over, as when the guest keeps a placed one: what was still under way is no failure. */
  private isWanted(line: BasketProduct): boolean {
    return this.pendingQuantity(line) !== undefined;
  }

  private async write(line: BasketProduct, quantity: number): Promise<void> {
    if (quantity) {
      await this.actions.updateInBasket([new BasketProduct({ ...line, quantity })]);
      this.reportQuantity(line);
    } else {
      if (this.wouldEmptyPlacedOrder() && (await this.keepsPlacedOrder())) return;
      await this.actions.deleteFromBasket(line);
      this.reportRemoval(line);
    }
  }

  /** Whether every line of a placed order is being removed. */
  private wouldEmptyPlacedOrder(): boolean {
    const { basket, reopenedOrder } = this.store.getValue().appState;
    if (!basket || basket.id !== reopenedOrder?.basketId) return false;
    return listedLines(basket.products, basket.restaurant?.menu).every(
      (line) => this.pendingQuantity(line) === 0,
    );
  }

  /**
   * What the guest puts into the emptied basket would replace the placed order. They are asked while the last line is
   * still there, so that a reload finds it. A removal that had to wait joins the question.
   */
  private keepsPlacedOrder(): Promise<boolean> {
    const question = {
      title: 'Alert_Action.keep_order.title',
      description: 'Alert_Action.keep_order.description',
      button: 'Alert_Action.keep_order.buttonLabel',
      closeButton: 'Alert_Action.keep_order.closeButton',
    };
    this.keeping ??= this.alerts.ask(question).then((answer) => {
      this.keeping = undefined;
      if (answer === 'secondary') return false;
      // Nobody has answered if another alert took the question's place, such as one about a removal that has failed.
      const isReplaced = answer === 'closed' && this.store.getValue().appState.openAlert;
      if (!isReplaced) this.actions.clearBasket();
      return true;
    });
    return this.keeping;
  }

  private reportQuantity(before: BasketProduct): void {
    const after = this.findStored(before);
    const added = after ? Number(after.quantity) - Number(before.quantity) : 0;
    if (!after || !added) return;
    const change = {
      categoryProduct: this.bagService.getMenuProduct(before),
      basketProduct: { ...after, quantity: Math.abs(added), totalcost: after.costperproduct },
    };
    if (added < 0) this.events.removedFromBasket([new RemovedFromBasketEvent(change)]);
    else
      this.events.addedToBasket([new AddedToBasketEvent({ ...change, addMethod: AddToBasketSource.CART })]);
  }

  private reportRemoval(line: BasketProduct): void {
    const categoryProduct = this.bagService.getMenuProduct(line);
    this.events.removedFromBasket([
      new RemovedFromBasketEvent({ categoryProduct, basketProduct: line, cost: line.totalcost }),
    ]);
  }

  private findStored(line: BasketProduct): BasketProduct | undefined {
    const { basket } = this.store.getValue().appState;
    return basket?.products?.find(({ id }) => sameId(id, line.id));
  }
}
