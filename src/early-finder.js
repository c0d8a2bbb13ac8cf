// What a visit that begins at the finder gets while the app's scripts still load: the page's heading, and the position
// if the guest has given permission before (it never opens a prompt). The build inlines this file into the web site's
// index.html, and app/device/early-position.ts picks the position up.
if (['/', '/order', '/location'].includes(location.pathname)) {
  document.documentElement.classList.add('finder-first');
  navigator.permissions?.query({ name: 'geolocation' }).then(({ state }) => {
    if (state !== 'granted') return;
    const options = { timeout: 10000, enableHighAccuracy: true, maximumAge: 3600 };
    window.earlyPosition = new Promise((resolve, reject) =>
      navigator.geolocation.getCurrentPosition(resolve, reject, options),
    );
    // The finder reports a failure.
    window.earlyPosition.catch(() => {});
    // An old position is of no use: the guest may be on the move.
    setTimeout(() => delete window.earlyPosition, options.timeout);
  });
}
