import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { pictures } from '../data/pictures.ts';
import { type Call, Reply } from '../server/frame.ts';
import { file } from '../server/site.ts';

const project = join(import.meta.dirname, '../..');

/** Food is shown by a cut-out, or by an emoji. */
export const pictureFile = (name: string) => `${name}.${name in pictures ? 'svg' : 'webp'}`;

/** The address of a picture; without an `origin`, on the page's own. */
export const pictureAddress = (name: string, origin = '') => `${origin}/media/menu/${pictureFile(name)}`;

/** The emoji without its transparent margins, as food stands on its foot: a frame around the file does that. */
async function emoji(name: string): Promise<Reply | undefined> {
  if (!(name in pictures)) return undefined;
  const [code, left, top, width, height] = pictures[name];
  const image = await readFile(
    join(project, 'node_modules/@lobehub/fluent-emoji-3d/assets', `${code}.webp`),
    'base64',
  );
  const svg =
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${left} ${top} ${width} ${height}">` +
    `<image width="256" height="256" href="data:image/webp;base64,${image}"/></svg>`;
  return new Reply(200, svg, { 'content-type': 'image/svg+xml' });
}

export async function picture({ params }: Call): Promise<Reply> {
  const name = params['file'];
  const found =
    (await emoji(name.replace('.svg', ''))) ??
    (await file(join(project, 'sandbox/data/food'), name)) ??
    // Some of the food stands on the app's own pages, too.
    (await file(join(project, 'src/assets/images/food'), name));
  return found
    ? new Reply(found.status, found.body, { ...found.headers, 'cache-control': 'max-age=3600' })
    : new Reply(404, 'No such picture');
}
