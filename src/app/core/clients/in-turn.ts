import { atMost } from '../time/at-most';
import type { Backend, Road } from './backend';

/**
 * The same backend for calls that each answer with the whole of one thing: they go out one after the other, so that
 * the last answer is the latest state. A call that gets lost keeps the next one waiting for a few seconds only.
 */
export function inTurn({ sender, http }: Backend): Backend {
  let last: Promise<unknown> | undefined;

  const ordered = (road: Road): Road => ({
    ...road,
    model<T>(...call: Parameters<Road['model']>) {
      const send = () => road.model<T>(...call);
      const turn = last ? atMost(10_000, last).then(send, send) : send();
      last = turn;
      return turn;
    },
  });

  return { sender: ordered(sender), http: ordered(http) };
}
