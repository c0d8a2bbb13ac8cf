/* Apple's page script. */
let config;

window.AppleID = {
  auth: {
    // Has to run before `signIn`, which hands the `state` given here back to the page.
    init: (given) => void (config = given),
    async signIn() {
      const account = await askConsent('Apple');
      // A cancelled sign-in rejects with a plain object, not an Error.
      if (!account) throw { error: 'popup_closed_by_user' };
      const { id, email, firstName, lastName } = account;
      return {
        authorization: { code: crypto.randomUUID(), id_token: id, state: config.state },
        ...(email && { user: { email, name: { firstName, lastName } } }),
      };
    },
  },
};
