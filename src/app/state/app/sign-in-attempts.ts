/** Ends an attempt to sign in once another one has begun. Its guest has gone elsewhere, so nobody is told. */
export class OvertakenSignIn extends Error {}

/** Throws `OvertakenSignIn` if another attempt has begun. Call it after an `await`, before anything is stored. */
export type RequireNewest = () => void;

let newest = 0;

/**
 * Begins an attempt to sign in, or to sign up. A guest may leave while one waits for its answer, and begin another: only
 * the newest may sign anybody in, or a slow one would replace whoever has signed in since.
 */
export function beginAttempt(): RequireNewest {
  newest++;
  return watchAttempt();
}

/** For the services that do the steps of the newest attempt. */
export function watchAttempt(): RequireNewest {
  const attempt = newest;
  return () => {
    if (attempt !== newest) throw new OvertakenSignIn('Another sign-in has begun.');
  };
}
