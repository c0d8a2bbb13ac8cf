import { BaseModel, RawRecord } from './base-model';

/** The phone app's own preferences on this device; replaced whole on each change. */
export class MobileAppSettings extends BaseModel {
  hasBeenPromptedEnablePush = false;
  enablePushNotifications = false;
  enableLocationServices = false;
  /** Spelled as the kept state of installed apps has it. */
  hasBeenPromtedEnableLocation = false;
  onboardingComplete = false;
  saidNotToRemindAboutAppTracking = false;
  saidDoNotAskAboutReview = false;
  lastAppReview: string | null = null;
  declare punchhDeviceId?: string;
  declare punchhUserAgent?: string;

  constructor(raw?: RawRecord | null) {
    super();
    this.initialize(raw);
  }
}
