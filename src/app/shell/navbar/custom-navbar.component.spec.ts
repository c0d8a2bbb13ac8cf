/*
 * Renders the bar in a headless app with an empty route table, then checks what it clears on a
 * change of guest and what it shows of bag and account. State goes in through the store or its
 * actions, and results are read from the store, localStorage and the rendered elements.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { HeadlessApp } from '../../../testing/headless-app';
import { PaymentCard, ScanToken } from '../../core/models/payment/wallet';
import { AuthenticatedUser } from '../../core/models/account/user';
import { Basket } from '../../core/models/basket/basket';
import { environment } from '../../core/settings/environment';
import { provideTexts } from '../../core/texts/provide-texts';
import { LocalAppStateActions } from '../../state/local/local-app-state-actions';
import { RootStore } from '../../state/root-state';
import { CustomNavbarComponent } from './custom-navbar.component';

describe('CustomNavbarComponent', () => {
  let app: HeadlessApp;

  beforeEach(() => {
    app = new HeadlessApp([provideTexts(), provideRouter([])]);
  });

  afterEach(() => app.close());

  const signIn = (userguid: string | null) =>
    TestBed.inject(RootStore).dispatch(
      'AUTHENTICATE',
      userguid ? new AuthenticatedUser({ userguid, firstname: 'Ann' }) : null,
    );

  async function create() {
    const fixture = TestBed.createComponent(CustomNavbarComponent);
    await fixture.whenStable();
    return fixture;
  }

  it('forgets cards, scan code and vault when the guest changes, not when the same guest is read again', async () => {
    // Ann is signed in before the bar exists, so hers is the identity that the wallet subscription
    // skips.
    signIn('ann');
    await create();
    const actions = TestBed.inject(LocalAppStateActions);
    // Fills all three places anew before each sign-in, so that `false` means something was kept
    // and `true` that everything is gone. The state is read right after the dispatch, so the
    // clearing has to happen synchronously.
    const isForgottenAfter = (guest: string | null) => {
      actions.setParCreditCards([new PaymentCard({})]);
      actions.setScanCode(new ScanToken({}));
      localStorage.setItem('ccIframe', 'x');
      signIn(guest);
      const { parCreditCards, scanCode } = TestBed.inject(RootStore).getValue().localAppState;
      return parCreditCards === null && scanCode === null && localStorage.getItem('ccIframe') === null;
    };
    // Ann read again keeps the wallet, Bea clears it, Bea read again keeps it, and the sign-out
    // with null clears it.
    expect(['ann', 'bea', 'bea', null].map(isForgottenAfter)).toEqual([false, true, false, true]);
  });

  it.each([
    [{ subtotal: 7.5 }, 'Some items'],
    [{ subtotal: 0 }, '0 items'],
    [{ products: [{ quantity: 1 }, { quantity: 2 }, { quantity: 4, name: 'Cutlery Set' }] }, '3 items'],
  ])('says of the bag %j that it has "%s"', async (fields, count) => {
    // The first two rows have a subtotal but no products: 7.5 stands for lines still unread, 0 for
    // an empty bag. In the third, 1 + 2 make 3, and the 4 cutlery sets don't count.
    app.actions.setBasket(new Basket({ id: 'kept', ...fields }));
    const link = (await create()).nativeElement.querySelector('[href="/order/my-bag"]');
    expect(link.getAttribute('aria-label')).toBe(`${count} in the bag, Navigate to bag`);
  });

  it('greets the guest, and has no account button where there are no accounts', async () => {
    signIn('ann');
    const text = async () => (await create()).nativeElement.textContent.replace(/\s+/g, ' ');
    expect(await text()).toContain('Hi, Ann!');
    // The component reads this flag once, when it is created. The second text() call sees the
    // change because it creates a new one.
    environment.guestOnly = true;
    expect(await text()).not.toContain('Hi, Ann!');
  });
});
