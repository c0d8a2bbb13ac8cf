import { Injectable, inject } from '@angular/core';
import { timer } from 'rxjs';
import { MenuViewedEvent } from '../../core/models/events/events';
import { ProductImpressionEvent } from '../../core/models/events/product-events';
import type { Category } from '../../core/models/menu/category';
import { AvailabilityService } from '../../open-order/availability/availability.service';
import { EventStateActions } from '../../state/events/event-state-actions';
import { RootStore } from '../../state/root-state';
import { PageVisit } from '../../widgets/page/page-visit';
import { PopoverService } from '../../widgets/popover/popover.service';

/** Milliseconds after the menu shows. */
const addedNoticeDelay = 300;
const menuViewedDelay = 1000;

/** What the guest and analytics are told when a menu shows. Leaving the page cancels what is still to come. */
@Injectable()
export class MenuAnnouncements {
  private readonly store = inject(RootStore);
  private readonly events = inject(EventStateActions);
  private readonly availability = inject(AvailabilityService);
  private readonly popovers = inject(PopoverService);
  private readonly visit = inject(PageVisit);

  announceMenu(): void {
    this.announceAddedProduct();
    this.visit.follow(timer(menuViewedDelay), () => this.fireMenuViewedEvent());
  }

  fireImpressions({ name, products }: Category): void {
    if (!products.length) return;
    this.events.productImpression(
      products.map(
        (categoryProduct, position) => new ProductImpressionEvent({ categoryProduct, list: name, position }),
      ),
    );
  }

  /** Takes the name at once: a guest who leaves before the notice shows must not meet it at another time. */
  private announceAddedProduct(): void {
    const name = this.availability.lastItemAdded;
    if (name === null) return;
    this.availability.lastItemAdded = null;
    this.visit.follow(
      timer(addedNoticeDelay),
      () =>
        void this.popovers.presentPopover(null, 'Item Added to Bag', `Added ${name} to your bag.`, 'cart'),
    );
  }

  /** Once per run of the app. */
  private fireMenuViewedEvent(): void {
    const {
      appState: { basket, selectedLocation },
      eventState,
    } = this.store.getValue();
    if (!basket || eventState.menuViewed) return;
    this.events.menuViewed(
      new MenuViewedEvent({ handoffMode: basket.deliverymode, locationName: selectedLocation?.name }),
    );
  }
}
