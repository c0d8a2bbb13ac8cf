/** The invisible captcha. It takes everybody for a human, after a moment's thought, and each answer is a new one. */
import { Reply, type Routes } from '../server/frame.ts';

const script = `{
  const widgets = [];
  window.grecaptcha = {
    ready: (callback) => setTimeout(callback),
    render: (_container, options) => widgets.push(options) - 1,
    execute: (widget) => setTimeout(() => widgets[widget].callback('human-' + crypto.randomUUID()), 100),
    reset: () => {},
  };
}`;

export const captchaRoutes: Routes = {
  'GET /captcha/api.js': () => new Reply(200, script, { 'content-type': 'text/javascript' }),
};
