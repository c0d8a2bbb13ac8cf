declare global {
  interface Window {
    /** Set by src/early-finder.js. */
    earlyPosition?: Promise<GeolocationPosition>;
  }
}

/** The position that the web site asked for before the app started; undefined when it didn't ask. */
export const peekEarlyPosition = () => window.earlyPosition;

/** Hands the early position out once: whoever asks later wants a fresh one. */
export function takeEarlyPosition(): Promise<GeolocationPosition> | undefined {
  const position = peekEarlyPosition();
  delete window.earlyPosition;
  return position;
}
