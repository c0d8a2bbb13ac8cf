import { readFile, stat } from 'node:fs/promises';
import { extname, join, normalize } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress } from 'node:zlib';
import { type Call, Reply } from './frame.ts';
import { pageHeaders } from './page-headers.ts';

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.mjs': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.webp': 'image/webp',
  '.png': 'image/png',
  '.woff2': 'font/woff2',
};

/** A file below `folder`, or undefined when there is none. */
export async function file(folder: string, path: string): Promise<Reply | undefined> {
  const inside = normalize(`/${path}`);
  try {
    return new Reply(200, await readFile(join(folder, inside)), {
      'content-type': types[extname(inside)] ?? 'application/octet-stream',
    });
  } catch {
    return undefined;
  }
}

/** Serves the built app as its host does: its files, and its first page for every other address. */
export const site = (folder: string) => async (call: Call) => {
  const reply =
    (await packed(folder, call.params['path'], call)) ??
    (await packed(folder, 'index.html', call)) ??
    new Reply(404, 'Not found');
  reply.headers['x-content-type-options'] = 'nosniff';
  if (reply.headers['content-type']?.startsWith('text/html')) {
    Object.assign(reply.headers, pageHeaders(call.origin));
  }
  return reply;
};

const compress = promisify(brotliCompress);
const compressed = new Map<string, Promise<Buffer>>();

/** How long browsers keep a file: for good when its name bears a hash, and never the first page. */
function cacheControl(path: string) {
  if (/-[\w-]{8}\.\w+$/.test(path)) return 'max-age=31536000, immutable';
  return path.startsWith('assets/') ? 'max-age=60' : 'no-store';
}

/** The file as it goes over the wire. */
async function packed(folder: string, path: string, { headers }: Call): Promise<Reply | undefined> {
  const reply = await file(folder, path);
  if (!reply) return undefined;
  reply.headers['cache-control'] = cacheControl(path);
  const isText = /^text|json|svg/.test(reply.headers['content-type']);
  if (!isText || !headers['accept-encoding']?.includes('br')) return reply;

  const { mtimeMs } = await stat(join(folder, path));
  const key = `${path} ${mtimeMs}`;
  const body = compressed.get(key) ?? compress(reply.body);
  compressed.set(key, body);
  return new Reply(200, await body, { ...reply.headers, 'content-encoding': 'br' });
}
