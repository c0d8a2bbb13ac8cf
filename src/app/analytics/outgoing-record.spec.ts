/*
 * Checks that `outgoingRecord` cuts the token out of addresses but keeps the other parameters and
 * the fragment, and that it copies nested objects without changing their source.
 */
import { outgoingRecord } from './outgoing-record';

describe('outgoingRecord', () => {
  it.each([
    ['/reset?verification_token=abc', '/reset'],
    ['/reset?verification_token=abc&from=mail', '/reset?from=mail'],
    ['/reset?from=mail&verification_token=abc#top', '/reset?from=mail#top'],
    ['/reset?verification_token=a&verification_token=b&x=1', '/reset?x=1'],
    ['/reset?', '/reset?'],
  ])('makes %s into %s', (url, expected) => {
    expect(outgoingRecord({ url })).toEqual({ url: expected });
  });

  it("leaves out a reward's code at any depth, survives circles, and leaves the store's records as they are", () => {
    const reward = { name: 'Latte', note: null, redemptions: [{ id: 1, redemption_tracking_code: '42' }] };
    Object.assign(reward, { self: reward });
    // The strict comparison also fails on members that exist with the value undefined, so `note`
    // and `self` must be gone altogether.
    expect(outgoingRecord({ label: reward })).toStrictEqual({
      label: { name: 'Latte', redemptions: [{ id: 1 }] },
    });
    expect(reward).toMatchObject({ note: null, redemptions: [{ redemption_tracking_code: '42' }] });
  });
});
