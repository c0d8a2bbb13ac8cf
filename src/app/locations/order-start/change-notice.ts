import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { Basket } from '../../core/models/basket/basket';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { AppStateActions } from '../../state/app/app-state-actions';
import { RootStore } from '../../state/root-state';

/** Tells the guest what became of an order that had to fit a restaurant. Nothing happened, nothing is said. */
@Injectable({ providedIn: 'root' })
export class ChangeNotice {
  private readonly store = inject(RootStore);
  private readonly actions = inject(AppStateActions);
  private readonly translate = inject(TranslateService);

  tellChanges(store: Restaurant): void {
    this.handleNonTransferrableItems(store);
    this.tellErrors('Common.Labels.the_following_updates_have_been_made');
  }

  /** Also when the backend doesn't say which lines are gone. */
  tellAllIsLost({ products }: Basket): void {
    const removed = products?.map(({ name }) => name).join(', ');
    const key = 'Common.Labels.the_following_items_were_removed_transfer_msg';
    this.actions.clearNonTransferable();
    this.actions.appendError(this.translate.instant(key, { removed }));
    this.tellErrors();
  }

  /** Turns the names of the lines that a move lost into a text among the recorded failures. */
  private handleNonTransferrableItems(store: Restaurant) {
    const { itemsnottransferred: lost } = this.store.getValue().appState;
    if (!lost?.length) return;
    const selectedLocation = store.storename ?? store.name;
    const text = this.translate.instant('Error.item_not_added_current_availability', { selectedLocation });
    this.actions.appendError(text + lost.join(', '));
    this.actions.clearNonTransferable();
  }

  private tellErrors(subTitle?: string) {
    const text = (key: string) => this.translate.instant(key);
    void this.actions.openModalWithErrors(
      text('Common.Labels.heads_up'),
      subTitle && text(subTitle),
      text('Common.Labels.Okay'),
    );
    this.actions.clearErrors();
  }
}
