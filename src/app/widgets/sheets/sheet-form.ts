import type { ModalOptions as DialogOptions } from '@ionic/angular';
import type { ModalOptions } from '../../core/models/screen';
import { Breakpoint } from '../page/breakpoint';

/** Ionic's modal options, without the component. */
export type SheetOptions = Partial<Omit<DialogOptions, 'component'>>;

export interface SheetForm {
  options: SheetOptions;
  /** The length that `--sheet` takes; without one the sheet is as high as what it holds. */
  height?: string;
}

/**
 * The form a dialog takes in a window of that width. `breakpoints` are the parts of the window that it fills as a
 * bottom sheet on a phone; from `Breakpoint.md` on it is a plain dialog.
 */
export function sheetForm(own: SheetOptions, extra: ModalOptions, width: number): SheetForm {
  const merged: SheetOptions = { ...own, ...extra.default, ...(width < Breakpoint.lg && extra.mobile) };
  const { breakpoints, initialBreakpoint, ...dialog } = merged;
  const options = withoutUnset(dialog);
  if (width >= Breakpoint.md || !breakpoints) return { options };

  // A sheet that can be swiped away answers like one that is closed by a tap beside it.
  const closed = options.backdropDismiss === false ? [] : [0];
  const heights = breakpoints.filter((height) => height > 0);
  if (heights.length === 1) {
    // A sheet of one height is that high. Drawn at a part of its height, it would hang out of the window.
    const sheet = { breakpoints: [...closed, 1], initialBreakpoint: 1, handleBehavior: 'none' as const };
    return { options: { ...options, ...sheet }, height: `${heights[0] * 100}%` };
  }
  const sheet = { breakpoints: [...closed, ...heights], initialBreakpoint: initialBreakpoint ?? heights[0] };
  // What it holds fits into the part that shows, so that its buttons stay in sight at every height.
  return { options: { ...options, ...sheet, expandToScroll: false }, height: '100%' };
}

/** Ionic reads an explicit `canDismiss: undefined` as "never", and the app would be stuck behind the dialog. */
function withoutUnset(options: SheetOptions): SheetOptions {
  return Object.fromEntries(
    Object.entries(options).filter(([, value]) => value !== undefined && value !== null),
  );
}
