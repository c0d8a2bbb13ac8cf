import { catalogueRoutes } from '../catalogue/catalogue.ts';
import { serve } from './frame.ts';
import { guestRoutes } from '../guests/guests.ts';
import { outsideRoutes } from '../outside/outside.ts';
import { site } from './site.ts';

export interface Places {
  /** The backend's port, and the built site's when there is one. */
  port: number;
  /** The port of the services on another origin. */
  outside: number;
  /** The folder of a built app to serve beside the backend. */
  folder?: string;
}

/** Starts the stand-in for everything outside the app, with fresh data. */
export async function startSandbox({ port, outside, folder }: Places) {
  const servers = [
    await serve({ ...catalogueRoutes, ...guestRoutes, ...(folder && { 'GET /:path*': site(folder) }) }, port),
    await serve(outsideRoutes, outside),
  ];
  return {
    ports: servers.map((server) => (server.address() as { port: number }).port),
    stop: () => servers.forEach((server) => server.close()),
  };
}
