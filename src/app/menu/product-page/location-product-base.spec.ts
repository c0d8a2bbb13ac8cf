/*
 * Drives the product page in a headless app whose backend can hold, refuse or cut off requests,
 * which fixes the order in which things happen. The first suite reaches the page through the
 * router; the second creates it as a dialog, with inputs and with mocks for the modal and popover
 * services. Results are read from the page's button, the address, the app's state and bag, and the
 * mocks.
 */
import { PlatformLocation } from '@angular/common';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavigationStart, Router, provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { ModalController } from '@ionic/angular/modal-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';
import { Subject, filter, first } from 'rxjs';
import { openAlert } from '../../../testing/alerts';
import { HeadlessApp, allModes, pickupOnly } from '../../../testing/headless-app';
import { Basket } from '../../core/models/basket/basket';
import { ProductFormLayout, ProductPageLayout } from '../../core/models/enums';
import { findProductByProperty } from '../../core/models/menu/menu-search';
import { provideTexts } from '../../core/texts/provide-texts';
import { AvailabilityService } from '../../open-order/availability/availability.service';
import { PopoverService } from '../../widgets/popover/popover.service';
import { CustomLocationProductComponent } from './custom-location-product.component';
import { CustomProductModule } from './custom-product.routes';

@Component({ template: '' })
class OtherPage {}

describe('The product page at its address', () => {
  const clybourn = '/location/vellani-clybourn/menu';
  const cookie = `${clybourn}/sweets/one-very-good-cookie`;
  let app: HeadlessApp;
  let harness: RouterTestingHarness;
  // A navigation to /slow stays pending until this emits, so a test can act while the guest is on
  // the way.
  const slowPage = new Subject<boolean>();

  beforeEach(async () => {
    app = new HeadlessApp([
      provideTexts(),
      provideIonicAngular(),
      provideRouter([
        { path: 'location/:slug/menu/:category/:product', children: CustomProductModule },
        { path: 'slow', component: OtherPage, canActivate: [() => slowPage] },
        { path: '**', component: OtherPage },
      ]),
    ]);
    // The harness takes its router from the TestBed, so the app with its providers must exist
    // first.
    harness = await RouterTestingHarness.create();
  });

  afterEach(() => {
    // Only one test fakes the clock, but restoring it here also covers the case that this test
    // fails.
    vi.useRealTimers();
    app.close();
  });

  async function open(address: string) {
    const page = await harness.navigateByUrl(address);
    // The harness has no Ionic outlet to call this hook. Without it a page that isn't a dialog
    // begins no visit and loads nothing.
    (page as CustomLocationProductComponent).ionViewWillEnter();
  }
  const find = <E extends HTMLElement>(selector: string) =>
    harness.routeNativeElement!.querySelector<E>(selector);
  // Matches the add button as well as the one beside an error, so a test has to check the text to
  // know which it got. waitUntil polls while the result is null.
  const shownButton = () =>
    vi.waitUntil(() =>
      find<HTMLButtonElement>('.submit app-button button, [role="alert"] + app-button button'),
    );
  const leadsTo = (url: string) => vi.waitFor(() => expect(TestBed.inject(Router).url).toBe(url));

  it('opens a dish where the order is, whatever else is under way or out of reach', async () => {
    await app.actions.getLocation(allModes);
    // The change of time stays open while the page loads. Awaiting it before the release would
    // block the test for good.
    const release = app.backend.hold(/PUT/);
    const change = app.actions.setAsap();
    // Lookups of a restaurant fail from here on, so the page has to manage with the one that the
    // app already holds.
    app.backend.disconnect(/restaurants.(byslug|by-id)/);
    await open(cookie);
    expect((await shownButton()).textContent).toContain('Add To Cart');
    release();
    await change;
  });

  it('can be tried again after an outage', async () => {
    await app.actions.getLocation(pickupOnly);
    app.backend.refuse(/./, 'Busy', 0, 429);
    await open(cookie);
    const button = await shownButton();
    expect(button.textContent).toContain('Try Again');
    app.backend.recover();
    button.click();
    // Just after the click the old button may still be there, so finding it and checking its text
    // are repeated together.
    await vi.waitFor(async () => expect((await shownButton()).textContent).toContain('Add To Cart'));
    // The order began at another restaurant; the retry must also have moved it to the one in the
    // address.
    expect(app.state.basket?.vendorid).toBe(allModes);
  });

  it('says why the link to a dish leads elsewhere when its restaurant takes no orders', async () => {
    await app.actions.getLocation(allModes);
    await app.actions.addToBasket([app.line('Apple Juice Box')]);
    await open(cookie.replace('clybourn', 'river-north'));
    expect((await openAlert()).description).toEqual([expect.stringContaining('the restaurant in your link')]);
    await leadsTo('/menu');
    // The guest is led away, but the order stays with the restaurant it had.
    expect(app.state.selectedLocation?.id).toBe(allModes);
  });

  it('brings the order back when it was on its way elsewhere', async () => {
    await app.actions.getLocation(allModes);
    const release = app.backend.hold(/transfer/);
    const move = app.actions.getLocation(pickupOnly);
    await open(cookie);
    // The page must have its restaurant before the move goes on: it reacts to a change of location
    // only when it already shows one.
    await shownButton();
    release();
    await move;
    // The finished move takes the order elsewhere first; the page notices, loads again and brings
    // it back, hence the wait.
    await vi.waitFor(() => expect(app.state.basket?.vendorid).toBe(allModes));
    expect((await shownButton()).textContent).toContain('Add To Cart');
  });

  // A wanted time counts instead of the present one: at 15:00 an order for 09:00 is offered the
  // dish, while at 09:00 one for 15:00 isn't. As soon as possible, or without a basket, the
  // present time decides.
  it.each([
    ['10:59', 'as soon as possible', true],
    ['11:01', 'as soon as possible', false],
    ['15:00', '09:00', true],
    ['09:00', '15:00', false],
    ['15:00', undefined, false],
  ])('at %s, with an order for %s, offers what is served until 11:00: %s', async (now, wanted, isOffered) => {
    await app.actions.getLocation(allModes);
    const basket = app.state.basket!;
    // "10:59" becomes hour 10 and minute 59 on the day of the basket's current time.
    const at = (time: string) => {
      const [hour, minute] = time.split(':').map(Number);
      return basket.getCurrentTime().set({ hour, minute });
    };
    // A text without a colon leaves timewanted undefined, which stands for as soon as possible. No
    // text at all means no basket.
    const timewanted = wanted?.includes(':') ? at(wanted) : undefined;
    // Assigning onto a new Basket keeps the class's methods, which a spread into a plain object
    // would lose.
    app.actions.setBasket(wanted ? Object.assign(new Basket(), basket, { timewanted }) : null);
    // Only Date is replaced, so timers run on and the waits below still end.
    vi.useFakeTimers({ now: at(now).valueOf(), toFake: ['Date'] });
    await open(`${clybourn}/all-day-breakfast/early-bird-bagel`);
    expect((await shownButton()).disabled).toBe(!isOffered);
    expect(find('.submit')!.textContent.includes('Available Everyday 5:30am to 11:00am')).toBe(!isOffered);
  });

  it('adds a dish without a basket, but not at a restaurant that takes no orders', async () => {
    // Keeps the app without a basket while both pages open; the recovery further down lets the add
    // create one.
    app.backend.refuse(/baskets.create/);
    await open(cookie.replace('clybourn', 'river-north'));
    const button = await shownButton();
    expect([button.textContent, button.disabled]).toEqual([
      expect.stringContaining('Item Unavailable'),
      true,
    ]);

    // Only the slug differs, so the router keeps the component and the page loads again from its
    // changed parameters.
    await open(cookie);
    await vi.waitFor(async () => expect((await shownButton()).textContent).toContain('Add To Cart'));
    app.backend.recover();
    (await shownButton()).click();
    await leadsTo(clybourn);
    expect(app.bag).toEqual(['1 One Very Good Cookie']);
  });

  it('leaves a guest alone who is on the way elsewhere when the dish is added', async () => {
    const tell = vi.spyOn(TestBed.inject(PopoverService), 'presentPopover').mockResolvedValue();
    await app.actions.getLocation(allModes);
    await open(cookie);
    // Keeps the add unfinished until the guest has set out for another page.
    const release = app.backend.hold(/products.batch/);
    (await shownButton()).click();
    const arrival = TestBed.inject(Router).navigateByUrl('/slow');
    release();
    await vi.waitFor(() => expect(tell).toHaveBeenCalledOnce());
    slowPage.next(true);
    // A navigation that is overtaken by another resolves to false, so true shows that the finished
    // add didn't send the guest to the menu. The guard opens only after the guest was told, which
    // leaves the add time to interfere.
    expect(await arrival).toBe(true);
  });

  it('tells nothing to whoever comes after a guest who has logged out during the add', async () => {
    await app.signIn();
    await app.actions.getLocation(allModes);
    await open(cookie);
    const release = app.backend.hold(/products.batch/);
    (await shownButton()).click();
    // The request must be under way before the guest leaves, or the test would log out with
    // nothing pending.
    await vi.waitFor(() => expect(app.backend.sent.at(-1)).toContain('products/batch'));
    await TestBed.inject(Router).navigateByUrl('/order');
    app.actions.forgetOrders();
    const signedOut = app.actions.userLoggedOut();
    release();
    await signedOut;
    // Nothing can be awaited for a message that must not come. One turn of the timer queue lets
    // promise callbacks that are ready run before the check.
    await new Promise((resolve) => setTimeout(resolve));
    expect(app.state.alertContent).toBeUndefined();
  });

  it('leaves no word for a later menu when the guest turns away from it as it opens', async () => {
    await app.actions.getLocation(allModes);
    await open(cookie);
    const button = await shownButton();
    const router = TestBed.inject(Router);
    const starts = router.events.pipe(filter((event) => event instanceof NavigationStart));
    // Overtakes the page's own navigation to the menu at its start. Without first(), the new
    // navigation's start would set off another, and so on.
    starts.pipe(first()).subscribe(() => void router.navigateByUrl('/order/my-bag'));
    button.click();
    await leadsTo('/order/my-bag');
    // The dish is in the bag, yet the note of it for the menu must be gone, as that menu didn't
    // open.
    await vi.waitFor(() => expect(TestBed.inject(AvailabilityService).lastItemAdded).toBeNull());
    expect(app.bag).toEqual(['1 One Very Good Cookie']);
  });
});

describe('The product page as a dialog', () => {
  let app: HeadlessApp;
  afterEach(() => app.close());

  async function open() {
    const dismiss = vi.fn().mockResolvedValue(true);
    const presentPopover = vi.fn();
    app = new HeadlessApp([
      provideRouter([]),
      provideTranslateService(),
      { provide: ModalController, useValue: { dismiss } },
      { provide: PopoverService, useValue: { presentPopover } },
    ]);
    // Fills the state with the restaurant and menu that are handed to the dialog below.
    await app.actions.createBasket(allModes);
    // Must be in place before the component starts, because the page registers its listener as its
    // visit begins. The spy still calls the real method.
    const onPopState = vi.spyOn(TestBed.inject(PlatformLocation), 'onPopState');
    const { selectedLocation, selectedMenu } = app.state;
    const { componentRef, nativeElement } = TestBed.createComponent(CustomLocationProductComponent);
    const inputs = {
      modalView: true,
      selectedLocation,
      selectedMenu,
      categoryProduct: findProductByProperty('name', 'Brown Sugar Milk Tea', selectedMenu),
      pdpLayout: ProductPageLayout.PRODUCT_IMAGE_RIGHT,
      pdpFormType: ProductFormLayout.MODAL_DEFAULT,
    };
    // The inputs have to be set before ngOnInit, which reads modalView and, for a dialog, starts
    // the load at once.
    for (const [name, value] of Object.entries(inputs)) componentRef.setInput(name, value);
    const addButton = await vi.waitUntil(() =>
      (nativeElement as HTMLElement).querySelector<HTMLElement>('.submit app-button button'),
    );
    // Calls the registered listeners directly, as a step back would, without touching the
    // browser's history.
    const stepBack = () =>
      onPopState.mock.calls.forEach(([listener]) => listener({ type: 'popstate', state: null }));
    return { addButton, dismiss, presentPopover, stepBack };
  }

  it('closes as soon as the product is sent, and then tells the guest', async () => {
    const { addButton, dismiss, presentPopover } = await open();
    addButton.click();
    // Checked without a wait: the dialog has to close within the click itself and not after the
    // backend's answer. The message, by contrast, is awaited.
    expect(dismiss).toHaveBeenCalledOnce();
    await vi.waitFor(() => expect(presentPopover).toHaveBeenCalledOnce());
    expect(app.bag).toEqual(['1 Brown Sugar Milk Tea']);
  });

  it('closes on a step back', async () => {
    const { dismiss, stepBack } = await open();
    stepBack();
    // The listener closes the dialog in the same call, so no wait is needed here either.
    expect(dismiss).toHaveBeenCalledOnce();
  });
});
