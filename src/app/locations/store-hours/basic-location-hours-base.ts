/*
 * Holds what the views of a restaurant's hours share: the restaurant comes in as an input, `weeks`
 * derives the hours of each mode from it, and `currentTab` says which mode is on show.
 * Initialisation picks the first tab, and the guest's presses change it from there. Subclasses
 * only read these signals and arrange them for display.
 */
import { Directive, type OnInit, computed, inject, input, signal } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import type { Restaurant } from '../../core/models/restaurant/restaurant';
import { environment } from '../../core/settings/environment';
import { DeviceService } from '../../device/device.service';
import { dismissTop } from '../../widgets/sheets/inject-dismiss';
import { LocationService } from '../location.service';
import { type HoursTab, modeHours } from './mode-hours';

/** A restaurant's opening hours by handoff mode; one mode is shown at a time. */
@Directive()
export abstract class BasicLocationHoursBase implements OnInit {
  readonly location = input.required<Restaurant>();

  protected readonly startingTab: HoursTab = 'pickupHours';
  /**
   * Undefined until `ngOnInit`, and again after a toggle has closed the open mode.
   */
  protected readonly currentTab = signal<HoursTab | undefined>(undefined);
  /**
   * Follows the input. A mode that the restaurant doesn't offer has no entry here, so readers must
   * expect undefined.
   */
  protected readonly weeks = computed(() => modeHours(this.location()));

  ngOnInit(): void {
    // By now a subclass's fields are initialised too, so its own `startingTab` would count.
    this.currentTab.set(this.startingTab);
  }

  /** With `toggle` the open one closes. */
  onHandoffChange(tab: HoursTab, toggle = false): void {
    // With pickup open, pickup with `toggle` gives undefined and without it stays pickup; delivery
    // replaces it either way.
    this.currentTab.update((current) => (toggle && current === tab ? undefined : tab));
  }

  // The platform's interface: nothing in this app uses what follows.

  protected readonly environment = environment;

  private readonly deviceService = inject(DeviceService);
  private readonly locationService = inject(LocationService);
  private readonly dialogs = inject(ModalController);

  onTabChange(tab: HoursTab): void {
    this.currentTab.set(tab);
  }

  directionsClick(_event?: Event): void {
    this.locationService.directionsClick(this.location());
  }

  externalSite(): void {
    this.deviceService.launchBrowser(this.location().directionsURL);
  }

  async closeLocationHoursModal(): Promise<void> {
    await dismissTop(this.dialogs);
  }
}
