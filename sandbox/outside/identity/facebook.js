/* Facebook's page script. */
let account;

window.FB = {
  init() {},
  async login(callback) {
    // A cancelled popup stores null here, so it also ends an earlier login: `api` then answers
    // with its error until a login succeeds. Both methods build the same `user-` id.
    account = await askConsent('Facebook');
    const authResponse = account && { accessToken: account.id, userID: `user-${account.id}` };
    callback({ status: account ? 'connected' : 'unknown', authResponse });
  },
  api(_path, _parameters, callback) {
    if (!account) return callback({ error: { message: 'An active access token must be used.' } });
    const { id, email, firstName, lastName } = account;
    const name = `${firstName} ${lastName}`;
    callback({ id: `user-${id}`, email, name, first_name: firstName, last_name: lastName });
  },
};
