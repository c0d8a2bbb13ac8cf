/*
 * Checks `sheetForm` on both sides of its two width limits: below 768 pixels heights turn into a
 * bottom sheet, and below 1024 the caller's `mobile` options count. The calls are pure, from
 * options and a width to a result, so no dialog is opened and no window is measured.
 */
import { ModalOptions } from '../../core/models/screen';
import { sheetForm } from './sheet-form';
import { sheetOf } from './sheets';

describe('sheetForm', () => {
  // The first column only names the case. With 0.75 at 767 pixels the sheet is fully open at
  // breakpoint 1 and its length becomes 0.75 * 100 = "75%"; with two heights the breakpoints stay
  // parts of the window and the length is "100%".
  it.each([
    ['a sheet of one height', 767, [0.75], { breakpoints: [0, 1], initialBreakpoint: 1 }, '75%'],
    [
      'a sheet of several heights',
      767,
      [0.6, 1],
      { breakpoints: [0, 0.6, 1], initialBreakpoint: 0.6 },
      '100%',
    ],
    ['a plain dialog', 768, [0.75], {}, undefined],
  ])('gives %s at %d pixels', (_, width, heights, options, height) => {
    const form = sheetForm({}, sheetOf(...heights), width);
    expect(form.options).toMatchObject(options);
    expect(form.height).toBe(height);
    // `toMatchObject({})` accepts any object, so for the plain dialog only this line proves that
    // no breakpoints are left.
    expect('breakpoints' in form.options).toBe('breakpoints' in options);
  });

  it('puts what the caller adds over its own, for phones below 1024 pixels', () => {
    const extra = new ModalOptions({ default: { id: 'b', cssClass: 'b' }, mobile: { cssClass: 'c' } });
    // `id` comes from `default`, which beats the caller's own "a"; `cssClass` comes from `mobile`,
    // which is laid on last.
    expect(sheetForm({ id: 'a' }, extra, 1023).options).toEqual({ id: 'b', cssClass: 'c' });
    expect(sheetForm({ id: 'a' }, extra, 1024).options).toEqual({ id: 'b', cssClass: 'b' });
  });

  it('never says "undefined", which Ionic takes for a no', () => {
    expect(sheetForm({ canDismiss: undefined, id: 'a' }, new ModalOptions(), 400).options).toEqual({
      id: 'a',
    });
  });

  it('cannot be swiped away where a tap beside it does nothing', () => {
    // Breakpoint 0 is the closed position. Without it the list is [1], and a swipe has nowhere to
    // go but back up.
    expect(sheetForm({ backdropDismiss: false }, sheetOf(0.5), 400).options.breakpoints).toEqual([1]);
  });
});
