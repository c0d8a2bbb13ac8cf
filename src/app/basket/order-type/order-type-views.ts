import { InjectionToken, type Type } from '@angular/core';

export interface OrderTypeViews {
  /** The dialog with the handoff, time and curbside steps. */
  modeSelection(): Promise<Type<unknown>>;
  /** The curbside form as a sheet of its own; it closes with true once the answers are saved. */
  curbsideInfo(): Promise<Type<unknown>>;
}

/** The views that openers show when their caller names none. The brand provides them; each loads on first use. */
export const OrderTypeViews = new InjectionToken<OrderTypeViews>('OrderTypeViews');
