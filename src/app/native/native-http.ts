interface NativeRequest {
  /** In lower case. */
  method: string;
  params: Record<string, string>;
  headers: Record<string, string>;
  data: unknown;
}

/** What the plugin answers with, and what it fails with: then the text is in `error`. */
export interface NativeReply {
  status: number;
  url: string;
  headers: Record<string, string>;
  data?: string;
  error?: string;
}

export interface NativeHttp {
  setDataSerializer(kind: 'json'): void;
  setClientCertificate(pkcs: ArrayBuffer, password: string): Promise<void>;
  request(url: string, request: NativeRequest): Promise<NativeReply>;
}

type Settle = [done: (result: any) => void, failed: (failure: any) => void];

interface HttpPlugin {
  setDataSerializer(kind: string): void;
  setClientAuthMode(mode: 'buffer', options: object, ...settle: Settle): void;
  sendRequest(url: string, request: NativeRequest, ...settle: Settle): void;
}

/** Requests sent by the phone itself; in a browser, by the browser. */
export function nativeHttp(): NativeHttp {
  const plugin: HttpPlugin | undefined = (globalThis as any).cordova?.plugin?.http;
  if (!plugin) return browserHttp;
  return {
    setDataSerializer: (kind) => plugin.setDataSerializer(kind),
    setClientCertificate: (rawPkcs, pkcsPassword) =>
      new Promise((...settle) => plugin.setClientAuthMode('buffer', { rawPkcs, pkcsPassword }, ...settle)),
    request: (url, request) => new Promise((...settle) => plugin.sendRequest(url, request, ...settle)),
  };
}

const browserHttp: NativeHttp = {
  setDataSerializer: () => {},
  // A browser takes certificates from its user only.
  setClientCertificate: async () => {},
  async request(url, { method, params, headers, data }) {
    const query = new URLSearchParams(params).toString();
    const target = query ? url + (url.includes('?') ? '&' : '?') + query : url;
    const body = method === 'get' ? undefined : JSON.stringify(data);
    const reply = await fetch(target, { method: method.toUpperCase(), headers, body });
    return {
      status: reply.status,
      url: reply.url,
      headers: Object.fromEntries(reply.headers),
      data: await reply.text(),
    };
  },
};
