/*
 * Shows one restaurant in a panel whose element leaves its page for `ion-app`, while Angular still
 * treats it as a child of the page. The rendered `panel` drives the focus: when it appears, the
 * focused element is remembered and the focus moves inside, and when it goes, the focus returns. A
 * navigation closes the drawer through the app state, and the back button is tied to the same open
 * state.
 */
import {
  Component,
  DOCUMENT,
  DestroyRef,
  ElementRef,
  afterRenderEffect,
  computed,
  inject,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { filter } from 'rxjs';
import { onBackButton } from '../../device/on-back-button';
import { HoursRingComponent } from '../../open-order/hours-ring.component';
import { ChipComponent } from '../../widgets/chip.component';
import { IconComponent } from '../../widgets/icon.component';
import { OutsideLinkDirective } from '../../widgets/outside-link.directive';
import { A11yService } from '../../widgets/page/a11y.service';
import { SheetCloseComponent } from '../../widgets/sheets/sheet-close.component';
import { phoneLink } from '../phone-link';
import { FavoriteDirective } from '../store-card/favorite.directive';
import { LocationCardBase } from '../store-card/location-card-base';
import { CustomBasicLocationHoursAccordionComponent } from '../store-hours/custom-basic-location-hours-accordion.component';

/** All about one restaurant, over the whole window. While it is open, the keyboard stays inside. */
@Component({
  selector: 'app-custom-location-detail-drawer',
  templateUrl: './custom-location-detail-drawer.component.html',
  imports: [
    ChipComponent,
    CustomBasicLocationHoursAccordionComponent,
    FavoriteDirective,
    HoursRingComponent,
    IconComponent,
    OutsideLinkDirective,
    SheetCloseComponent,
    TranslatePipe,
  ],
})
export class CustomLocationDetailDrawerComponent extends LocationCardBase {
  private readonly a11yService = inject(A11yService);
  private readonly document = inject(DOCUMENT);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  /**
   * Undefined while the template renders no `#panel`, which the effect in the constructor takes as
   * closed.
   */
  private readonly panel = viewChild<ElementRef<HTMLElement>>('panel');
  private focusedElBeforeOpen?: HTMLElement;

  /** Far-away restaurants come from the guest's orders and favourites. */
  protected readonly distanceText = computed(() => {
    // Without facts the empty object stands in, and the distance is simply undefined.
    const { distance } = this.facts() ?? {};
    // A missing distance, or the number 0, passes through without becoming a text. 12.3 gives
    // '12.3 miles', while 100 and 123 both give 'Beyond 100 miles'.
    return distance && (Number(distance) < 100 ? `${distance} miles` : 'Beyond 100 miles');
  });

  protected readonly phone = computed(() => phoneLink(this.location()?.telephone));

  constructor() {
    super();
    // Once moved, the element is no longer inside the page's element and would not vanish along
    // with it.
    inject(DestroyRef).onDestroy(() => this.element.remove());
    // The page below stays alive behind the next one, and the drawer would stay over both.
    const leaving = this.router.events.pipe(filter((event) => event instanceof NavigationStart));
    // Called without an argument, `takeUntilDestroyed` needs the injection context that the
    // constructor gives.
    leaving.pipe(takeUntilDestroyed()).subscribe(() => this.appStateActions.toggleLocationDrawer(false));
    onBackButton(this.locationDrawerIsOpen, () => this.closeLocationDrawer());
    // Runs after rendering, when the panel is in the document and can take the focus. It runs once
    // with the drawer still closed as well; nothing is remembered then, so `returnFocus` has no
    // effect.
    afterRenderEffect(() => {
      const panel = this.panel()?.nativeElement;
      if (panel) this.initializeFocusTrap(panel);
      else this.returnFocus();
    });
  }

  override ngOnInit(): void {
    super.ngOnInit();
    // Ionic contains a page's content; the drawer must leave the page to cover header and tab bar too.
    this.document.querySelector('ion-app')?.append(this.element);
  }

  /**
   * Needs a rendered panel, as the `!` takes it for granted.
   */
  protected handleFocusWithinTrap(event: KeyboardEvent): void {
    this.a11yService.keyboardFocusTrap(this.panel()!.nativeElement, event);
  }

  private initializeFocusTrap(panel: HTMLElement): void {
    // Has to be read before the next line moves the focus, or the drawer would remember its own
    // button.
    this.focusedElBeforeOpen = this.document.activeElement as HTMLElement;
    // `preventScroll` keeps the browser from scrolling to the focused element. In a panel with
    // nothing to focus, the focus stays where it was.
    this.a11yService.getFirstKeyboardFocusableElement(panel)?.focus({ preventScroll: true });
  }

  private returnFocus(): void {
    this.focusedElBeforeOpen?.focus({ preventScroll: true });
    // Forgotten after use, so that a later run without a panel doesn't pull the focus back to an
    // old element.
    this.focusedElBeforeOpen = undefined;
  }
}
