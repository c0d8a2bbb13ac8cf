/*
 * Shows the guest, the bag's item count and the way home, and opens the drawer. Streams from the
 * store become signals, and the count is computed from the basket and the menu of the selected
 * location. The drawer's state lives in NavigationService, so the bar only asks for it to open and
 * reads back whether it is.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { listedLines } from '../../core/models/basket/listed-lines';
import { environment } from '../../core/settings/environment';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { CustomMarkComponent } from '../../widgets/custom-mark.component';
import { IconComponent } from '../../widgets/icon.component';
import { NavdrawerComponent } from '../navdrawer/navdrawer.component';
import { NavigationService } from '../navdrawer/navigation.service';
import { clearWalletOnGuestChange } from './clear-wallet';

/** The bar above every page, and the drawer that it opens. */
@Component({
  selector: 'app-custom-navbar',
  templateUrl: './custom-navbar.component.html',
  imports: [CustomMarkComponent, IconComponent, NavdrawerComponent, RouterLink, TranslatePipe],
})
export class CustomNavbarComponent {
  private readonly navigationService = inject(NavigationService);
  private readonly selectors = inject(AppStateSelectors);
  private readonly selectedLocation = toSignal(this.selectors.selectedLocation);

  protected readonly authentication = toSignal(this.selectors.authentication);
  protected readonly basket = toSignal(this.selectors.basket);
  protected readonly isDrawerOpen = toSignal(this.navigationService.drawerOpen);
  /**
   * Adds up the quantities of the lines that listedLines lets through, so 1 and 2 give 3, and no
   * such lines give 0. Number() keeps a quantity held as text from being appended: 0 + '2' would
   * be '02'.
   */
  protected readonly totalProducts = computed(() =>
    listedLines(this.basket()?.products, this.selectedLocation()?.menu).reduce(
      (sum, { quantity }) => sum + Number(quantity),
      0,
    ),
  );
  /** A kept basket has no lines until it has been read, but its subtotal shows that it isn't empty. */
  protected readonly hasUnreadItems = computed(() => !this.basket()?.products && !!this.basket()?.subtotal);
  protected readonly hasAccounts = !environment.guestOnly;
  protected readonly home = environment.isMobileApp || environment.isKiosk ? '/order' : '/';

  constructor() {
    // Belongs in the constructor, because it injects services and ties its subscription to this
    // component's life.
    clearWalletOnGuestChange();
  }

  protected skipToMain(): void {
    const main = document.getElementById('main-focus');
    // An element that isn't focusable by nature ignores focus() until it has a tabindex. On a page
    // without this id nothing happens.
    main?.setAttribute('tabindex', '0');
    main?.focus();
  }

  protected toggleMenu(): void {
    this.navigationService.toggleNavdrawer(true);
  }
}
