import type { AppleAnswer } from '../../native/social/apple-sign-in';
import type { FacebookAnswer, SocialUser } from '../social/social-user';
import type { SignUpValues } from './sign-up-form';

// What Apple or Facebook withhold is filled with these, so that the form is valid. None of them reaches the backend.
export const placeholderEmail = 'withheld@example.com';
export const fillerName = 'Blank';
const fillerPasswords = { password: 'Filler-123', password_confirmation: 'Filler-123' };

/** The form's values for `user`, who was read from `answer`. */
export function valuesFromFacebook(user: SocialUser, answer: FacebookAnswer): Partial<SignUpValues> {
  const email = user.email || ('authResponse' in answer ? placeholderEmail : null);
  return { email, first_name: user.firstName, last_name: user.lastName, ...fillerPasswords };
}

/** Apple tells name and e-mail address only at a guest's first sign-in. */
export function valuesFromApple(answer: AppleAnswer): Partial<SignUpValues> {
  const [email, first, last] =
    'authorization' in answer
      ? [answer.user?.email ?? placeholderEmail, answer.user?.name?.firstName, answer.user?.name?.lastName]
      : [answer.email ?? null, answer.fullName?.givenName, answer.fullName?.familyName];
  return { email, first_name: first ?? fillerName, last_name: last ?? fillerName, ...fillerPasswords };
}
