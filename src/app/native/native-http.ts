import { reportMissingPlugin } from './bridge/native-plugin';

interface NativeRequest {
  /** In lower case. */
  method: string;
  params: Record<string, string>;
  headers: Record<string, string>;
  data: unknown;
  /** In seconds. Without it the plugin gives up after 60, too early for a payment. */
  timeout: number;
}

/** The plugin's response. A failure has its body in `error`, and a negative status if nothing answered. */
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

type Callbacks<Result> = [onSuccess: (result: Result) => void, onFailure: (failure: unknown) => void];

/** The methods used of cordova-plugin-advanced-http, which ships no types; see its www/public-interface.js. */
interface HttpPlugin {
  setDataSerializer(kind: 'json'): void;
  setClientAuthMode(
    mode: 'buffer',
    options: { rawPkcs: ArrayBuffer; pkcsPassword: string },
    ...callbacks: Callbacks<void>
  ): void;
  sendRequest(url: string, request: NativeRequest, ...callbacks: Callbacks<NativeReply>): void;
}

/** The phone's own HTTP client, or `fetch` without the plugin. Call it once the platform is ready. */
export function nativeHttp(): NativeHttp {
  const plugin = (globalThis as { cordova?: { plugin?: { http?: HttpPlugin } } }).cordova?.plugin?.http;
  if (!plugin) {
    reportMissingPlugin('CordovaHttpPlugin');
    return browserHttp;
  }
  return {
    setDataSerializer: (kind) => plugin.setDataSerializer(kind),
    setClientCertificate: (rawPkcs, pkcsPassword) =>
      new Promise((resolve, reject) =>
        plugin.setClientAuthMode('buffer', { rawPkcs, pkcsPassword }, resolve, reject),
      ),
    request: (url, request) =>
      new Promise((resolve, reject) => plugin.sendRequest(url, request, resolve, reject)),
  };
}

const browserHttp: NativeHttp = {
  setDataSerializer: () => {},
  // A web page can't install a client certificate.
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
