/**
 * Loads a part of the app that the first page does without. Some browsers count a file that didn't arrive as lost until
 * the page is loaded anew; under another address they ask for it again.
 */
export async function loadPart<T>(load: () => Promise<T>): Promise<T> {
  try {
    return await load();
  } catch (failure) {
    const [address] = /https?:\S+?\.js/.exec(String(failure)) ?? [];
    if (!address) throw failure;
    return import(/* @vite-ignore */ `${address}?${Date.now()}`);
  }
}
