/*
 * Fills both slots of OrderTypeViews with the brand's components, for use in place of the empty
 * shells that the token's own factory gives.
 */
import { lazyView } from '../../core/load-part';
import type { OrderTypeViews } from './order-type-views';

export const customOrderTypeViews: OrderTypeViews = {
  modeSelection: lazyView(() => import('./custom-mode-selection.component'), 'CustomModeSelectionComponent'),
  curbsideInfo: lazyView(
    () => import('./curbside/custom-curbside-sheet.component'),
    'CustomCurbsideSheetComponent',
  ),
};
