// `npm run build:live` begins here, and stops while an address is missing whose shipped value leads nowhere.
import { rmSync } from 'node:fs';

const file = 'src/app/core/settings/live.ts';
const { default: live } = await import(`../${file}`);

const missing = ['apiBaseUrl', 'links', 'nutritionInfoUrl'].filter(
  (name) => !live.both[name] && !(live.web[name] && live.phone[name]),
);
if (missing.length) {
  console.error(`${file} lacks ${missing.join(', ')}. docs/deployment.md lists the settings.`);
  process.exit(1);
}
// Should the build fail, nobody must take the last one for it.
for (const build of ['web', 'phone']) rmSync(`dist/${build}`, { recursive: true, force: true });
