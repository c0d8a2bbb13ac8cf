import { Injectable } from '@angular/core';

/** Ends an attempt to sign in once another one has begun. Its guest has gone elsewhere, so nobody is told. */
export class OvertakenSignIn extends Error {
  constructor() {
    super('Another sign-in has begun.');
  }
}

/** Throws `OvertakenSignIn` if another attempt has begun. Call it after an `await`, before anything is stored. */
export type RequireNewest = () => void;

/**
 * Attempts to sign in, sign-ups included. A guest may leave while one waits for its answer, and begin another: only the
 * newest may sign anybody in, or a slow one would replace whoever has signed in since.
 */
@Injectable({ providedIn: 'root' })
export class SignInAttempts {
  private newest = 0;

  begin(): RequireNewest {
    this.newest++;
    return this.watch();
  }

  /** For the services that do the steps of the newest attempt. */
  watch(): RequireNewest {
    const attempt = this.newest;
    return () => {
      if (attempt !== this.newest) throw new OvertakenSignIn();
    };
  }
}
