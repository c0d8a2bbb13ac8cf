/*
 * Supplies the two order-type views as component classes, each requested by a dynamic import when
 * its method is called, not when this module loads.
 */
import { loadPart } from '../../core/load-part';
import type { OrderTypeViews } from './order-type-views';

const loadDialog = () => loadPart(() => import('./custom-mode-selection.component'));
const loadCurbsideSheet = () => loadPart(() => import('./curbside/custom-curbside-sheet.component'));

export const customOrderTypeViews: OrderTypeViews = {
  modeSelection: async () => (await loadDialog()).CustomModeSelectionComponent,
  curbsideInfo: async () => (await loadCurbsideSheet()).CustomCurbsideSheetComponent,
};
