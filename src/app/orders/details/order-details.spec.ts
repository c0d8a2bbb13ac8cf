/*
 * Tests the behaviour of `OrderDetailsBase` through the component without a view, against a
 * `HeadlessApp` whose backend can be made to refuse requests, drop connections or lose answers.
 * Before each test a new guest signs in and both order lists are loaded. A test then opens the
 * details at some address, waits for the reads and checks the signals, the store and the address.
 * The last one checks only which orders `RecentService` counts as recent.
 */
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { answerAlert } from '../../../testing/alerts';
import { HeadlessApp, newRegular } from '../../../testing/headless-app';
import { OloOrderingService } from '../../core/clients/ordering-client';
import { Order } from '../../core/models/order/order';
import { provideTexts } from '../../core/texts/provide-texts';
import { getNow } from '../../core/time/store-time';
import { OrderDetailsComponent } from './order-details.component';
import { RecentService } from './recent.service';

describe('The details of an order', () => {
  let app: HeadlessApp;
  const url = () => TestBed.inject(Router).url;

  async function openSheet(address: string, inputs: object) {
    // Must come before the component is created, which reads the address once and decides by it
    // whether it shows a favourite.
    await TestBed.inject(Router).navigateByUrl(address);
    const fixture = TestBed.createComponent(OrderDetailsComponent);
    // The given inputs come last, so a test can pass `isModalView: false` to get a page.
    for (const [name, value] of Object.entries({ isModalView: true, ...inputs }))
      fixture.componentRef.setInput(name, value);
    // The first change detection runs `ngOnInit`, which starts reading. The inputs have to be set
    // by then, or there is no id to read.
    fixture.detectChanges();
    return fixture.componentInstance;
  }

  // The brackets reach the protected `shown`, which TypeScript refuses with a dot.
  const loaded = (details: OrderDetailsComponent) =>
    vi.waitFor(() => expect(details['shown'].isLoading()).toBe(false));

  beforeEach(async () => {
    app = new HeadlessApp([
      provideTexts(),
      provideIonicAngular(),
      provideRouter([{ path: '**', children: [] }]),
    ]);
    await app.signIn(newRegular('hana'));
    // The tests take their ids from these lists in the store, before any details are opened.
    await Promise.all([app.actions.getRecentOrders(), app.actions.getFavoriteOrders()]);
  });

  afterEach(() => app.close());

  it('take their id for a favourite’s among the favourites, and leave with the guest', async () => {
    const details = await openSheet('/order/favorites', { id: String(app.state.favoriteOrders![2].id) });
    await loaded(details);
    // For a favourite only the restaurant is read, so `order` stays undefined.
    expect([details.fav()?.name, details.order()]).toEqual(['Autumn morning', undefined]);
    expect(details.selectedLocation()?.name).toBe('Vellani Clybourn');

    // The details follow sign-outs only because the address contains "favorite".
    await app.actions.userLoggedOut();
    await vi.waitFor(() => expect(url()).toBe('/'));
  });

  it('read an order there when they are told to, and know its favourite', async () => {
    const { id, oloid } = app.state.recent![2];
    // `orderType` outweighs the address, so the order is read by its id and `fav` stays undefined.
    // The name comes from the favourite that matches the order.
    const details = await openSheet('/order/favorites', { id, orderType: 'recent' });
    await loaded(details);
    expect([details.order()?.oloid, details.favoriteName(), details.fav()]).toEqual([
      oloid,
      'The usual',
      undefined,
    ]);
  });

  it('show an order whose menu can’t be read', async () => {
    vi.spyOn(TestBed.inject(OloOrderingService), 'menu').mockRejectedValue(new Error('offline'));
    const details = await openSheet('/home', { id: app.state.recent![0].id });
    await loaded(details);
    expect([details.deliveryModeLocationMessage(), details.selectedMenu(), url()]).toEqual([
      'Curbside Location',
      undefined,
      '/home',
    ]);
  });

  it('let a guest who has gone on stay there when the order turns out to be unknown', async () => {
    // Keeps the output quiet and also marks the moment at which the failed read has been handled.
    const log = vi.spyOn(console, 'log').mockReturnValue();
    const details = await openSheet('/home', { id: 'unknown' });
    // Ends the visit while the read is still under way, which is what keeps the failure from
    // leading home.
    details.ionViewDidLeave();
    await vi.waitFor(() => expect(log).toHaveBeenCalledWith('error: ', expect.anything()));
    // The address alone could still be the old one while a navigation runs, so there must be none
    // under way either.
    expect([url(), TestBed.inject(Router).currentNavigation()]).toEqual(['/home', null]);
  });

  it('wait where they are for an order that can’t be read in an outage', async () => {
    // A 503 doesn't prove that the order is unknown, so the details stay open, with the order
    // missing.
    app.backend.refuse(/GET .orders/, 'Try later', 0, 503);
    const details = await openSheet('/order/recent', { id: app.state.recent![0].id });
    await vi.waitFor(() => expect(details['shown'].isMissing()).toBe(true));
    app.backend.recover();
    await details.doRefresh();
    expect([!!details.order(), details['shown'].isMissing(), url()]).toEqual([true, false, '/order/recent']);
  });

  it('show an order as cancelled when only the answer to its cancellation got lost', async () => {
    const details = await openSheet('/home', { id: app.state.recent![0].id });
    await loaded(details);
    app.backend.loseAnswers(/cancel/);
    // The flow's own look at the order fails too, so the sheet stays and reads it again.
    vi.spyOn(TestBed.inject(OloOrderingService), 'order').mockRejectedValueOnce(new Error('offline'));
    // Not awaited yet: the cancellation first asks the guest, and would wait forever without the
    // answer below.
    const cancellation = details.cancelOrder(details.order()!);
    await answerAlert('secondary');
    await cancellation;
    // The new look at the order isn't awaited by `cancelOrder`, so its result may arrive after the
    // cancellation has settled.
    await vi.waitFor(() => expect(details.order()?.status).toBe('Canceled'));
  });

  it('stay, and show the cancellation, when the order can’t be read after it', async () => {
    const { id } = app.state.recent![0];
    // The address has no id, so the page falls back on the input. Only a page refreshes after
    // cancelling, which is the step that fails here.
    const details = await openSheet('/order/recent', { id, isModalView: false });
    await loaded(details);
    app.backend.disconnect(/GET .orders|recentorders/);
    const cancellation = details.cancelOrder(details.order()!);
    await answerAlert('secondary');
    await cancellation;
    // The failed refresh doesn't undo the cancelled copy that was set before it, and the page
    // isn't left because an order already shows.
    expect([details.order()?.status, app.state.recent![0].status, url()]).toEqual([
      'Canceled',
      'Canceled',
      '/order/recent',
    ]);
  });

  it('count as recent for 90 days', () => {
    // One day to either side of the limit. The order without `timeplaced` below is dropped as
    // well.
    const [young, old] = [89, 91].map((days) => new Order({ timeplaced: getNow().minus({ days }) }));
    const recent = TestBed.inject(RecentService).checkOldestSupportedDay([young, old, new Order({})]);
    expect(recent).toEqual([young]);
  });
});
