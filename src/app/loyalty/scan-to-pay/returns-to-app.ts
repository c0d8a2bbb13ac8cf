import { type Observable, debounceTime, filter, fromEvent, merge } from 'rxjs';

const visibilityEvents = [
  'hidden',
  'webkitHidden',
  'visibilitychange',
  'webkitvisibilitychange',
  'msvisibilitychange',
];
const quietMilliseconds = 500;

/** Emits when the phone app resumes, when the connection is back, and when the page has become visible and stayed so. */
export function returnsToApp(): Observable<unknown> {
  const becameVisible = merge(...visibilityEvents.map((name) => fromEvent(document, name))).pipe(
    debounceTime(quietMilliseconds),
    filter(() => document.hidden === false),
  );
  // The phone shell fires "resume" at the document, and it doesn't bubble.
  return merge(fromEvent(window, 'resume', { capture: true }), fromEvent(window, 'online'), becameVisible);
}
