import {
  DestroyRef,
  Directive,
  type OnInit,
  computed,
  inject,
  input,
  model,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { sameId } from '../../core/models/ids';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import type { AuthenticatedUser } from '../../core/models/account/user';
import { environment } from '../../core/settings/environment';
import { Clock } from '../../core/time/clock';
import { DeviceService } from '../../device/device.service';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { LocationService } from '../location.service';
import { FavoriteChanges } from './favorite-changes';
import { storeFacts } from './store-facts';

/** The inputs, outputs and actions of every view of one restaurant. */
@Directive()
export abstract class LocationCardBase implements OnInit {
  readonly location = input<Restaurant | null>();
  /** One of the guest's favourites; undefined while nobody knows. */
  readonly saved = model<boolean | undefined>(false);
  /** The signed-in guest. The app's own state replaces what a host gives. */
  readonly authentication = model<AuthenticatedUser | null>();
  /** False keeps a favourite from being removed here. */
  readonly editable = input(true);
  readonly layout = input('defaultTemplate');
  readonly showDistance = input(true);
  readonly customCss = input<string | string[]>();

  readonly orderNow = output<Restaurant>();
  readonly selected = output<Restaurant>();
  readonly orderCurbside = output<Restaurant>();
  readonly useThisLocation = output<Restaurant | undefined>();

  protected readonly appStateActions = inject(AppStateActions);
  protected readonly appStateSelectors = inject(AppStateSelectors);
  protected readonly locationService = inject(LocationService);
  protected readonly router = inject(Router);
  private readonly favoriteChanges = inject(FavoriteChanges);
  private readonly clock = inject(Clock);
  private readonly destroyed = inject(DestroyRef);

  protected readonly locationDrawerIsOpen = toSignal(this.appStateSelectors.locationDrawerIsOpen);

  /** Follows the clock: a card that stays on the screen opens and closes with its restaurant. */
  protected readonly facts = computed(() => {
    const store = this.location();
    return store ? storeFacts(store, this.clock.now()) : null;
  });

  protected readonly startingTab: string = 'pickupHours';
  protected readonly currentTab = signal('carryout');

  protected readonly isFavoriteChanging = computed(() => this.favoriteChanges.isSent(this.location()));

  ngOnInit(): void {
    this.currentTab.set(this.startingTab);
    this.appStateSelectors.authentication
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe((guest) => this.authentication.set(guest));
  }

  orderNowClick(event?: Event): void {
    event?.stopPropagation();
    this.orderNow.emit(this.location()!);
  }

  closeLocationDrawer(): void {
    void this.appStateActions.setActiveDrawerLocation(null);
    this.appStateActions.toggleLocationDrawer(false);
    this.useThisLocation.emit(undefined);
  }

  openLocationDrawer(store: Restaurant): void {
    void this.appStateActions.setActiveDrawerLocation(store);
    this.appStateActions.toggleLocationDrawer(true);
    this.selected.emit(store);
  }

  /** The event comes from a link, whose default action would open the directions a second time. */
  directionsClick(event: Event): void {
    event.preventDefault();
    this.locationService.directionsClick(this.location()!);
  }

  clickHeart(event: Event, store: Restaurant): void {
    event.stopPropagation();
    void this.toggleFavorite(store);
  }

  async toggleFavorite(store: Restaurant): Promise<void> {
    const isRemoval = !!this.saved() && this.editable();
    const isMade = await this.favoriteChanges.make(store, isRemoval);
    // The drawer may show another restaurant by now.
    if (isMade && sameId(store.id, this.location()?.id)) this.saved.set(!isRemoval);
  }

  // The platform's interface: nothing in this app uses what follows.

  readonly selectedLocationId = input(-1);

  /** Base URL of the restaurants' pictures. */
  readonly host = input<string>();

  readonly completeProfile = input(false);
  readonly buttonText = input<string>();
  readonly finderMode = input(false);
  readonly hideInfoIcon = input(false);
  readonly waitListActive = input(false);
  readonly locationHoursModalView = input(false);

  // eslint-disable-next-line @angular-eslint/no-output-on-prefix -- the name that brands' cards know
  readonly onSelected = output<unknown>();

  readonly updateNow = output();
  protected readonly deviceService = inject(DeviceService);
  protected readonly environment = environment;
  protected readonly selectedLocation = toSignal(this.appStateSelectors.selectedLocation);
  protected readonly activeDrawerLocation = toSignal(this.appStateSelectors.activeDrawerLocation);

  updateNowClick(): void {
    this.updateNow.emit();
  }

  onLocationSelected(value: unknown): void {
    this.onSelected.emit(value);
  }

  orderDeliveryClick(event: Event): void {
    event.stopPropagation();
    void this.router.navigateByUrl('/order/actions/delivery');
  }

  orderCurbsideClick(event: Event): void {
    event.stopPropagation();
    this.orderCurbside.emit(this.location()!);
  }

  useThisLocationHandler(): void {
    this.useThisLocation.emit(this.location()!);
  }

  locationClick(): void {
    this.selected.emit(this.location()!);
  }

  onTabChange(tab: string): void {
    this.currentTab.set(tab);
  }

  externalSite(): void {
    this.deviceService.launchBrowser(this.location()!.directionsURL);
  }

  /** Kept for brands' cards that still call it; the drawer shows the hours now. */
  openLocationHoursModal(): Promise<string> {
    return this._openLocationHoursModal();
  }

  async _openLocationHoursModal(): Promise<string> {
    return '_openLocationHoursModal is Deprecated';
  }
}
