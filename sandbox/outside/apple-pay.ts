/** Apple Pay's sheet, which the app loads only where it is switched on. */
import { readFile } from 'node:fs/promises';
import { Reply, type Routes } from '../server/frame.ts';

const read = (name: string) => readFile(new URL(`./apple-pay/${name}`, import.meta.url), 'utf8');

export const applePayRoutes: Routes = {
  // The script gets the sheet's markup, in a block that keeps its names out of the app's page.
  'GET /apple-pay/wallet.js': async () => {
    const markup = JSON.stringify(await read('sheet.html'));
    return new Reply(200, `{\nconst sheetMarkup = ${markup};\n${await read('wallet.js')}}`, {
      'content-type': 'text/javascript; charset=utf-8',
    });
  },
};
