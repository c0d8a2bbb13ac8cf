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
    /** A popup. It reports "loadstart" only for the app's own addresses, since a browser hides all others. */
    open(address) {
      const popup = open(address, '_blank', 'width=420,height=520');
      const events = new EventTarget();
      const watch = setInterval(() => {
        if (!popup || popup.closed) return clearInterval(watch);
        try {
          events.dispatchEvent(Object.assign(new Event('loadstart'), { url: popup.location.href }));
        } catch {
          // Still on another origin.
        }
      }, 50);
      return {
        addEventListener: events.addEventListener.bind(events),
        close: () => popup.close(),
        show() {},
      };
    },
  },
};
