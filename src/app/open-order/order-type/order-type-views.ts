import { InjectionToken, type Type } from '@angular/core';
import { lazyView } from '../../core/load-part';

export interface OrderTypeViews {
  /** The dialog with the handoff, time and curbside steps. */
  modeSelection(): Promise<Type<unknown>>;
  /** The curbside form as a sheet of its own; it closes with true once the answers are saved. */
  curbsideInfo(): Promise<Type<unknown>>;
}

/** The views that openers show when their caller names none, each loaded on first use. A brand provides its own. */
export const OrderTypeViews = new InjectionToken<OrderTypeViews>('OrderTypeViews', {
  factory: () => ({
    modeSelection: lazyView(() => import('./shells'), 'ModeSelectionComponent'),
    curbsideInfo: lazyView(() => import('./shells'), 'CurbsideInfoComponent'),
  }),
});
