/*
 * Sends calls to the shell's BrazeBridge plugin. Without it, each call is logged to the console
 * and still resolves, so callers carry on in a browser.
 */
import { pluginAdapter } from './bridge/plugin-adapter';
import type { BrazeBridgePlugin } from './bridge/shell-plugins';

export const BrazeBridgeWeb: BrazeBridgePlugin = {
  async echo(value) {
    console.log('ECHO', value);
    return value;
  },
  async initIt(options) {
    console.log('web initIt', options);
    return { results: [{}] };
  },
  async sendJSON(options) {
    console.log('web sendJSON', options);
    // Resolves with a text instead of rejecting, so success here doesn't mean that anything was
    // sent.
    return { value: 'not implemented on web' };
  },
};

/** The way to the customer-engagement SDK of the phone. */
export const BrazeBridge = pluginAdapter('BrazeBridge', BrazeBridgeWeb);
