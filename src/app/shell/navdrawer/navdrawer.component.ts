/*
 * Follows the open state held by NavigationService and ties the focus, the back button and the
 * early loading of the receipt dialog to it. Closing runs in a circle: closeMenu tells the
 * service, its stream reaches the subscription in the constructor, and only that sets `menuOpen`.
 * The same subscription notes the element that had the focus, which moveFocus needs once the
 * drawer has closed.
 */
import { afterRenderEffect, Component, computed, ElementRef, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { distinctUntilChanged } from 'rxjs';
import { injectPart } from '../../core/load-part';
import { environment } from '../../core/settings/environment';
import { onBackButton } from '../../device/on-back-button';
import { appInfo } from '../../native/identity/app-info';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { LogOut } from '../../widgets/account/log-out';
import { Alerts } from '../../widgets/alerts/alerts';
import { DishComponent } from '../../widgets/dish.component';
import { CustomSocialLinksComponent } from '../../widgets/footer/custom-social-links.component';
import { IconComponent } from '../../widgets/icon.component';
import { OutsideLinkDirective } from '../../widgets/outside-link.directive';
import { A11yService } from '../../widgets/page/a11y.service';
import { SheetCloseComponent } from '../../widgets/sheets/sheet-close.component';
import { guestLinks } from './guest-links';
import { NavigationService } from './navigation.service';

/** The side panel with the guest's pages. While it is open, the keyboard stays inside. */
@Component({
  selector: 'app-navdrawer',
  templateUrl: './navdrawer.component.html',
  styles: `
    .title {
      margin-block: var(--space-8) var(--space-4);
    }
  `,
  imports: [
    CustomSocialLinksComponent,
    DishComponent,
    IconComponent,
    OutsideLinkDirective,
    RouterLink,
    SheetCloseComponent,
    TranslatePipe,
  ],
})
export class NavdrawerComponent {
  private readonly navigationService = inject(NavigationService);
  private readonly a11yService = inject(A11yService);
  private readonly alerts = inject(Alerts);
  /**
   * The dynamic import keeps the dialog's code out of the drawer's own. It is requested ahead when
   * a signed-in guest opens the drawer, and again when the entry is tapped.
   */
  private readonly receiptClaim = injectPart(
    () => import('../../loyalty/receipt-claim/receipt-claim-dialog'),
    (part) => part.ReceiptClaimDialog,
  );
  private readonly panel = viewChild<ElementRef<HTMLElement>>('panel');
  /**
   * Unset until the drawer first opens, so the effect's first run, with the drawer closed, moves
   * no focus.
   */
  private lastKeyboardFocusedElement?: Element | null;

  protected readonly logOut = inject(LogOut);
  protected readonly authentication = toSignal(inject(AppStateSelectors).authentication);
  /** Together with the greeting it then has more than 22 letters. */
  protected readonly hasLongName = computed(() => (this.authentication()?.firstname ?? '').length > 17);
  protected readonly menuOpen = signal(false);
  /**
   * Stays empty outside the mobile app, where getAppInfo isn't called.
   */
  protected readonly appVersion = signal('');
  protected readonly isMobileApp = environment.isMobileApp;
  protected readonly guestLinks = guestLinks;
  protected readonly links = environment.links;

  constructor() {
    // Repeated values must not get through: a second `true` while the drawer is open would note an
    // element inside it as the one to go back to. Repeated `false` is common, since every
    // navigation sends one.
    this.navigationService.drawerOpen.pipe(distinctUntilChanged(), takeUntilDestroyed()).subscribe((open) => {
      if (open) this.lastKeyboardFocusedElement = document.activeElement;
      // So that a tap on its entry is answered at once. If this fails, the tap tries again and says so.
      if (open && this.authentication()) this.receiptClaim().catch(() => {});
      this.menuOpen.set(open);
    });
    // Closes through the service rather than by setting the signal, so that the navbar, which
    // reads the same stream, stays in step.
    onBackButton(this.menuOpen, () => this.closeMenu());
    // After the view has changed: what is still inert cannot take the focus.
    afterRenderEffect(() => this.moveFocus(this.menuOpen()));
    if (this.isMobileApp) void this.getAppInfo();
  }

  protected closeMenu(): void {
    this.navigationService.toggleNavdrawer(false);
  }

  protected async openRedeemCouponModal(): Promise<void> {
    // Closes before the dialog's code is awaited, so that a slow connection doesn't hold the
    // drawer open after the tap.
    this.closeMenu();
    try {
      await (await this.receiptClaim()).open();
    } catch {
      // The dialog's code could not be fetched.
      this.alerts.tellError('Error.page_not_loaded');
    }
  }

  protected handleKeyboardEvent(event: KeyboardEvent): void {
    const panel = this.panel();
    // The panel is undefined while the template doesn't render it, and there is nothing to trap
    // then.
    if (panel) this.a11yService.keyboardFocusTrap(panel.nativeElement, event);
  }

  private moveFocus(open: boolean): void {
    const panel = this.panel()?.nativeElement;
    // The effect reads both `menuOpen` and `panel`, so it runs again when either changes. If the
    // panel is missing while open is true, the target is still the element noted before, and the
    // run after the panel appears moves the focus inside.
    const target =
      open && panel
        ? this.a11yService.getFirstKeyboardFocusableElement(panel)
        : this.lastKeyboardFocusedElement;
    // The check passes over null and undefined as well as elements that aren't HTML, such as SVG.
    // Without preventScroll the browser could scroll the page to the element that gets the focus
    // back.
    if (target instanceof HTMLElement) target.focus({ preventScroll: true });
  }

  private async getAppInfo(): Promise<void> {
    // Without the plugin the drawer shows no version.
    const info = await appInfo.getInfo().catch(() => null);
    if (info) this.appVersion.set(info.version);
  }
}
