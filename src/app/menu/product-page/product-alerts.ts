import { Injectable, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';
import { extractErrorMessage } from '../../core/http/failures';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { menuRoute } from '../../core/ordering/menu-route';
import { ask } from '../../state/app/ask';
import { RootStore } from '../../state/root-state';

/** What the product page says when something goes wrong. */
@Injectable({ providedIn: 'root' })
export class ProductAlerts {
  private readonly store = inject(RootStore);
  private readonly translate = inject(TranslateService);
  private readonly navigation = inject(NavController);

  /** Without a message the product counts as not found, and closing the alert leads to the restaurant's menu. */
  async showError(restaurant: Restaurant | null | undefined, message?: string | null): Promise<void> {
    const text = (key: string): string => this.translate.instant(key);
    await ask(this.store, {
      title: text('Common.Labels.Error'),
      description: [message || text('Error.unable_to_find_product')],
      button: text(message ? 'Common.Labels.Got_It' : 'Common.Labels.browse_the_menu'),
      closeButton: text(message ? 'Common.Labels.Ok' : 'Common.Labels.Nevermind'),
      hasCloseButton: false,
      kitAlert: true,
    });
    if (!message) await this.navigation.navigateBack(menuRoute(restaurant), { replaceUrl: true });
  }

  /** The backend's reason for a refusal, if it gave one, or else a general text. */
  explainFailedAdd(failure: unknown): string {
    const [reason] = [failure].flat();
    return extractErrorMessage(reason) ?? this.translate.instant('Error.bag_not_updated');
  }
}
