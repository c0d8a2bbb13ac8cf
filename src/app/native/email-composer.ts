// The platform's interface: nothing in this app uses what follows.

import { pluginAdapter } from './bridge/plugin-adapter';

/** The phone's sheet for writing a mail. A browser has no account to send from. */
export const emailComposer = pluginAdapter('EmailComposer', {
  hasAccount: async () => ({ hasAccount: false }),
  open: async () => {},
});
