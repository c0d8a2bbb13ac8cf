import { environment } from '../../core/settings/environment';

/** The label of the platform's own hosts, which serve the app beside the brand's "order." address. */
const platformLabel = 'zenmur-prod';

/** Apple sends guests back after signing in; it must be to the host that they came from. */
export function setAppleReturnHost(hostname: string): void {
  if (!hostname.includes(platformLabel)) return;
  environment.siwaRedirectURI = environment.siwaRedirectURI.replace('order.', `${platformLabel}.`);
}
