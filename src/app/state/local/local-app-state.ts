import type { PunchhGiftCard } from '../../core/models/loyalty/loyalty';
import type { PaymentCard, ScanToken } from '../../core/models/payment/wallet';
import { type FieldPayloads, fieldReducer } from '../slice';

/** What only the brand's own screens use. */
export interface LocalAppState {
  navbarAnimate: boolean;
  openLocationDrawer: boolean;
  /** The guest's saved cards; null until they have been read. */
  parCreditCards: PaymentCard[] | null;
  glimmetsInfo: PunchhGiftCard | null;
  scanCode?: ScanToken | null;
  /** Milliseconds since 1970; drives the reset of an idle basket. */
  basketLastModifiedTimestamp?: number | null;
}

const localAppStateFields = {
  SET_NAVBAR_ANIMATION: 'navbarAnimate',
  SET_LOCATION_DRAWER_STATE: 'openLocationDrawer',
  SET_PAR_CREDIT_CARDS: 'parCreditCards',
  SET_GLIMMETS_INFO: 'glimmetsInfo',
  SET_SCAN_CODE: 'scanCode',
  SET_BASKET_LAST_MODIFIED_TIMESTAMP: 'basketLastModifiedTimestamp',
} as const;

export type LocalAppPayloads = FieldPayloads<LocalAppState, typeof localAppStateFields>;

export const localAppStateReducer = fieldReducer<LocalAppState>(
  { navbarAnimate: true, openLocationDrawer: false, parCreditCards: null, glimmetsInfo: null },
  localAppStateFields,
);
