const arrowSteps: Record<string, number> = { ArrowLeft: -1, ArrowUp: -1, ArrowRight: 1, ArrowDown: 1 };

/**
 * Arrow keys go round a row of `count` tabs. Gives the index that the key leads to and keeps the page from scrolling;
 * null for any other key.
 */
export function followArrowKey(event: KeyboardEvent, current: number, count: number): number | null {
  const step = arrowSteps[event.key];
  if (!step) return null;
  event.preventDefault();
  return (current + step + count) % count;
}
