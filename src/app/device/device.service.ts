/*
 * Gives the app one place to reach the phone: keyboard, brightness, permissions, browser windows
 * and the update notice. The constructor starts reading the device info and the brightness without
 * waiting, so both fields can still be undefined when a method runs, and the methods allow for
 * that. `subscribeToPause` ties work to the app's leaving and returning until `killSubs` ends it
 * through `stop`. Questions to the guest go through the store with `ask`, and permission matters
 * are passed on to SystemPermissions.
 */
import { DOCUMENT, Injectable, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { TranslateService } from '@ngx-translate/core';
import { BehaviorSubject, Subject, takeUntil } from 'rxjs';
import { injectPart } from '../core/load-part';
import type { AlertContent } from '../core/models/screen';
import { environment } from '../core/settings/environment';
import { type DeviceInfo, device } from '../native/identity/device-info';
import { openInApp, openInSystemBrowser } from '../native/in-app-browser';
import { keyboard } from '../native/screen/keyboard';
import { screenBrightness } from '../native/screen/screen-brightness';
import { AppStateActions } from '../state/app/app-state-actions';
import { ask } from '../state/app/ask';
import { RootStore } from '../state/root-state';
import { compareVersions } from './compare-versions';
import { LoyaltyDevice } from './loyalty-device';
import { isAndroidTenOrLater, isIphoneWithoutHomeButton } from './phone-model';
import { SystemPermissions } from './system-permissions';

/**
 * Takes the failure of native calls whose result the app can do without; otherwise each would
 * surface as an unhandled rejection.
 */
const ignore = () => {};

/** What pages and services ask of the phone; in a browser its plain equivalent happens, or nothing. */
@Injectable({ providedIn: 'root' })
export class DeviceService {
  private readonly document = inject(DOCUMENT);
  private readonly window = this.document.defaultView!;
  private readonly platform = inject(Platform);
  private readonly store = inject(RootStore);
  private readonly translate = inject(TranslateService);
  private readonly loyaltyDevice = inject(LoyaltyDevice);
  private readonly permissions = inject(SystemPermissions);
  private readonly stop = new Subject<void>();

  readonly keyboardOpen = new BehaviorSubject(false);
  /** The installed version is too old to order with. */
  updateRequired = false;
  /**
   * Undefined until the phone has answered, and for good outside the mobile app or when the call
   * fails.
   */
  device?: DeviceInfo;
  /**
   * The brightness found at start, which is written back at every pause.
   */
  userDefaultScreenBrightness?: number;

  constructor() {
    if (this.platform.is('hybrid')) this.subscribeToKeyboard();
    if (!environment.isMobileApp) return;
    device.getInfo().then((info) => (this.device = info), ignore);
    screenBrightness
      .getBrightness()
      .then(({ brightness }) => (this.userDefaultScreenBrightness = brightness), ignore);
  }

  /**
   * Ends the subscriptions to pause and resume. The keyboard listeners don't depend on `stop` and
   * stay. As `stop` is completed too, it can't end subscriptions made afterwards.
   */
  killSubs(): void {
    this.stop.next();
    this.stop.complete();
  }

  initializePunchhHeaders(): void {
    if (environment.punchh) this.loyaltyDevice.keepHeaders();
  }

  subscribeToKeyboard(): void {
    if (!environment.isMobileApp) return;
    const onShow = () => {
      this.keyboardOpen.next(true);
      // The platform is looked up at each event, so nothing scrolls before the device info is
      // there. The field is looked up after the 800 ms and is therefore the one focused at that
      // moment.
      if (this.device?.platform === 'ios') setTimeout(() => this.showFocused(), 800);
    };
    keyboard.addListener('keyboardWillShow', onShow).catch(ignore);
    keyboard.addListener('keyboardWillHide', () => this.keyboardOpen.next(false)).catch(ignore);
  }

  /**
   * Each call adds another pair of subscriptions, so a second call would double the work and the
   * notices.
   */
  subscribeToPause(): void {
    if (!environment.isMobileApp) return;
    this.platform.pause.pipe(takeUntil(this.stop)).subscribe(() => {
      const brightness = this.userDefaultScreenBrightness;
      // Compared with undefined because 0 is a brightness too and has to be restored.
      if (brightness !== undefined) screenBrightness.setBrightness({ brightness }).catch(ignore);
      keyboard.hide().catch(ignore);
    });
    this.platform.resume.pipe(takeUntil(this.stop)).subscribe(() => {
      if (this.updateRequired && environment.requireForcedUpdate) void this.notifyForcedUpdate();
    });
  }

  /** The notice can be closed, and comes back whenever the guest returns to the app. */
  async notifyForcedUpdate(): Promise<void> {
    const answer = await ask(this.store, {
      title: this.translate.instant('Alert_Action.forced_update.title'),
      description: [this.translate.instant('Alert_Action.forced_update.description')],
      button: this.translate.instant('Alert_Action.forced_update.buttonLabel'),
      forceKitAlert: true,
      backdropDismiss: false,
    });
    // Any other answer just ends the notice; `updateRequired` stays set, so the next return asks
    // again.
    if (answer === 'primary') this.launchBrowser(this.appStorePage);
  }

  /** True when the app may know where the guest is. With `noPrompt` nobody is asked. */
  requestLocationPermission(askSettings = false, noPrompt = false): Promise<boolean> {
    return this.permissions.requestLocation(askSettings, noPrompt);
  }

  waitForResume(): Promise<void> {
    return this.permissions.waitForResume();
  }

  /** True when the guest followed the offer and the settings opened. */
  askToGoToSettings(kind: 'location' | 'notification'): Promise<boolean> {
    return this.permissions.askToGoToSettings(kind);
  }

  compareVersions(a: string, operator: string, b: string): boolean {
    return compareVersions(a, operator, b);
  }

  /**
   * `forceInApp` matters only in a hybrid app: elsewhere the page opens in a new tab, which gets
   * no handle on this window.
   */
  launchBrowser(address: string, forceInApp = false): void {
    if (!this.platform.is('hybrid')) {
      this.window.open(address, '_blank', 'noopener, noreferrer');
    } else if (environment.supportsInAppBrowser || forceInApp) {
      openInApp(address);
    } else {
      openInSystemBrowser(address);
    }
  }

  private get appStorePage(): string {
    // Whatever isn't iOS gets the Android link, a desktop browser included.
    return this.platform.is('ios') ? environment.iosAppLink : environment.androidAppLink;
  }

  private showFocused(): void {
    this.document.querySelector(':focus')?.scrollIntoView({ behavior: 'smooth', block: 'center' });
  }

  // The platform's interface: nothing in this app uses what follows.

  private readonly appStateActions = inject(AppStateActions);
  private readonly kitAlert = injectPart(
    () => import('./kit-alert'),
    (part) => part.KitAlert,
  );

  async askAboutApp(): Promise<void> {
    const answer = await ask(this.store, {
      title: 'HEY!',
      description: ['Would you like to open the app?'],
      button: 'Yes',
      closeButton: 'No',
      hasCloseButton: true,
      name: 'suggest-app',
      once: true,
    });
    // Closing the alert counts like a no: anything but 'primary' is stored as declined.
    if (answer !== 'primary') return this.appStateActions.setDeclinedToOpenApp(true);
    this.window.open(`${environment.vendorName.toLowerCase()}://`, '_self');
    // `open` doesn't tell whether an app took the address, so the store page follows after 50 ms
    // in either case.
    setTimeout(() => this.window.open(this.appStorePage, '_blank'), 50);
  }

  hideAndroidButtons(): boolean {
    return false;
  }

  androidTenAndUp(): boolean {
    return !!this.phone && isAndroidTenOrLater(this.phone);
  }

  determineIosVersion(): boolean {
    return !!this.phone && isIphoneWithoutHomeButton(this.phone);
  }

  async constructKitAlert(content: AlertContent): Promise<string | null> {
    // Without its code the alert can't show, which counts as no answer.
    const kitAlert = await this.kitAlert().catch(() => null);
    return kitAlert && kitAlert.show(content);
  }

  openAppSettings(): Promise<boolean> {
    return this.permissions.openAppSettings();
  }

  initBackgroundServices(): null {
    return null;
  }

  /**
   * Undefined in a browser and until the device info has arrived; both checks of the phone's model
   * then answer false.
   */
  private get phone(): DeviceInfo | undefined {
    return environment.isMobileApp && this.platform.is('hybrid') ? this.device : undefined;
  }
}
