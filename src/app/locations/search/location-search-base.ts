import {
  DestroyRef,
  Directive,
  ElementRef,
  type OnInit,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import {
  BehaviorSubject,
  type Observable,
  filter,
  firstValueFrom,
  of,
  pairwise,
  switchMap,
  timer,
} from 'rxjs';
import type { MapBounds } from '../../core/clients/geocoders/geocoder';
import { ZenmurLocationService } from '../../core/clients/location-client';
import { NoSuchPlace } from '../../core/http/failures';
import { LocationSearchedEvent } from '../../core/models/events/events';
import { GeocodeResult, type LocationSearchResult } from '../../core/models/restaurant/places';
import type { MapPoint } from '../../core/providers/map-provider';
import { environment } from '../../core/settings/environment';
import { AppStateActions } from '../../state/app/app-state-actions';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { EventStateActions } from '../../state/events/event-state-actions';
import { FinderService } from '../finder/finder.service';
import type { SearchText } from './search-text';

/** A suggestion, or a place that has been geocoded already. */
export type PlaceOption = LocationSearchResult | GeocodeResult;

/**
 * How the search for a handed-in text ended: the first place was picked, there is none, the geocoder could not be
 * asked, or the guest typed on.
 */
export type FirstSearchEnd = 'picked' | 'nothing' | 'failed' | 'overtaken';

/** Finds the place that the guest means, and tells the finder that holds the box. */
@Directive()
export abstract class LocationSearchBase implements OnInit {
  readonly currentTab = input('carryout');
  /** A text to search for, with the field ready for more. */
  readonly searchValue = input<SearchText | string>();
  /** A text whose first place is picked without asking. */
  readonly searchFirst = input<SearchText | string>();
  readonly defaultValue = input<SearchText | string>();
  /** Towns, states and postal codes only. */
  readonly regionOnly = input(false);
  readonly addressTypes = input<string[]>();
  readonly mapBounds = input<MapBounds>();
  readonly mapCenter = input<MapPoint>();

  /** The search for `searchFirst` was answered, or failed with this error. */
  readonly failure = output<unknown>();
  readonly searchedFirst = output<FirstSearchEnd>();
  /** The place picked in this box; null when its look-up failed. */
  readonly placePicked = output<GeocodeResult | null>();

  protected readonly searchStringValue = signal('');
  protected readonly searchResults = signal<PlaceOption[]>([]);
  protected readonly searching = signal(false);
  /** The search for the typed text returned no place. */
  protected readonly hasFoundNothing = signal(false);
  /** It got no answer. */
  protected readonly hasFailed = signal(false);
  /** The picked suggestion. The list is hidden while there is one. */
  protected readonly selected = signal<PlaceOption | undefined>(undefined);

  private readonly field = viewChild<ElementRef<HTMLInputElement>>('field');
  private readonly locations = inject(ZenmurLocationService);
  private readonly finderService = inject(FinderService);
  private readonly appStateActions = inject(AppStateActions);
  private readonly memberId = inject(AppStateSelectors).memberId;
  private readonly eventStateActions = inject(EventStateActions);
  private readonly destroyed = inject(DestroyRef);

  private readonly myLocation = toSignal(this.finderService.position);
  private readonly searchText = new BehaviorSubject('');
  /** Ties the suggestions of one visit to the look-up that ends it. */
  private sessionToken = '';

  constructor() {
    effect(() => this.handIn(this.defaultValue()));
    effect(() => {
      if (this.handIn(this.searchFirst())) untracked(() => void this.searchFirstResult());
    });
    effect(() => {
      if (this.handIn(this.searchValue())) this.focus();
    });
  }

  ngOnInit(): void {
    this.newSession();
    this.searchText
      .pipe(
        // A newer text ends the pause as well as the search, so that no answer to an older one appears.
        switchMap((text) =>
          timer(environment.locationSearchDebounce).pipe(
            filter(() => !this.selected()),
            switchMap(() => this.suggest(text)),
          ),
        ),
        takeUntilDestroyed(this.destroyed),
      )
      .subscribe((results) => this.showResults(results));
    // The text goes with the member who typed it, also where "Log Out" leads to no other page.
    this.memberId
      .pipe(
        pairwise(),
        filter(([former]) => !!former),
        takeUntilDestroyed(this.destroyed),
      )
      .subscribe(() => this.clear());
  }

  /** Searches for restaurants around a place. A failure is shown by the finder, which makes the same request. */
  setSearchLocation(place: GeocodeResult): void {
    this.appStateActions.setSearchLocation(place).catch(() => {});
  }

  newSession(): void {
    this.sessionToken = Math.random().toString(36);
  }

  selectItem(result: PlaceOption): void {
    // A double click is one pick.
    if (this.searching() || this.selected() === result) return;
    const text = result.address?.trim() ?? '';
    this.selected.set(result);
    this.searchStringValue.set(text);
    this.dispatchLocationSearchEvent(text);
    const place = result instanceof GeocodeResult ? result : result.geocodeResponse;
    if (place) this.announcePick(place);
    else void this.lookUp((result as LocationSearchResult).place_id!);
  }

  dispatchLocationSearchEvent(text: string): void {
    const isDelivery = this.currentTab().includes('delivery');
    this.eventStateActions.locationSearched(
      new LocationSearchedEvent({
        term: isDelivery ? 'delivery' : text,
        orderType: isDelivery ? 'delivery' : 'pickup',
      }),
    );
  }

  /** Picks the first place that the latest text may mean. */
  async searchFirstResult(): Promise<void> {
    const text = this.searchText.value;
    this.searching.set(true);
    const search = this.locations.placesSearch(text, this.sessionToken, this.latitude(), this.longitude());
    let failure: unknown;
    let places: PlaceOption[] | null = await search.catch((error) => ((failure = error), []));
    if (!places.length) {
      const substitute = this.locations.geocodeSearch(text, this.mapBounds());
      places = await firstValueFrom(substitute).catch((error) => (error instanceof NoSuchPlace ? [] : null));
    }
    if (this.destroyed.destroyed) return;
    this.failure.emit(failure);
    if (text !== this.searchText.value) return this.searchedFirst.emit('overtaken');
    this.searching.set(false);
    if (!places) return this.searchedFirst.emit('failed');
    if (places.length) this.selectItem(places[0]);
    this.searchedFirst.emit(places.length ? 'picked' : 'nothing');
  }

  /** Follows the guest's typing. */
  locationSearch(text: string): void {
    this.selected.set(undefined);
    this.searching.set(true);
    this.hasFoundNothing.set(false);
    this.hasFailed.set(false);
    this.searchResults.set([]);
    this.searchStringValue.set(text);
    this.searchText.next(text);
  }

  /** Forgets the text, and the search for it. */
  clear(): void {
    this.locationSearch('');
    this.searching.set(false);
  }

  focus(): void {
    this.field()?.nativeElement.focus();
  }

  private latitude(): number | undefined {
    return this.myLocation()?.coords.latitude ?? this.mapCenter()?.lat;
  }

  private longitude(): number | undefined {
    return this.myLocation()?.coords.longitude ?? this.mapCenter()?.lng;
  }

  /** True when there is something to search for. */
  private handIn(text?: SearchText | string): boolean {
    if (text !== undefined) this.searchText.next(String(text));
    return !!String(text ?? '');
  }

  /** Null without an answer. */
  private suggest(text: string): Observable<PlaceOption[]> | Promise<PlaceOption[] | null> {
    if (!text) return of([]);
    const { regionOnly, addressTypes } = this;
    return this.locations
      .placesSearch(text, this.sessionToken, this.latitude(), this.longitude(), regionOnly(), addressTypes())
      .catch((failure) => {
        console.error('Places could not be searched: ', failure);
        return null;
      });
  }

  private async lookUp(placeId: string): Promise<void> {
    const search = firstValueFrom(this.locations.placesDetail(placeId, this.sessionToken));
    this.newSession();
    // A place that can't be looked up is announced as no place.
    const place = await search.catch(() => null);
    if (!this.destroyed.destroyed) this.announcePick(place);
  }

  private announcePick(place: GeocodeResult | null): void {
    this.finderService.selectedGeolocationPositionSource.next(place);
    this.placePicked.emit(place);
    if (place) this.setSearchLocation(place);
  }

  private showResults(results: PlaceOption[] | null): void {
    this.searching.set(false);
    this.hasFailed.set(!results);
    this.hasFoundNothing.set(!results?.length && !!this.searchStringValue());
    this.searchResults.set(results ?? []);
  }
}
