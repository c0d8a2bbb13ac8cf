import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { gzipSync } from 'node:zlib';
import type { RequestBody } from './request-body.ts';

/** One request, as the handlers of the stand-in see it. */
export interface Call {
  /** The values of the path's `:names`, decoded. */
  params: Record<string, string>;
  query: URLSearchParams;
  headers: IncomingMessage['headers'];
  /** The JSON body, or an empty record. */
  body: RequestBody;
  /** The bearer token, or an empty text. */
  bearer: string;
  /** This server's own address as the caller sees it, for links in answers. */
  origin: string;
}

/** Gives the answer's JSON body (undefined: an empty body) or a `Reply`, or throws a `Refusal`. */
type Handler = (call: Call) => unknown;

/** Patterns read `GET /restaurants/:id/menu`, or `GET /media/:path*` for a name that takes the rest; the first that fits answers. */
export type Routes = Record<string, Handler>;

/** An answer that is not plain JSON with status 200. */
export class Reply {
  readonly status: number;
  readonly body: string | Uint8Array;
  readonly headers: Record<string, string>;

  constructor(status: number, body: string | Uint8Array, headers: Record<string, string> = {}) {
    this.status = status;
    this.body = body;
    this.headers = headers;
  }
}

/** A refused request: `{error: {num, message}}` as the ordering backend words it, or a body of the caller's own. */
export class Refusal extends Error {
  readonly status: number;
  readonly body: unknown;

  constructor(status: number, num: number, message: string, body: unknown = { error: { num, message } }) {
    super(message);
    this.status = status;
    this.body = body;
  }
}

interface Compiled {
  method: string;
  pattern: RegExp;
  names: string[];
  handle: Handler;
}

function compile(routes: Routes): Compiled[] {
  return Object.entries(routes).map(([key, handle]) => {
    const [method, path] = key.split(' ');
    const names = [...path.matchAll(/:(\w+)/g)].map((match) => match[1]);
    const source = path
      .replace(/[.]/g, '\\.')
      .replace(/:\w+\*/g, '(.*)')
      .replace(/:\w+/g, '([^/]+)');
    return { method, pattern: new RegExp(`^${source}/?$`, 'i'), names, handle };
  });
}

async function readBody(request: IncomingMessage): Promise<RequestBody> {
  let text = '';
  for await (const chunk of request.setEncoding('utf8')) text += chunk;
  if (!text) return {};
  try {
    return JSON.parse(text);
  } catch {
    return Object.fromEntries(new URLSearchParams(text));
  }
}

const json = (status: number, body: unknown) =>
  new Reply(status, body === undefined ? '' : JSON.stringify(body), { 'content-type': 'application/json' });

async function answer(request: IncomingMessage, url: URL, compiled: Compiled[]): Promise<Reply> {
  const asked = request.method === 'HEAD' ? 'GET' : request.method;
  for (const { method, pattern, names, handle } of compiled) {
    const match = method === asked && pattern.exec(url.pathname);
    if (!match) continue;
    const { headers } = request;
    try {
      const result = await handle({
        params: Object.fromEntries(names.map((name, i) => [name, decodeURIComponent(match[i + 1])])),
        query: url.searchParams,
        headers,
        body: await readBody(request),
        bearer: (headers.authorization ?? '').replace(/^Bearer /i, ''),
        origin: url.origin,
      });
      return result instanceof Reply ? result : json(200, result);
    } catch (failure) {
      if (failure instanceof Refusal) return json(failure.status, failure.body);
      console.error(method, url.pathname, failure);
      return json(500, { error: { num: 0, message: String(failure) } });
    }
  }
  return json(404, { error: { num: 0, message: 'Not found' } });
}

/** Answers a request; pages of other origins may read the answer, whatever they send along. */
async function respond(request: IncomingMessage, response: ServerResponse, compiled: Compiled[]) {
  const url = new URL(request.url ?? '/', `http://${request.headers.host}`);
  const isPreflight = request.method === 'OPTIONS';
  const { status, body, headers } = isPreflight ? new Reply(204, '') : await answer(request, url, compiled);
  const isPacked =
    typeof body === 'string' &&
    body.length > 1000 &&
    String(request.headers['accept-encoding']).includes('gzip');
  response
    .writeHead(status, {
      'access-control-allow-origin': '*',
      'access-control-allow-headers': request.headers['access-control-request-headers'] ?? '*',
      'access-control-allow-methods': 'GET, POST, PUT, DELETE',
      'cache-control': 'no-store',
      ...(isPacked && { 'content-encoding': 'gzip' }),
      ...headers,
    })
    .end(isPacked ? gzipSync(body) : body);
}

/** A small HTTP server over a table of routes. Port 0 takes any free one; a taken one ends the program. */
export async function serve(routes: Routes, port: number): Promise<Server> {
  const compiled = compile(routes);
  const server = createServer((request, response) => void respond(request, response, compiled));
  server.once('error', () => {
    console.error(`Port ${port} is taken. An earlier start may still run in another window: end that first.`);
    process.exit(1);
  });
  await new Promise<void>((resolve) => server.listen(port, resolve));
  return server;
}
