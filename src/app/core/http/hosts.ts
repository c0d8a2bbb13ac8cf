/*
 * Tells by host whether a request goes to the backend or to the page's own site.
 */
import type { HttpRequest } from '@angular/common/http';
import { environment } from '../settings/environment';

/**
 * A relative URL resolves against the page, and a port counts as part of the host.
 */
const hostOf = (url: string) => new URL(url, location.href).host;

export const goesToApi = ({ url }: HttpRequest<unknown>) => hostOf(url) === hostOf(environment.apiBaseUrl);

export const goesToOwnHost = ({ url }: HttpRequest<unknown>) => hostOf(url) === location.host;
