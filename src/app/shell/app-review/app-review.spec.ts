/*
 * Checks when a review is due and how the service acts on the dialog's answers. Sheets is replaced
 * by a fake whose open returns the chosen outcome at once, so no dialog is drawn, while the
 * preferences go through the real store.
 */
import { TestBed } from '@angular/core/testing';
import { installFakePlugins } from '../../../testing/fake-plugins';
import { HeadlessApp } from '../../../testing/headless-app';
import { environment } from '../../core/settings/environment';
import { Sheets } from '../../widgets/sheets/sheets';
import { AppReviewOutcome, isReviewDue } from './app-review';
import { AppReviewService } from './app-review.service';

describe('isReviewDue', () => {
  // The times have no zone and are read as local. Three months after 30 November would be 30
  // February, which rolls over to 2 March and is set back to 28 February. A missing time counts as
  // 1970, and an unreadable one compares as false, so both are due.
  it.each([
    [null, '2026-01-01T12:00', true],
    ['2026-01-15T12:00', '2026-04-15T11:59', false],
    ['2026-01-15T12:00', '2026-04-15T12:00', true],
    ['2026-11-30T12:00', '2027-02-28T12:00', true],
    ['not a time', '2026-01-01T12:00', true],
  ])('after %s, at %s: %s', (last, now, expected) => {
    expect(isReviewDue(last, new Date(now))).toBe(expected);
  });
});

describe('AppReviewService', () => {
  let app: HeadlessApp;
  const open = vi.fn();
  const offer = async (outcome?: AppReviewOutcome) => {
    open.mockResolvedValue({ data: outcome && { outcome } });
    // The empty class stands in for the view, which spares loading the real component.
    await TestBed.inject(AppReviewService).initReviewProcess(class {});
  };

  beforeEach(() => {
    // The mock is shared by the tests, so its calls and results are reset.
    app = new HeadlessApp([{ provide: Sheets, useValue: { open: open.mockReset() } }]);
    // Without this the service returns before it looks at the date.
    environment.isMobileApp = true;
  });

  afterEach(() => {
    app.close();
    vi.unstubAllGlobals();
  });

  // A refusal and a review are both remembered and stop the second offer. Closing without an
  // answer stores nothing, so the second offer opens again.
  it.each([
    [AppReviewOutcome.DO_NOT_ASK_AGAIN, 1],
    [AppReviewOutcome.GOOD, 1],
    [undefined, 2],
  ])('after the answer %s, two offers open %i dialogs', async (outcome, dialogs) => {
    await offer(outcome);
    await offer();
    expect(open).toHaveBeenCalledTimes(dialogs);
  });

  it('opens one dialog for two offers at once', async () => {
    // Both get past the date check before an answer exists; the second then joins the promise of
    // the first.
    await Promise.all([offer(), offer()]);
    expect(open).toHaveBeenCalledOnce();
  });

  it('never asks on the web', async () => {
    environment.isMobileApp = false;
    await offer();
    expect(open).not.toHaveBeenCalled();
  });

  it("opens the store's page when its rating sheet fails, and records no review", async () => {
    environment.iosAppLink = 'https://apps.apple.com/us/app/vellani/id123456789';
    // The rejection leads past the line that stores the date, so the prompt stays due.
    const AppReview = { requestReview: () => Promise.reject('busy'), openAppStore: vi.fn() };
    installFakePlugins({ AppReview });
    await offer(AppReviewOutcome.GOOD);
    expect(AppReview.openAppStore.mock.calls).toEqual([[{ appId: '123456789' }, undefined]]);
    expect(app.state.mobileAppSettings?.lastAppReview).toBeFalsy();
  });
});
