/**
 * Opens a hub connection in three steps and then matches answers to calls. `HubConnection.start`
 * negotiates a token, opens the socket with it and only then asks the server to start; a failure
 * on the way rejects. `invoke` files a callback in `pending` under a running number, and the
 * message listener finds it again by the `I` of the answer. When the socket closes, the calls
 * still pending are rejected.
 */
interface HubAnswer {
  /** The number of the invocation that is answered. Keep-alives and broadcasts have none. */
  I?: string;
  R?: unknown;
  E?: string;
}

/** A connection to one hub of a classic SignalR server (protocol 1.5), over a WebSocket. It only invokes. */
export class HubConnection {
  private readonly pending = new Map<string, (answer: HubAnswer) => void>();
  private invocations = 0;

  private constructor(
    private readonly hub: string,
    private readonly socket: WebSocket,
  ) {
    socket.addEventListener('message', ({ data }) => {
      const answer: HubAnswer = JSON.parse(data || '{}');
      // Invocation numbers start at `0`, so a message without `I` looks up the empty text and
      // finds nothing.
      this.pending.get(answer.I ?? '')?.(answer);
    });
    socket.addEventListener('close', () => {
      // Each callback deletes its own entry, which a Map allows during iteration.
      for (const settle of this.pending.values()) settle({ E: 'The hub closed the connection.' });
    });
  }

  static async start(server: string, hub: string): Promise<HubConnection> {
    const query = new URLSearchParams({
      clientProtocol: '1.5',
      connectionData: JSON.stringify([{ name: hub.toLowerCase() }]),
    });
    const { ConnectionToken } = await getJson<{ ConnectionToken: string }>(`${server}/negotiate?${query}`);
    query.set('transport', 'webSockets');
    query.set('connectionToken', ConnectionToken);

    // `http` becomes `ws` and `https` becomes `wss`, as only the leading `http` is replaced.
    const socket = await openSocket(`${server.replace(/^http/, 'ws')}/connect?${query}`);
    try {
      await getJson(`${server}/start?${query}`);
    } catch (failure) {
      // Otherwise the open socket would stay behind with nobody holding it.
      socket.close();
      throw failure;
    }
    return new HubConnection(hub, socket);
  }

  invoke(method: string, ...args: unknown[]): Promise<unknown> {
    const number = String(this.invocations++);
    return new Promise((resolve, reject) => {
      this.pending.set(number, ({ R: result, E: error }) => {
        this.pending.delete(number);
        if (error) reject(new Error(error));
        else resolve(result);
      });
      this.socket.send(JSON.stringify({ H: this.hub.toLowerCase(), M: method, A: args, I: number }));
    });
  }

  close(): void {
    this.socket.close();
  }
}

async function getJson<T>(address: string): Promise<T> {
  const response = await fetch(address);
  // `fetch` resolves for error statuses too, so they are turned into failures here.
  if (!response.ok) throw new Error(`The hub answered with status ${response.status}.`);
  return response.json();
}

function openSocket(address: string): Promise<WebSocket> {
  return new Promise((resolve, reject) => {
    const socket = new WebSocket(address);
    socket.addEventListener('open', () => resolve(socket));
    socket.addEventListener('error', () => reject(new Error('The hub could not be reached.')));
  });
}
