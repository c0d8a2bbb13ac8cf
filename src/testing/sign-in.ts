import { TestBed } from '@angular/core/testing';
import { PunchhCredentials } from '../app/core/models/account/account';
import { OAuthToken } from '../app/core/models/account/token';
import { RootStore } from '../app/state/root-state';
import { PunchhIDPService } from '../app/state/sso/punchh-idp.service';

/** Signs in a guest of the stand-in past the flows: "ann", or "ann+" and anything for an Ann of one's own. */
export async function signInAs(name: string) {
  const store = TestBed.inject(RootStore);
  const credentials = { email: `${name}@vellani.example`, password: 'Welcome1!' };
  const user = await TestBed.inject(PunchhIDPService).login(new PunchhCredentials(credentials));
  store.dispatch('AUTHENTICATE_OAUTH', new OAuthToken(user));
  store.dispatch('AUTHENTICATE', user);
  return user;
}
