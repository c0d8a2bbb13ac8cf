import { outsideOrigin } from './outside-origin.ts';

/** What a host should send with the pages (docs/deployment.md), here for an app that is set up for the stand-in. */
export function pageHeaders(origin: string): Record<string, string> {
  const outside = outsideOrigin(origin);
  const policy = [
    "default-src 'self'",
    // The app's own pages bring a stricter policy; this one is for the document of the card vault's page.
    `script-src 'self' 'unsafe-inline' ${outside}`,
    "style-src 'self' 'unsafe-inline'",
    "img-src 'self' data:",
    `connect-src 'self' ${outside}`,
    `frame-src 'self' ${outside}`,
    "object-src 'none'",
    "base-uri 'self'",
    "form-action 'self'",
    "frame-ancestors 'self'",
  ];
  return {
    'content-security-policy': policy.join('; '),
    'referrer-policy': 'strict-origin-when-cross-origin',
    'permissions-policy': 'geolocation=(self), payment=(self), camera=(), microphone=(), usb=()',
    'cross-origin-opener-policy': 'same-origin-allow-popups',
    'strict-transport-security': 'max-age=31536000',
  };
}
