import type { Disclaimer, DisclaimerLinkReplacement } from '../../core/models/menu/menu-parts';
import { escapeHtml } from '../../core/security/escape-html';

// These rules keep the markup intact; making it safe is left to the sanitizer, which every disclaimer passes afterwards.

const tag = String.raw`<[a-z/!](?:"[^"]*"|'[^']*'|[^'">])*>`;
const entity = String.raw`&#?\w+;`;
const link = String.raw`<a\s[^]*?</a>`;
const notText = new RegExp(`(${tag}|${entity})`, 'i');
const notUnlinkedText = new RegExp(`(${link}|${tag}|${entity})`, 'i');

/** Rewrites the stretches of text between what `skipped` captures. */
function rewriteText(markup: string, rewrite: (text: string) => string, skipped = notText): string {
  return markup
    .split(skipped)
    .map((piece, index) => (index % 2 ? piece : rewrite(piece)))
    .join('');
}

export function getImageTag({ images }: Disclaimer): string | undefined {
  const image = images?.find(({ groupname }) => groupname === 'desktop-disclaimer');
  return (
    image &&
    `<img class="disclaimer-icon" src="${escapeHtml(image.url)}" alt="${escapeHtml(image.description)}">`
  );
}

/** The disclaimer's text with its icon in place of its code. A code without an icon, such as "*", stays. */
export function replaceCode(disclaimer: Disclaimer): string {
  const { code } = disclaimer;
  const markup = disclaimer.disclaimer ?? '';
  const icon = getImageTag(disclaimer);
  return code && icon ? rewriteText(markup, (text) => text.split(code).join(icon)) : markup;
}

/** Makes a link of the first `token` that isn't part of a link already. */
export function replaceLink(
  markup: string,
  { token, replacementValue, altText }: DisclaimerLinkReplacement,
  target: string,
): string {
  const anchor = `<a href="${escapeHtml(replacementValue)}" target="${target}">${escapeHtml(altText || token)}</a>`;
  let isLinked = markup.includes(anchor);
  const linkFirst = (text: string) => {
    if (isLinked || !text.includes(token)) return text;
    isLinked = true;
    return text.replace(token, () => anchor);
  };
  return rewriteText(markup, linkFirst, notUnlinkedText);
}

export function replaceLineBreaks(markup: string): string {
  return rewriteText(markup, (text) => text.replace(/\r|\n+/g, '<br>'));
}
