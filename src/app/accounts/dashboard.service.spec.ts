import { AuthenticatedUser } from '../core/models/account/user';
import { TestBed } from '@angular/core/testing';
import { Restaurant } from '../core/models/restaurant/restaurant';
import { SavedDeliveryAddress } from '../core/models/account/saved-address';
import { RootStore, provideRootState } from '../state/root-state';
import { DashboardService } from './dashboard.service';

describe('DashboardService', () => {
  let service: DashboardService;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideRootState()] });
    service = TestBed.inject(DashboardService);
  });

  it('shows hearts to signed-in guests only', () => {
    const [store, other] = [new Restaurant({ id: 7 }), new Restaurant({ id: 8 })];
    const favorites = [new Restaurant({ id: '7' })];
    expect(service.setHeartForFavoriteLocation(store, favorites)).toBe(false);
    TestBed.inject(RootStore).dispatch('AUTHENTICATE', new AuthenticatedUser({ userguid: 'ann' }));
    expect(service.setHeartForFavoriteLocation(store, favorites)).toBe(true);
    expect(service.setHeartForFavoriteLocation(other, favorites)).toBe(false);
    expect(service.setHeartForFavoriteLocation(store, undefined)).toBe(false);
  });

  it('keeps one address per door', () => {
    const at = (id: number, building: string | null) =>
      new SavedDeliveryAddress({ id, streetaddress: '1 Elm St', building });
    const kept = service.filterDuplicateAddresses([at(1, null), at(2, '4'), at(3, null), at(4, '4')]);
    expect(kept.map(({ id }) => id)).toEqual([1, 2]);
    expect(service.filterDuplicateAddresses(null)).toEqual([]);
  });
});
