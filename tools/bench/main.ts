// Measures the built web site on a phone-like browser.
//
//   npm run bench -- [--site FOLDER]... [--page NAME]... [--runs 7] [--rounds 100] [--port 4500]
//
// Several sites take turns run by run, so that a busy machine slows them alike. Each gets a stand-in backend of its
// own, ten ports above the one before. To measure another page, add a file to `pages/` and list it below.
// Two names stand for no page: "order-counts" counts orders over `rounds` double presses and lost answers, and
// "leftovers" counts the nodes, listeners and timers that `rounds` page changes leave behind.
import { chromium } from '@playwright/test';
import { existsSync } from 'node:fs';
import { parseArgs } from 'node:util';
import { startSandbox } from '../../sandbox/server/server.ts';
import { launchOptions } from '../browser.ts';
import { countLeftovers } from './leftovers.ts';
import type { Figures, PageBench } from './measure.ts';
import { countOrders } from './order-counts.ts';
import { bag } from './pages/bag.ts';
import { confirmation } from './pages/confirmation.ts';
import { checkout } from './pages/checkout.ts';
import { finder } from './pages/finder.ts';
import { history } from './pages/history.ts';
import { scanToPay } from './pages/scan-to-pay.ts';
import { orderType } from './pages/order-type.ts';
import { orders } from './pages/orders.ts';
import { product } from './pages/product.ts';
import { productOptions } from './pages/product-options.ts';
import { rewards } from './pages/rewards.ts';
import { settings } from './pages/settings.ts';
import { signIn } from './pages/sign-in.ts';
import { menu } from './pages/menu.ts';
import { signUp } from './pages/sign-up.ts';
import { start } from './pages/start.ts';
import { wallet } from './pages/wallet.ts';
import { openPhone, phoneDescription } from './phone.ts';
import { printReport } from './report.ts';

const benches: Record<string, PageBench> = {
  start,
  finder,
  menu,
  product,
  'product-options': productOptions,
  'order-type': orderType,
  bag,
  'scan-to-pay': scanToPay,
  history,
  confirmation,
  checkout,
  'sign-in': signIn,
  'sign-up': signUp,
  settings,
  orders,
  rewards,
  wallet,
};

const names = [...Object.keys(benches), 'order-counts', 'leftovers'];

const options = parseArgs({
  options: {
    site: { type: 'string', multiple: true, default: ['dist/web'] },
    page: { type: 'string', multiple: true, default: names },
    runs: { type: 'string', default: '7' },
    rounds: { type: 'string', default: '100' },
    port: { type: 'string', default: '4500' },
  },
}).values;

function exitWith(message: string): never {
  console.error(message);
  process.exit(1);
}

async function serveSite(folder: string, index: number) {
  if (!existsSync(`${folder}/index.html`)) {
    exitWith(`There is no app in ${folder} yet. Build it first: npm run build`);
  }
  const port = Number(options.port) + 10 * index;
  const { stop } = await startSandbox({ port, outside: port + 2, folder });
  return { folder, url: `http://localhost:${port}`, stop };
}

async function runOnce(bench: PageBench, url: string): Promise<Figures> {
  const page = await openPhone(browser, url);
  return bench(page).finally(() => page.close());
}

async function runInTurns(bench: PageBench): Promise<Map<string, Figures[]>> {
  // A first run doesn't count: the stand-in compresses each file when it is first asked for.
  for (const { url } of sites) await runOnce(bench, url);

  const runsBySite = new Map(sites.map(({ folder }) => [folder, [] as Figures[]]));
  for (let run = 0; run < Number(options.runs); run++) {
    for (const { folder, url } of sites) runsBySite.get(folder)!.push(await runOnce(bench, url));
  }
  return runsBySite;
}

if (!options.page.every((name) => names.includes(name))) {
  exitWith(`The bench knows these pages: ${names.join(', ')}`);
}
const sites = await Promise.all(options.site.map(serveSite));
const browser = await chromium.launch(await launchOptions());
try {
  for (const name of options.page.filter((page) => page in benches)) {
    console.log(`\n${name}: median (range) of ${options.runs} runs; ${phoneDescription}`);
    printReport(await runInTurns(benches[name]));
  }
  if (options.page.includes('order-counts')) {
    console.log(`\norder-counts: ${sites[0].folder}`);
    console.table(await countOrders(browser, sites[0].url, Number(options.rounds)));
  }
  if (options.page.includes('leftovers')) {
    console.log(`\nleftovers: ${sites[0].folder}`);
    console.table(await countLeftovers(browser, sites[0].url, Number(options.rounds)));
  }
} finally {
  await browser.close();
  sites.forEach(({ stop }) => stop());
}
