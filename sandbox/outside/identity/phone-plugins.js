/* For the phone build in a browser: the two plugins that have no web fallback to sign in with. */
window.Capacitor ??= {};
window.Capacitor.Plugins = {
  SignInWithApple: {
    async authorize() {
      const account = await askConsent('Apple');
      if (!account) throw new Error('The operation couldn’t be completed.');
      const { id, email = null, firstName = null, lastName = null } = account;
      const authorizationCode = crypto.randomUUID();
      const response = {
        identityToken: id,
        authorizationCode,
        email,
        givenName: firstName,
        familyName: lastName,
      };
      return { response };
    },
  },
  ...window.Capacitor.Plugins,
};

window.cordova ??= {
  InAppBrowser: {
    /** A popup. It reports "loadstart" only for the address that the stand-in's pages return to. */
    open(address) {
      const popup = open(address, '_blank', 'width=420,height=520');
      const events = new EventTarget();
      addEventListener('message', ({ source, data: url }) => {
        if (source === popup) events.dispatchEvent(Object.assign(new Event('loadstart'), { url }));
      });
      return {
        addEventListener: events.addEventListener.bind(events),
        close: () => popup.close(),
        show() {},
      };
    },
  },
};
