import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { gzipSync } from 'node:zlib';

/** One request, as the handlers of the stand-in see it. */
export interface Call {
  method: string;
  /** The values of the path's `:names`, decoded. */
  params: Record<string, string>;
  query: URLSearchParams;
  headers: IncomingMessage['headers'];
  /** The JSON body, or an empty record. */
  body: any;
  /** The bearer token, or an empty text. */
  bearer: string;
  /** This server's own address as the caller sees it, for links in answers. */
  origin: string;
}

/** Gives the answer's JSON body (undefined: an empty body) or a `Reply`, or throws a `Refusal`. */
export type Handler = (call: Call) => unknown;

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

async function readBody(request: IncomingMessage) {
  let text = '';
  for await (const chunk of request.setEncoding('utf8')) text += chunk;
  if (!text) return {};
  try {
    return JSON.parse(text);
  } catch {
    return Object.fromEntries(new URLSearchParams(text));
  }
}

function send(
  response: ServerResponse,
  status: number,
  body: string | Uint8Array,
  headers: Record<string, string>,
) {
  const isPacked = String(response.req.headers['accept-encoding']).includes('gzip') && body.length > 1000;
  if (isPacked && typeof body === 'string') {
    body = gzipSync(body);
    headers = { ...headers, 'content-encoding': 'gzip' };
  }
  response.writeHead(status, { 'cache-control': 'no-store', ...headers }).end(body);
}

async function answer(request: IncomingMessage, response: ServerResponse, compiled: Compiled[]) {
  const url = new URL(request.url ?? '/', `http://${request.headers.host}`);
  const headers: Record<string, string> = {
    'access-control-allow-origin': '*',
    'access-control-allow-headers': String(request.headers['access-control-request-headers'] ?? '*'),
    'access-control-allow-methods': 'GET, POST, PUT, DELETE',
  };
  if (request.method === 'OPTIONS') return send(response, 204, '', headers);
  const method = request.method === 'HEAD' ? 'GET' : request.method;
  for (const { method: wanted, pattern, names, handle } of compiled) {
    const match = wanted === method && pattern.exec(url.pathname);
    if (!match) continue;
    try {
      const result = await handle({
        method,
        params: Object.fromEntries(names.map((name, i) => [name, decodeURIComponent(match[i + 1])])),
        query: url.searchParams,
        headers: request.headers,
        body: await readBody(request),
        bearer: (request.headers.authorization ?? '').replace(/^Bearer /i, ''),
        origin: `${request.headers['x-forwarded-proto'] ?? 'http'}://${request.headers['x-forwarded-host'] ?? request.headers.host}`,
      });
      if (result instanceof Reply)
        return send(response, result.status, result.body, { ...headers, ...result.headers });
      return send(response, 200, result === undefined ? '' : JSON.stringify(result), {
        ...headers,
        'content-type': 'application/json',
      });
    } catch (failure) {
      const refusal = failure instanceof Refusal ? failure : new Refusal(500, 0, String(failure));
      if (!(failure instanceof Refusal)) console.error(method, url.pathname, failure);
      return send(response, refusal.status, JSON.stringify(refusal.body), {
        ...headers,
        'content-type': 'application/json',
      });
    }
  }
  return send(response, 404, JSON.stringify({ error: { num: 0, message: 'Not found' } }), headers);
}

/** A small HTTP server over a table of routes. Listens at once; port 0 takes any free one. */
export async function serve(routes: Routes, port: number): Promise<Server> {
  const compiled = compile(routes);
  const server = createServer((request, response) => void answer(request, response, compiled));
  await new Promise<void>((resolve, reject) => server.once('error', reject).listen(port, resolve));
  return server;
}
