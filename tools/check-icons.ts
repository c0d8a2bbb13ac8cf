import { globSync, readFileSync } from 'node:fs';
import { drawSprite, spriteFile } from './icons.ts';

/** What is wrong with the icons: a sprite older than its pictures, and names in the code that it lacks. */
export function checkIcons(): string[] {
  const sprite = readFileSync(spriteFile, 'utf8');
  const known = new Set([...sprite.matchAll(/<symbol id="([^"]+)"/g)].map(([, name]) => name));
  const unknown = globSync('src/app/**/*.{html,ts}', { exclude: ['**/*.spec.ts'] }).flatMap((file) =>
    iconNames(readFileSync(file, 'utf8'))
      .filter((name) => !known.has(name))
      .map(
        (name) =>
          `${file}: the icon sprite has no "${name}" (add it to src/assets/icons and run: npm run icons)`,
      ),
  );
  const faults = [...new Set(unknown)];
  return sprite === drawSprite()
    ? faults
    : ['The icon sprite is out of date. Draw it anew: npm run icons', ...faults];
}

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
