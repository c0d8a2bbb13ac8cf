/*
 * Follows one navigation from before its start to its arrival, held up by a route guard, to see
 * when the guest counts as gone.
 */
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { ReplaySubject } from 'rxjs';
import { watchLeaving } from './watch-leaving';

it('A guest has left as soon as the next page is on its way', async () => {
  const next = new ReplaySubject<boolean>();
  TestBed.configureTestingModule({
    providers: [provideRouter([{ path: 'next', canActivate: [() => next], children: [] }])],
  });
  const router = TestBed.inject(Router);
  const hasLeft = watchLeaving(router);
  expect(hasLeft()).toBe(false);
  const arrival = router.navigateByUrl('/next');
  // The guard hasn't answered, so the address is still the old one and only the navigation under
  // way tells.
  expect(hasLeft()).toBe(true);
  next.next(true);
  await arrival;
  expect(hasLeft()).toBe(true);
});
