import { Injectable, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import type { ContactOptions } from '../../core/models/account/contact';
import type { SavedDeliveryAddress } from '../../core/models/account/saved-address';
import type { AuthenticatedUser } from '../../core/models/account/user';
import { environment } from '../../core/settings/environment';
import { DeviceService } from '../../device/device.service';
import { emailComposer } from '../../native/email-composer';
import { AppStateActions } from '../../state/app/app-state-actions';
import { type ContactOptionsForm, buildContactOptionsForm } from '../../widgets/forms/contact-options-form';
import { DashboardService } from '../dashboard.service';

/** What the settings page needs beyond one visit. */
@Injectable({ providedIn: 'root' })
export class SettingsService {
  private readonly actions = inject(AppStateActions);
  private readonly dashboardService = inject(DashboardService);
  /** Each deletion reloads the list, which still holds the duplicates whose deletion is under way or was refused. */
  private readonly deletedAddressIds = new Set<SavedDeliveryAddress['id']>();

  createContactOptionsForm(
    guest?: AuthenticatedUser | null,
    options?: ContactOptions | null,
  ): ContactOptionsForm {
    if (environment.salesForceProfile) return buildContactOptionsForm({ optin: guest?.zenmur?.smsOptIn });
    return buildContactOptionsForm({
      optin: options ? options.optin : false,
      emailreceipts: options?.emailreceipts ?? guest?.emailOptIn ?? true,
      sms_opt_in: Boolean(options?.sms_opt_in || guest?.smsOptin),
      marketing_email_subscription: guest?.emailOptIn ?? false,
      marketing_pn_subscription: guest?.pushOptIn ?? false,
    });
  }

  /** Keeps the first address of each door. With `autoDeleteDuplicateAddresses` it also deletes the exact repeats. */
  filterDuplicateAddresses(addresses?: SavedDeliveryAddress[] | null): SavedDeliveryAddress[] {
    if (environment.autoDeleteDuplicateAddresses) this.deleteRepeats(addresses ?? []);
    return this.dashboardService.filterDuplicateAddresses(addresses);
  }

  private deleteRepeats(addresses: SavedDeliveryAddress[]): void {
    for (const address of addresses) {
      const first = addresses.find((other) => other.equals(address));
      if (first?.id === address.id || this.deletedAddressIds.has(address.id)) continue;
      this.deletedAddressIds.add(address.id);
      // A repeat that stays stored is hidden all the same.
      this.actions.deleteUserDeliveryAddress(address).catch(() => {});
    }
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly deviceService = inject(DeviceService);
  private readonly platform = inject(Platform);

  async openEmail(mailLink: string): Promise<void> {
    const canCompose = environment.isMobileApp && this.platform.is('hybrid');
    // When the composer fails, the system still knows what to do with the link.
    const isOpened = canCompose && (await compose(mailLink.replace('mailto:', '')).catch(() => false));
    if (!isOpened) this.deviceService.launchBrowser(mailLink);
  }
}

// The platform's interface: nothing in this app uses what follows.

async function compose(recipient: string): Promise<boolean> {
  const { hasAccount } = await emailComposer.hasAccount();
  if (hasAccount) await emailComposer.open({ to: [recipient], subject: 'Cancel Account', body: '' });
  return hasAccount;
}
