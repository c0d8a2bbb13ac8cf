import { readFile } from 'node:fs/promises';
import { extname, join, normalize } from 'node:path';
import { type Call, Reply } from './frame.ts';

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

/** Serves the built app: its files, and its first page for every other address. */
export const site = (folder: string) => async (call: Call) =>
  (await file(folder, call.params['path'])) ??
  (await file(folder, 'index.html')) ??
  new Reply(404, 'Build the app first: npm run build');
