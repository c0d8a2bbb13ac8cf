/*
 * Holds the guest's saved addresses, payment accounts and favorite restaurants as lists that load
 * through the state actions, and removes entries from them. Payment accounts and restaurants are
 * read straight from the store, while addresses pass through a filter that `beginVisit` connects.
 * An interactive removal goes from a busy check to a question and then to the request, whose
 * outcome is kept in the matching operation of `SettingsOperations`.
 */
import { Injectable, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { SavedDeliveryAddress } from '../../../core/models/account/saved-address';
import type { SavedBillingAccount } from '../../../core/models/payment/payment';
import type { Restaurant } from '../../../core/models/restaurant/restaurant';
import { AppStateActions } from '../../../state/app/app-state-actions';
import { AppStateSelectors } from '../../../state/app/app-state-selectors';
import { Alerts } from '../../../widgets/alerts/alerts';
import { injectGuestList } from '../../../widgets/page/guest-list';
import { PageVisit } from '../../../widgets/page/page-visit';
import type { Operation } from '../operation';
import { SettingsOperations } from '../settings-operations';
import { SettingsService } from '../settings.service';

const removeOrCancel = { button: 'Common.Labels.Remove', closeButton: 'Common.Labels.Cancel' };

/** The addresses, payment accounts and restaurants that the ordering backend keeps for the guest, and their removal. */
@Injectable()
export class SavedItems {
  private readonly visit = inject(PageVisit);
  private readonly actions = inject(AppStateActions);
  private readonly selectors = inject(AppStateSelectors);
  private readonly alerts = inject(Alerts);
  private readonly operations = inject(SettingsOperations);
  private readonly settingsService = inject(SettingsService);

  /**
   * Filtering can also send deletions of repeated addresses, so it runs in the subscription of
   * `beginVisit` and its result is kept here, instead of being recomputed on reading.
   */
  private readonly shownAddresses = signal<SavedDeliveryAddress[]>([]);

  readonly addresses = injectGuestList(this.shownAddresses, () => this.actions.getUserAddresses());
  readonly billingAccounts = injectGuestList(toSignal(this.selectors.billingAccounts), () =>
    this.actions.getUserBillingAccounts(),
  );
  readonly favoriteLocations = injectGuestList(toSignal(this.selectors.favoriteLocations), () =>
    this.actions.getUserFavoriteLocations(),
  );

  /**
   * Until this has run, `addresses` has nothing to show, even when `load` has already filled the
   * store. The settings page therefore calls it before it loads.
   */
  beginVisit(): void {
    this.visit.follow(this.selectors.addresses, (addresses) =>
      this.shownAddresses.set(this.settingsService.filterDuplicateAddresses(addresses)),
    );
  }

  load(): void {
    // The three loads start side by side and nobody waits for them here.
    for (const list of [this.addresses, this.billingAccounts, this.favoriteLocations]) void list.load();
  }

  /** Asks first, with `description` (markup) in place of the general text. Resolves true once the address is gone. */
  async onDeleteUserDeliveryAddress(address: SavedDeliveryAddress, description?: string): Promise<boolean> {
    // Checked before asking, so that the guest isn't questioned about a removal that can't start
    // yet.
    if (this.operations.addresses.isBusy()) return false;
    const question = {
      title: 'Common.Labels.Remove_Address',
      description: 'Common.Labels.Remove_Address_Description',
    };
    // A declined question ends the expression with false, and no request is sent.
    return (await this.confirmRemoval(question, description)) && this.deleteUserDeliveryAddress(address);
  }

  /** As for an address. */
  async onDeleteBillingAccount(account: SavedBillingAccount, description?: string): Promise<boolean> {
    // Payment accounts have their own operation, so an address that is still being deleted doesn't
    // block this.
    if (this.operations.billingAccounts.isBusy()) return false;
    const question = {
      title: 'Common.Labels.Remove_Payment_Method',
      description: 'Common.Labels.Remove_Payment_Method_Description',
    };
    return (await this.confirmRemoval(question, description)) && this.deleteBillingAccount(account);
  }

  /** A quiet deletion leaves no outcome on the page. */
  deleteUserDeliveryAddress(address: SavedDeliveryAddress, { quiet = false } = {}): Promise<boolean> {
    // Wrapped in a function so that the request starts when the operation runs it, after the old
    // outcomes are cleared.
    const request = () => this.actions.deleteUserDeliveryAddress(address);
    // The quiet way goes round the operation: it neither marks the addresses as busy nor clears
    // earlier messages, and a failure shows up as false alone.
    if (quiet)
      return request().then(
        () => true,
        () => false,
      );
    return this.remove(this.operations.addresses, request);
  }

  deleteBillingAccount(account: SavedBillingAccount): Promise<boolean> {
    return this.remove(this.operations.billingAccounts, () => this.actions.deleteUserBillingAccount(account));
  }

  private async confirmRemoval(
    texts: { title: string; description: string },
    markup?: string,
  ): Promise<boolean> {
    // The order of the spread matters: `description` must come after `texts` to replace the
    // general one. An empty markup string would replace it too, since `??` falls back for null and
    // undefined alone.
    const question = { ...texts, description: markup ?? texts.description, ...removeOrCancel };
    return !!(await this.operations.prompt.run(() => this.alerts.confirm(question)));
  }

  private remove(operation: Operation, request: () => Promise<void>): Promise<boolean> {
    // Clears the outcomes of all operations, not just this one, or an older error from elsewhere
    // on the page would stay in the banner.
    this.operations.clearOutcomes();
    return operation.run(request);
  }

  // The platform's interface: nothing in this app uses what follows.

  deleteFavoriteLocation(store: Restaurant): Promise<boolean> {
    // Sends the request without a question. Its success also counts towards `isProfileSaved`.
    return this.remove(this.operations.favorite, () => this.actions.deleteFavoriteLocation(store));
  }
}
