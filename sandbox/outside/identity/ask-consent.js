const { origin } = new URL(document.currentScript.src);

/** Opens the consent page in a popup. Resolves with the account, or with null when it is cancelled or closed. */
const askConsent = (provider) =>
  new Promise((resolve) => {
    const popup = open(`${origin}/identity/consent?p=${provider}`, '_blank', 'width=420,height=520');
    const settle = (account) => {
      clearInterval(watch);
      removeEventListener('message', onMessage);
      popup?.close();
      resolve(account);
    };
    const onMessage = ({ source, data }) => source === popup && settle(data);
    const watch = setInterval(() => (!popup || popup.closed) && settle(null), 200);
    addEventListener('message', onMessage);
  });
