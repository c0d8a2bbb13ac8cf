import { globSync, readFileSync } from 'node:fs';
import { type Sprite, appSprite, drawSprite, spareSprite, sprites } from './icons.ts';

/** What is wrong with the icons: a sprite older than its pictures, and names in the code that the app's sprite lacks. */
export function checkIcons(): string[] {
  const known = namesIn(appSprite);
  const spare = namesIn(spareSprite);
  const remedy = (name: string) =>
    spare.has(name) ? `move it out of ${spareSprite.folder}` : `add it to ${appSprite.folder}`;
  const unknown = globSync('src/app/**/*.{html,ts}', { exclude: ['**/*.spec.ts'] }).flatMap((file) =>
    iconNames(readFileSync(file, 'utf8'))
      .filter((name) => !known.has(name))
      .map((name) => `${file}: the icon sprite has no "${name}" (${remedy(name)} and run: npm run icons)`),
  );
  const outdated = sprites
    .filter((sprite) => readFileSync(sprite.file, 'utf8') !== drawSprite(sprite))
    .map(({ file }) => `${file} is out of date. Draw it anew: npm run icons`);
  return [...outdated, ...new Set(unknown)];
}

const namesIn = ({ file }: Sprite) =>
  new Set([...readFileSync(file, 'utf8').matchAll(/<symbol id="([^"]+)"/g)].map(([, name]) => name));

/** The names that code gives to icons: <svg type>, and every input, property or variable called …icon…. */
function iconNames(code: string): string[] {
  const icons = [...code.matchAll(/<svg\b(?:"[^"]*"|[^">])*?\s(\[?)type\]?="([^"]+)"/g)];
  const inputs = [...code.matchAll(/\s(\[?)icon\]?="([^"]+)"/gi)];
  const values = [...code.matchAll(/\b\w*icon\w*(?:\s*:\s*string)?\s*[:=](?!=|>)()\s*([^,;{}\n]*)/gi)];
  return [
    ...[...icons, ...inputs].flatMap(([, bound, value]) => (bound ? literals(value) : [value])),
    ...values.flatMap(([, , value]) => literals(value)),
  ].filter((name) => /^[\w-]+$/.test(name));
}

/** The texts that an expression can result in, not those it compares with. */
function literals(expression: string): string[] {
  return [...expression.matchAll(/(?:^|[?:|&])\s*'([^']*)'(?!\s*[=!]=)/g)].map(([, text]) => text);
}
