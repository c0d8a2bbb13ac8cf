/*
 * Draws the app's frame and keeps the marked section in step with the URL. Router events are the
 * main input: each one refreshes the URL that decides on the header, and a finished navigation
 * also picks the tab and decides whether the bar shows. A click on a tab goes the other way: it
 * marks the tab and then asks the router to go there. The tabs' paths are computed from basket,
 * restaurant and sign-in, so they can change without a navigation.
 */
import { Component, type ComponentRef, computed, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { filter, map, tap } from 'rxjs';
import { EventLog } from '../../analytics/event-log';
import { DeviceService } from '../../device/device.service';
import { onBackButton } from '../../device/on-back-button';
import { appInfo } from '../../native/identity/app-info';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { injectOrderEnd } from '../../state/app/order-end';
import { IconComponent } from '../../widgets/icon.component';
import { focusTitle, forgetExits } from '../../widgets/page/focus-title';
import { isPlainClick } from '../../widgets/plain-click';
import { AlertPresenter } from '../alerts/alert-presenter';
import { CustomNavbarComponent } from '../navbar/custom-navbar.component';
import { NavigationService } from '../navdrawer/navigation.service';
import {
  type BottomNavTab,
  bottomNavTabs,
  getTabIdByURL,
  isExcludedUrl,
  type TabId,
  tabPath,
} from './bottom-nav-tabs';
import { Connection } from './connection';
import { HiddenPages } from './hidden-pages';

/** The frame around every page: header, pages, and the bar with the app's sections. */
@Component({
  selector: 'app-tabs',
  templateUrl: './tabs.component.html',
  styles: `
    .frame {
      display: flex;
      flex-direction: column;
    }
    .tabs-inner {
      position: relative;
      flex: 1;
    }
    .notice {
      padding-inline: var(--margin);
      border-radius: 0;
      background: var(--color-error);
      color: var(--white);
    }
  `,
  imports: [CustomNavbarComponent, IconComponent, IonRouterOutlet],
  providers: [Connection, HiddenPages],
})
export class TabsComponent {
  private readonly router = inject(Router);
  private readonly eventLog = inject(EventLog);
  private readonly selectors = inject(AppStateSelectors);
  private readonly authentication = toSignal(this.selectors.authentication);
  private readonly basket = toSignal(this.selectors.basket);
  private readonly selectedLocation = toSignal(this.selectors.selectedLocation);

  private readonly hiddenPages = inject(HiddenPages);
  private hasPressed = false;
  private readonly outlet = viewChild(IonRouterOutlet);
  private readonly selected = signal<TabId | undefined>(undefined);
  /**
   * Undefined until the router's first event, and `hasHeader` is true for that time. A URL such as
   * `/onboarding/1` then makes it false.
   */
  private readonly currentURL = toSignal(this.router.events.pipe(map(() => this.router.url)));
  protected readonly hasHeader = computed(() => !this.currentURL()?.includes('onboarding'));
  /**
   * The tab is chosen inside this stream, as a side effect. `toSignal` subscribes at once and only
   * once, so a finished navigation chooses one time, however often the template reads the value.
   */
  protected readonly hideBottomNavTabs = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      tap(({ url }) => this.selectBottomNavTabByURL(url)),
      map(({ url }) => isExcludedUrl(url)),
    ),
  );

  /** The tab bar is hidden while the soft keyboard is open, to leave the page more room. */
  protected readonly isTyping = toSignal(inject(DeviceService).keyboardOpen);
  protected readonly networkStatus = inject(Connection).networkStatus;
  protected readonly isDrawerOpen = toSignal(inject(NavigationService).drawerOpen);
  protected readonly tabs = computed(() => {
    // Without a basket no slug is passed on, even when a restaurant is chosen.
    const slug = this.basket() && this.selectedLocation()?.slug;
    const context = { isSignedIn: !!this.authentication(), slug };
    return bottomNavTabs.map((tab) => ({
      ...tab,
      path: tabPath(tab.id, context),
      selected: tab.id === this.selected(),
    }));
  });

  constructor() {
    inject(AlertPresenter).getAlertState();
    injectOrderEnd().subscribe(forgetExits);
    // On a section's first page the phone's back button minimizes the app, as is usual on Android.
    onBackButton(
      () => !this.outlet()?.canGoBack(),
      () => void appInfo.minimizeApp().catch(() => {}),
      1,
    );
    // Capturing comes before the handlers of the pressed element, so the flag is already set when
    // that very click opens a page, even if such a handler stops the event.
    document.addEventListener('click', () => (this.hasPressed = true), { capture: true, once: true });
  }

  protected onPageChange(page: ComponentRef<unknown>): void {
    this.hiddenPages.add(page);
    // After a start, Tab is to find the skip link first.
    if (this.hasPressed) focusTitle(page.location.nativeElement);
  }

  /**
   * Other clicks keep the link's default action and are left to the browser. The tab is marked
   * before the navigation, so the bar answers at once; the end of the navigation then sets it by
   * URL.
   */
  protected tabClick(tab: BottomNavTab & { path: string }, event: MouseEvent): void {
    if (!isPlainClick(event)) return;
    event.preventDefault();
    this.selected.set(tab.id);
    this.eventLog.keep('navigationTabClick', tab.display);
    void this.router.navigateByUrl(tab.path);
  }

  /**
   * A URL that belongs to no tab keeps the current one, so a page opened from a section leaves
   * that section marked.
   */
  private selectBottomNavTabByURL(url: string): void {
    this.selected.update((tab) => getTabIdByURL(url) ?? tab);
  }
}
