/*
 * Checks the text of the alert after a failed request: a 400 shows the backend's own reason, a 503
 * with an unspecific message the general advice.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { HeadlessApp } from '../../../testing/headless-app';
import { OrderTypeAlerts } from './order-type-alerts';

it.each([
  [400, 'We are closed then.', 'We are closed then.'],
  [503, 'Unknown error occurred', 'We couldn’t update your bag. Please check your connection and try again.'],
])('a failure with status %i and the reason “%s” says: %s', (status, message, shown) => {
  const app = new HeadlessApp();
  const failure = new HttpErrorResponse({ status, error: { error: { message } } });
  // Not awaited, since the promise settles only when the alert is closed, which would hold up the
  // check below.
  void TestBed.inject(OrderTypeAlerts).showFailure(failure);
  expect(app.state.alertContent?.description).toEqual([shown]);
  app.close();
});
