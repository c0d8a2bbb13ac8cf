/** Where the browser tests find the two builds. The environment moves them when the usual place is taken. */
const port = Number(process.env['E2E_PORT'] ?? 4300);
const folder = process.env['E2E_SITE'] ?? 'dist';

export const servers = {
  web: { port, site: `${folder}/web` },
  phone: { port: port + 100, site: `${folder}/phone` },
};
