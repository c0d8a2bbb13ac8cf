import { environment } from '../core/settings/environment';
import type { AppState } from '../state/app/app-state';

/** True for a guest with an account who may use it. */
export const isMember = ({ authentication }: AppState) => !!authentication && !environment.guestOnly;

/** The phone app's home page, of which members have their own. */
export const homePath = (state: AppState) => (isMember(state) ? '/home' : '/home/guest');
