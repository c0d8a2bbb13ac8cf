/* For the phone build in a browser: the two plugins that have no web fallback to sign in with. */
window.cordova ??= {
  plugins: {
    SignInWithApple: {
      async signin(_options, succeed, fail) {
        const account = await askConsent('Apple');
        if (!account) return fail({ error: 'ASAUTHORIZATION_ERROR', code: 1001 });
        const { id, email, firstName, lastName } = account;
        succeed({
          identityToken: id,
          authorizationCode: crypto.randomUUID(),
          ...(email && { email, fullName: { givenName: firstName, familyName: lastName } }),
        });
      },
    },
  },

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
