import { DestroyRef, Injectable, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';
import type { AddToBasketSource } from '../../core/models/enums';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { menuRoute } from '../../core/ordering/menu-route';
import { environment } from '../../core/settings/environment';
import { AvailabilityService } from '../../open-order/availability/availability.service';
import { watchLeaving } from '../../widgets/page/watch-leaving';
import { PopoverService } from '../../widgets/popover/popover.service';
import type { ProductForm } from '../product-form/product-form';
import { ProductAlerts } from './product-alerts';

export interface Submission {
  form: ProductForm;
  restaurant: Restaurant | null | undefined;
  addMethod: `${AddToBasketSource}`;
  isInDialog: boolean;
}

/** Sends the page's form once, and then leads the guest on or says why it failed. */
@Injectable()
export class ProductSubmission {
  private readonly alerts = inject(ProductAlerts);
  private readonly availability = inject(AvailabilityService);
  private readonly navigation = inject(NavController);
  private readonly router = inject(Router);
  private readonly popovers = inject(PopoverService);
  private readonly translate = inject(TranslateService);
  private readonly lifetime = inject(DestroyRef);

  /** Stays set after a success: the button can still be pressed while the page slides away. */
  readonly pending = signal<Promise<unknown> | null>(null);
  readonly failure = signal<unknown>(null);

  async submit(submission: Submission): Promise<void> {
    if (this.pending()) return;
    const { form, restaurant, addMethod } = submission;
    const hasLeft = watchLeaving(this.router);
    const change = form.addToBag(false, addMethod);
    this.pending.set(change);
    let failure: unknown = null;
    if (await change.catch((reason: unknown) => void (failure = reason))) {
      const isEditing = !!form.basketProduct;
      // A guest who has gone elsewhere meanwhile is told, but not taken away from there.
      if (hasLeft()) return this.notify(form.categoryProduct.name, isEditing);
      return this.routeUser(submission, isEditing);
    }
    this.failure.set(failure);
    this.pending.set(null);
    // The bag is gone, as after a log-out: whoever is here now hasn't added anything.
    if (!failure && hasLeft()) return;
    await this.alerts.showError(restaurant, this.alerts.explainFailedAdd(failure));
  }

  async routeUser({ form, restaurant, isInDialog }: Submission, isEditing: boolean): Promise<void> {
    const { name } = form.categoryProduct;
    if (isInDialog || this.lifetime.destroyed) return this.notify(name, isEditing);
    if (isEditing || environment.redirectToCartAfterAddItem) {
      await this.navigation.navigateForward('/order/my-bag');
    } else {
      this.availability.lastItemAdded = name;
      const hasArrived = await this.navigation.navigateBack(menuRoute(restaurant));
      // No later visit to the menu shall say it.
      if (!hasArrived) this.availability.lastItemAdded = null;
    }
  }

  private notify(name: string | null, isEditing: boolean): Promise<void> {
    const [title, message] = isEditing
      ? ['Common.Labels.Product.item_updated', 'Common.Labels.Product.has_been_updated']
      : ['Common.Labels.Product.item_added', 'Common.Labels.Product.has_been_added'];
    const text = (key: string): string => this.translate.instant(key, { name });
    return this.popovers.presentPopover(null, text(title), text(message), '32cart');
  }
}
