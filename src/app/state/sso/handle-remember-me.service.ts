import { Injectable, inject } from '@angular/core';
import { decipher, encipher } from '../../core/security/pass-phrase-cipher';
import { environment } from '../../core/settings/environment';
import { formatTime } from '../../core/time/format-time';
import { getNow } from '../../core/time/store-time';
import { AppStateActions } from '../app/app-state-actions';
import { RootStore } from '../root-state';

/** The part of the sign-in form that is looked at. */
interface SignInForm {
  value: { email?: string | null; rememberMe?: boolean | null };
}

/** Remembers the e-mail address of the last sign-in while the app runs, at most until the month ends. */
@Injectable({ providedIn: 'root' })
export class HandleRememberMeService {
  private readonly actions = inject(AppStateActions);
  private readonly store = inject(RootStore);

  encryptRememberMe(text: string, passPhrase: string) {
    return encipher(text, passPhrase);
  }

  decryptRememberMe(enciphered: string, passPhrase: string) {
    return decipher(enciphered, passPhrase);
  }

  getRememberMeEmailDecrypted(): string | null {
    const { riddleInTheDark } = this.store.getValue().appState;
    if (!riddleInTheDark) return null;
    const email = this.decryptRememberMe(riddleInTheDark, passPhraseOfMonth());
    if (!email) this.actions.setRiddleInTheDark(null);
    return email || null;
  }

  /** Signing in without the tick leaves the address remembered before. */
  rememberAndEncryptEmail({ value: { email, rememberMe } }: SignInForm) {
    if (!rememberMe) return;
    this.actions.setRiddleInTheDark(this.encryptRememberMe(email ?? '', passPhraseOfMonth()));
  }
}

/** Never stored. An address enciphered with last month's phrase can't be read any more. */
function passPhraseOfMonth(): string {
  return environment.apiClientId + formatTime(getNow(), 'MM/YY');
}
