/*
 * Prints through HimService with `fetch` and WebSocket replaced, so no hub is needed. The faked
 * `fetch` hands out a connection token, the service opens a FakeSocket with it, and the socket
 * answers each call at once, with an error when `refusal` is set. Since `executePrint` isn't
 * awaited, the tests wait for its effects: a closed socket or a logged error.
 */
import { environment } from '../core/settings/environment';
import { HimService } from './him.service';

describe('HimService', () => {
  const settings = { ...environment };
  let sockets: FakeSocket[];
  let refusal: string | undefined;

  class FakeSocket extends EventTarget {
    readonly sent: unknown[] = [];
    isClosed = false;

    constructor(readonly address: string) {
      super();
      sockets.push(this);
      // The event waits for a timer, so that the service can attach its listeners after the
      // constructor has returned.
      setTimeout(() => this.dispatchEvent(new Event('open')));
    }

    send(text: string) {
      // `I` is kept out of `sent` and returned in the answer, which ties the answer to its call.
      const { I, ...call } = JSON.parse(text);
      this.sent.push(call);
      // The empty message comes first and must not settle the call. An undefined `refusal`
      // vanishes in `JSON.stringify`, so the second answer then carries no error.
      for (const answer of [{}, { I, R: true, E: refusal }]) {
        this.dispatchEvent(new MessageEvent('message', { data: JSON.stringify(answer) }));
      }
    }

    close() {
      this.isClosed = true;
    }
  }

  beforeEach(() => {
    sockets = [];
    refusal = undefined;
    Object.assign(environment, { isKiosk: true, supportsHIM: true });
    vi.stubGlobal('WebSocket', FakeSocket);
    vi.stubGlobal(
      'fetch',
      vi.fn(async () => Response.json({ ConnectionToken: 'a+b' })),
    );
    vi.spyOn(console, 'log').mockReturnValue();
    vi.spyOn(console, 'error').mockReturnValue();
  });

  afterEach(() => {
    Object.assign(environment, settings);
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });

  it('sends the receipt to the receipt printer, and gives the socket back', async () => {
    new HimService().executePrint('<h2>Receipt</h2>');
    await vi.waitFor(() => expect(sockets[0].isClosed).toBe(true));
    // The token 'a+b' has to arrive as 'a%2Bb', because a bare plus in a query can be read as a
    // space.
    expect(sockets[0].address).toMatch(/^ws:\/\/127\.0\.0\.1:7000\/signalr\/connect\?.*Token=a%2Bb/);
    expect(sockets[0].sent).toEqual([
      { H: 'kioskhardwarehub', M: 'PrintHtml', A: ['Posiflex7600', '<h2>Receipt</h2>'] },
    ]);
    expect(console.error).not.toHaveBeenCalled();
  });

  it('logs every print that the hub refuses', async () => {
    refusal = 'Out of paper';
    new HimService().testConnect();
    // `testConnect` makes three prints, and one refusal doesn't keep the others from being logged.
    await vi.waitFor(() => expect(console.error).toHaveBeenCalledTimes(3));
    expect(console.error).toHaveBeenCalledWith('there was an error.... ', new Error('Out of paper'));
  });

  it('logs a hub that is not there', async () => {
    vi.mocked(fetch).mockRejectedValue(new TypeError('Failed to fetch'));
    new HimService().executePrint('');
    await vi.waitFor(() => expect(console.error).toHaveBeenCalledWith('error..... ', expect.anything()));
  });

  it.each(['isKiosk', 'supportsHIM'])('opens no connection without %s', (setting) => {
    Object.assign(environment, { [setting]: false });
    new HimService().executePrint('');
    // Fetching the token comes before the socket, so without that request no connection was begun.
    expect(fetch).not.toHaveBeenCalled();
  });
});
