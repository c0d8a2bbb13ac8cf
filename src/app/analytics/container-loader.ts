/** The script that starts one container of the tag manager, which reads the events in `dataLayer`. */
export function containerLoader(id: string): string {
  const address = `https://www.googletagmanager.com/gtm.js?id=${encodeURIComponent(id)}`;
  return `
    window.dataLayer = window.dataLayer || [];
    window.dataLayer.push({ 'gtm.start': Date.now(), event: 'gtm.js' });
    document.scripts[0].before(
      Object.assign(document.createElement('script'), { async: true, src: '${address}' })
    );`;
}
