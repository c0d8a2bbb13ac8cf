import { HTTP_INTERCEPTORS } from '@angular/common/http';
import { type EnvironmentProviders, type Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideHttp } from '../app/core/http/provide-http';
import { Login } from '../app/core/models/account/account';
import { BasketProduct } from '../app/core/models/basket/basket-product';
import { findProductByProperty } from '../app/core/models/menu/menu-search';
import { ZenmurLoyaltyProvider } from '../app/core/providers/loyalty-provider';
import { ZenmurSSOProvider } from '../app/core/providers/sso-provider';
import { environment } from '../app/core/settings/environment';
import { provideTexts } from '../app/core/texts/provide-texts';
import { AppStateActions } from '../app/state/app/app-state-actions';
import { CustomAppStateActions } from '../app/state/app/custom-app-state-actions';
import { httpInterceptors } from '../app/state/http/http-interceptors';
import { PunchhLoyaltyService } from '../app/state/loyalty/punchh-loyalty.service';
import { RootStore, provideRootState } from '../app/state/root-state';
import { PunchhIDPService } from '../app/state/sso/punchh-idp.service';
import { BackendFaults } from './backend-faults';

/** Restaurants of the stand-in that never close: what a test finds there doesn't hang on the time of day. */
export const allModes = 2103;
export const pickupOnly = 2204;
export const holdsOrders = 2302;

/**
 * The whole app without its screens, against the stand-in backend: `actions` does what a guest does, `state` is what
 * came of it. To be made in `beforeEach`; every test has a device of its own.
 */
export class HeadlessApp {
  /** What the backend is asked, and what it refuses. */
  backend!: BackendFaults;

  private readonly settings = { ...environment };

  constructor(private readonly providers: (Provider | EnvironmentProviders)[] = []) {
    localStorage.clear();
    environment.apiBaseUrl = `${process.env['SANDBOX']}/api`;
    environment.radarBaseUrl = process.env['SANDBOX_OUTSIDE']!;
    this.start();
  }

  get actions() {
    return TestBed.inject(AppStateActions);
  }

  get state() {
    return TestBed.inject(RootStore).getValue().appState;
  }

  /** What is in the bag, such as "2 Apple Juice Box". */
  get bag() {
    return this.state.basket?.products?.map(({ quantity, name }) => `${quantity} ${name}`);
  }

  /** A product of the chosen restaurant's menu, to be put into the bag. */
  line(name: string, quantity = 1) {
    const product = findProductByProperty('name', name, this.state.selectedMenu);
    return new BasketProduct({ productid: product!.id, quantity });
  }

  async signIn({ email, password } = newRegular()) {
    await this.actions.authenticate(new Login({ login: email, password }));
    // Nobody else waits for the basket to become the guest's.
    await this.actions.waitForBasketTurns();
  }

  /** Closes the app and opens it again on the same device. */
  restart() {
    TestBed.resetTestingModule();
    this.start();
  }

  /** To be called in `afterEach`. */
  close() {
    for (const name of Object.keys(environment)) delete (environment as Record<string, unknown>)[name];
    Object.assign(environment, this.settings);
  }

  private start() {
    this.backend = new BackendFaults();
    TestBed.configureTestingModule({
      providers: [
        provideRootState(),
        provideTexts(),
        provideHttp(httpInterceptors),
        { provide: HTTP_INTERCEPTORS, useValue: this.backend, multi: true },
        { provide: AppStateActions, useExisting: CustomAppStateActions },
        { provide: ZenmurSSOProvider, useExisting: PunchhIDPService },
        { provide: ZenmurLoyaltyProvider, useExisting: PunchhLoyaltyService },
        this.providers,
      ],
    });
  }
}

/** A regular guest with past orders, cards and rewards whom no other test knows. */
export const newRegular = (name = 'ann') => ({
  email: `${name}+${crypto.randomUUID()}@vellani.example`,
  password: 'Welcome1!',
});
