import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import type { SwiperOptions } from 'swiper/types';
import { Tab } from '../../core/models/screen';
import { RootStore } from '../../state/root-state';
import { CustomLoyaltyProgressComponent } from '../../loyalty/standing/custom-loyalty-progress.component';
import { CustomMemberBannerComponent } from '../../loyalty/standing/custom-member-banner.component';
import { CarouselDirective, CarouselSlideDirective } from '../../widgets/carousel/carousel.directive';
import { CustomFooterComponent } from '../../widgets/footer/custom-footer.component';
import { CustomFavoriteOrderCardComponent } from '../cards/custom-favorite-order-card.component';
import { CustomRecentOrderCardComponent } from '../cards/custom-recent-order-card.component';
import { CustomListPlaceholderComponent } from './custom-list-placeholder.component';
import { CustomOfferCardComponent } from './custom-offer-card.component';
import { KeepFocusDirective } from '../../widgets/page/keep-focus.directive';
import { RecentBase, recentProviders } from './recent-base';

/** A member's home, and "My Orders". */
@Component({
  selector: 'app-custom-recent',
  templateUrl: './custom-recent.component.html',
  styleUrl: './custom-recent.component.css',
  providers: recentProviders,
  imports: [
    CarouselDirective,
    CarouselSlideDirective,
    CustomFavoriteOrderCardComponent,
    CustomFooterComponent,
    CustomListPlaceholderComponent,
    CustomLoyaltyProgressComponent,
    CustomMemberBannerComponent,
    CustomOfferCardComponent,
    CustomRecentOrderCardComponent,
    IonContent,
    IonRefresher,
    IonRefresherContent,
    KeepFocusDirective,
    RouterLink,
    TranslatePipe,
  ],
})
export class CustomRecentComponent extends RecentBase {
  private readonly store = inject(RootStore);
  /** The basket of the order that was the last one when the guest was here. */
  private lastBasketId?: string;

  /** The carousel's library may arrive after the guest has chosen a tab. */
  protected readonly carouselConfig = computed<SwiperOptions>(() => ({
    allowTouchMove: false,
    initialSlide: this.tabs().findIndex(({ selected }) => selected),
  }));

  constructor() {
    super();
    this.tabs.set([
      new Tab('recents', this.translate.instant('Common.Labels.Recent'), true),
      new Tab('favorites', this.translate.instant('Common.Labels.Favorites'), false),
    ]);
  }

  /** A new order comes first in the list, and pushes the others away under the guest's finger. */
  override ionViewWillEnter(): void {
    const id = this.store.getValue().appState.lastSessionOrder?.basket?.id;
    if (id !== this.lastBasketId) void this.content()?.scrollToTop();
    this.lastBasketId = id;
    super.ionViewWillEnter();
  }

  override getStartingTab(): string {
    return this.lastPathSegment() === 'favorites' ? 'favorites' : 'recents';
  }

  /** A hidden dashboard gives up its ids, or the shown one's tabs and panels would refer to them. */
  protected idOf(tabId: string, part: 'tab' | 'panel'): string | null {
    return this.visit.isActive() ? `${tabId}-${part}` : null;
  }
}
