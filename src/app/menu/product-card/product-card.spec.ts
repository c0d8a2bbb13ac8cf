/*
 * Drives the rendered card through clicks, with a headless app whose backend can refuse, hold or
 * lose answers. Most of the cases follow a cross-sell's quick add: the bag opens at once, and the
 * outcome of the request then decides between staying there, an alert and the product's page.
 * Since the card doesn't wait for that outcome before it opens the bag, the tests poll for the
 * URL, the bag or the alert.
 */
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { ModalController } from '@ionic/angular/modal-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { NEVER } from 'rxjs';
import { HeadlessApp, allModes } from '../../../testing/headless-app';
import { CategoryProduct } from '../../core/models/menu/category-product';
import { findProductByProperty } from '../../core/models/menu/menu-search';
import { provideTexts } from '../../core/texts/provide-texts';
import { RootStore } from '../../state/root-state';
import { CustomDefaultProductCardComponent } from './custom-default-product-card.component';

describe('A product card', () => {
  let app: HeadlessApp;

  beforeEach(async () => {
    // The guard of "slow" never answers, so a navigation there stays under way for good. The
    // wildcard accepts every other URL without rendering a page.
    app = new HeadlessApp([
      provideTexts(),
      provideIonicAngular(),
      provideRouter([
        { path: 'slow', canActivate: [() => NEVER], children: [] },
        { path: '**', children: [] },
      ]),
    ]);
    await app.actions.createBasket(allModes);
  });

  afterEach(() => app.close());

  // Renders a card for a copy of the menu's cookie. `changes` replace whole fields of the product,
  // and `inputs` come last, so they win over the default link and location.
  async function show(changes: object, inputs: object) {
    const cookie = findProductByProperty('name', 'One Very Good Cookie', app.state.selectedMenu);
    const product = new CategoryProduct({ ...cookie, ...changes });
    const card = TestBed.createComponent(CustomDefaultProductCardComponent);
    const all = { product, link: ['/menu', 'cookie'], location: app.state.selectedLocation, ...inputs };
    for (const [name, value] of Object.entries(all)) card.componentRef.setInput(name, value);
    await card.whenStable();
    return card.nativeElement as HTMLElement;
  }
  // One metadata entry, which replaces all of the cookie's own metadata when it is spread into
  // `changes`.
  const entry = (key: string, value: string) => ({ metadata: [{ key, value }] });
  const router = () => TestBed.inject(Router);
  const leadsTo = (url: string) => vi.waitFor(() => expect(router().url).toBe(url));

  it('shows the tags that the brand knows, and the sodium warning only among them', async () => {
    const menuitemlabels = [{ code: 'NYCHighSodium' }];
    const tagged = await show(
      { menuitemlabels, ...entry('product-tags', 'Togo-Fave, spicy , GLUTEN-FREE') },
      {},
    );
    const pills = [...tagged.querySelectorAll('.tag')].map(
      (tag) => tag.querySelector('img')?.alt ?? tag.textContent,
    );
    // The tags are trimmed and compared in lower case, and "spicy" falls out because tagTexts
    // doesn't have it.
    expect(pills).toEqual(['TO-GO Fave', 'GF', 'High Sodium Warning']);
    // Empty metadata make productTags undefined, and then the sodium label alone brings up no tag.
    expect((await show({ menuitemlabels, metadata: [] }, {})).querySelector('.tag')).toBeNull();
  });

  it('reports the click on a product that opens as a dialog, and stays', async () => {
    // Without `crosssell` the card has no form and can't be added, so the click ends in the branch
    // of addToBag that would navigate if the product didn't open as a dialog.
    const navigate = vi.spyOn(router(), 'navigate');
    const card = await show(entry('product-display', 'modal'), { clickable: true, context: 'Sweets' });
    card.querySelector('a')!.click();
    expect(TestBed.inject(RootStore).getValue().eventState).toMatchObject({
      productClicked: { list: 'Sweets' },
      context: 'Sweets',
    });
    expect(navigate).not.toHaveBeenCalled();
  });

  it('adds a cross-sell once for a double press, and shows the bag', async () => {
    const button = (await show({}, { crosssell: true })).querySelector('button')!;
    button.click();
    // Pressed again in the same tick: isAdding has to be true before quickAdd first awaits
    // anything, or a second line would be sent.
    button.click();
    await leadsTo('/order/my-bag');
    await vi.waitFor(() => expect(app.bag).toEqual(['1 One Very Good Cookie']));
    expect(app.backend.sent.filter((call) => call.includes('products/batch'))).toHaveLength(1);
  });

  it('stays in the bag when the answer to an add is lost, and adds once on the next press', async () => {
    const button = (await show({}, { crosssell: true })).querySelector('button')!;
    // A lost answer counts as "unknown", not "refused", so hasAddFailed stays false and the button
    // can be pressed again.
    app.backend.loseAnswers(/baskets/);
    button.click();
    await vi.waitFor(() => expect(app.state.openAlert).toBe(true));
    expect(app.state.alertContent?.description?.[0]).toContain('We couldn’t update your bag');
    await leadsTo('/order/my-bag');

    app.backend.recover();
    button.click();
    await vi.waitFor(() => expect(app.bag).toEqual(['1 One Very Good Cookie']));
    // The count covers both presses.
    expect(app.backend.sent.filter((call) => call.includes('products/batch'))).toHaveLength(1);
  });

  it('tells nothing to whoever comes after a guest who has logged out during the add', async () => {
    // Holding the answer leaves time to log out while quickAdd is still waiting for it.
    const release = app.backend.hold(/products\/batch/);
    (await show({}, { crosssell: true })).querySelector('button')!.click();
    await leadsTo('/order/my-bag');
    await TestBed.inject(Router).navigateByUrl('/order');
    app.actions.forgetOrders();
    release();
    await app.actions.waitForBasketTurns();
    // An alert that must not appear can't be polled for, so this lets the pending promise steps
    // run out first.
    await new Promise((resolve) => setTimeout(resolve));
    expect(app.state.alertContent).toBeUndefined();
  });

  // The first two rows skip the quick add and go straight to the page, so nothing needs refusing.
  // The third goes through the bag: the refusal sets hasAddFailed, and the page follows because
  // the guest is still in the bag.
  it.each([
    ['must not be added without a look', entry('auto-add', 'false'), /never/],
    ['is not served', entry('availability', JSON.stringify({ storeIds: 'elsewhere' })), /never/],
    ['is refused', {}, /products\/batch/],
  ])('opens the page of a cross-sell that %s', async (_, changes, refused) => {
    app.backend.refuse(refused);
    (await show(changes, { crosssell: true })).querySelector('button')!.click();
    await leadsTo('/menu/cookie');
    expect(app.bag).toEqual([]);
  });

  const openDialog = () =>
    vi
      .spyOn(TestBed.inject(ModalController), 'getTop')
      .mockResolvedValue(document.createElement('ion-modal'));

  // Each row breaks one condition of isGuestInBag: the URL, no navigation under way, no open
  // dialog. The slow navigation isn't awaited, as it would never end, and the URL meanwhile stays
  // that of the bag.
  it.each([
    ['has gone on from the bag', () => router().navigateByUrl('/home'), '/home'],
    ['has just pressed a link', () => void router().navigateByUrl('/slow'), '/order/my-bag'],
    ['has just opened a dialog', () => void openDialog(), '/order/my-bag'],
  ])('leaves a guest who %s there, and says why an add was refused', async (_, goOn, url) => {
    app.backend.refuse(/products\/batch/, 'The fryer is cold.');
    // The refusal must come only after the guest has moved, or the card would open the product's
    // page.
    const release = app.backend.hold(/products\/batch/);
    (await show({}, { crosssell: true })).querySelector('button')!.click();
    await leadsTo('/order/my-bag');
    await goOn();
    release();
    await vi.waitFor(() => expect(app.state.openAlert).toBe(true));
    expect(app.state.alertContent?.description).toEqual(['The fryer is cold.']);
    expect(router().url).toBe(url);
  });
});
