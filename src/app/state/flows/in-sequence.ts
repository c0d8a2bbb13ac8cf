// The platform's interface: nothing in this app uses what follows.

/** Runs `step` for each element, each after the previous one has completed. */
export async function asyncForEach<T>(
  list: T[],
  step: (element: T, index: number, list: T[]) => unknown,
): Promise<void> {
  for (const [index, element] of list.entries()) await step(element, index, list);
}
