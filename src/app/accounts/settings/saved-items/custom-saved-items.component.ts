/*
 * Turns the guest's saved addresses and payment accounts into display rows, and removes one of
 * them after a question. The rows are computed from the lists in `SavedItems`, so they follow
 * those lists without being refreshed by hand. A removal first builds its description, then leaves
 * the asking and the deletion to `SavedItems`, and moves the keyboard focus once that resolves
 * true.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, ElementRef, computed, inject } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import type { SavedDeliveryAddress } from '../../../core/models/account/saved-address';
import type { SavedBillingAccount } from '../../../core/models/payment/payment';
import { BusyDirective } from '../../../widgets/busy/busy.directive';
import { IconComponent } from '../../../widgets/icon.component';
import { RetryNoticeComponent } from '../../../widgets/busy/retry-notice.component';
import { injectFocusRestorer } from '../../../widgets/page/focus-restorer';
import { DashboardService } from '../../dashboard.service';
import { SettingsOperations } from '../settings-operations';
import {
  addressLines,
  formatBalance,
  getAddressDescription,
  getBillingAccountDescription,
} from './custom-saved-item-texts';
import { SavedItems } from './saved-items';

/** The two sections of the settings page with the saved addresses and payment methods. One that is known to be empty is left out. */
@Component({
  selector: 'app-custom-saved-items',
  templateUrl: './custom-saved-items.component.html',
  styles: ':host { display: contents; }',
  imports: [BusyDirective, IconComponent, NgTemplateOutlet, RetryNoticeComponent, TranslatePipe],
})
export class CustomSavedItemsComponent {
  protected readonly savedItems = inject(SavedItems);
  private readonly dashboardService = inject(DashboardService);
  private readonly translate = inject(TranslateService);
  private readonly restoreFocus = injectFocusRestorer();
  private readonly host: HTMLElement = inject(ElementRef).nativeElement;

  protected readonly operations = inject(SettingsOperations);
  protected readonly addressRows = computed(() =>
    this.savedItems.addresses.entries().map((address) => {
      // `addressLines` drops empty lines, so the title is the first line the address does have. "1
      // Main St" in Chicago, IL 60601 gives that street as title and ["Chicago, IL 60601"] as
      // details; without a street, the building or town moves up.
      const [title, ...details] = addressLines(address);
      return { address, title, details };
    }),
  );
  protected readonly accountRows = computed(() =>
    this.savedItems.billingAccounts.entries().map((account) => ({
      account,
      ...(account.cardtype ? this.describeCard(account) : this.describeGiftCard(account)),
    })),
  );

  protected async onDeleteUserDeliveryAddress(
    address: SavedDeliveryAddress,
    heading: HTMLElement,
  ): Promise<void> {
    const description = getAddressDescription(address);
    // False covers a deletion already under way, a declined question and a failed request. The row
    // is then still there, so the focus is left alone.
    if (await this.savedItems.onDeleteUserDeliveryAddress(address, description))
      await this.focusAfterRemoval(heading);
  }

  protected async onDeleteBillingAccount(account: SavedBillingAccount, heading: HTMLElement): Promise<void> {
    // The card's name is translated here because the text helpers have no access to the
    // translations. It is used for an account without a `cardtype`, the same test that picks the
    // row's description.
    const description = getBillingAccountDescription(
      account,
      this.translate.instant('Common.Labels.Payment.gift_card'),
    );
    if (await this.savedItems.onDeleteBillingAccount(account, description))
      await this.focusAfterRemoval(heading);
  }

  /** The pressed button is gone. The keyboard goes on from its section's heading, or from the next section's. */
  private focusAfterRemoval(heading: HTMLElement): Promise<void> {
    // Whether the heading is still in the document is read when this callback runs. Removing the
    // last entry can take the whole section with it, hence the fallback to the element after this
    // component.
    return this.restoreFocus(() =>
      heading.isConnected ? heading : this.host.nextElementSibling?.querySelector('h2'),
    );
  }

  private describeCard({ cardtype, cardsuffix, expiration }: SavedBillingAccount) {
    const title = cardsuffix ? `${cardtype} ${this.endingIn(cardsuffix)}` : cardtype;
    const label = this.translate.instant('Common.Labels.exp');
    const details = expiration ? [`${label}. ${this.dashboardService.formatExpiration(expiration)}`] : [];
    return { icon: 'card', title, details, name: title };
  }

  private describeGiftCard({ cardsuffix, balance }: SavedBillingAccount) {
    const title: string = this.translate.instant('Common.Labels.Payment.gift_card');
    // Takes at most the last four characters: "6006491234" gives "1234", and a shorter suffix
    // stays whole. Trimming drops spaces caught at the edges of the cut.
    const ending = cardsuffix ? this.endingIn(cardsuffix.slice(-4).trim()) : '';
    // A balance of 0 is falsy and gets no detail here, though the removal question does state it.
    // With 12.5 and the suffix above, the details are "$12.5" and the ending.
    const details = [balance?.balance ? formatBalance(balance.balance) : '', ending].filter(Boolean);
    return { icon: 'present', title, details, name: `${title} ${ending}` };
  }

  private endingIn(digits: string): string {
    return `${this.translate.instant('Common.Labels.ending_in')} ${digits}`;
  }
}
