import type { MobileAppSettings } from '../../core/models/mobile-app-settings';
import { environment } from '../../core/settings/environment';

/** The phone app introduces itself at these addresses. */
export const isAppHome = (url: string) => url.includes('onboard') || url.split('?')[0] === '/order/app-home';

export const isOnboardingComplete = (settings: MobileAppSettings | null | undefined) =>
  !environment.requireOnBoarding || !!settings?.onboardingComplete;
