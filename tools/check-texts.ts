import { globSync, readFileSync } from 'node:fs';

const tableFile = 'src/assets/i18n/en.json';
/** The platform's texts that no screen of this brand shows. They would cost the first page 5 KB. */
const spareFile = 'src/assets/i18n/en-spare.json';

type Table = { [name: string]: string | Table };

/** Texts that the code asks for by a key that the table lacks: the guest would read the key itself. */
export function checkTexts(): string[] {
  const table: Table = JSON.parse(readFileSync(tableFile, 'utf8'));
  const keys = keysOf(table);
  const known = new Set(keys);
  const isKnown = (key: string, isCutOff: boolean) =>
    isCutOff ? keys.some((other) => other.startsWith(key)) : known.has(key);

  return globSync('src/app/**/*.{html,ts}', { exclude: ['**/*.spec.ts'] }).flatMap((file) => {
    const code = readFileSync(file, 'utf8').replace(/^\s*(\/\/|\/?\*).*$/gm, '');
    const unknown = [...code.matchAll(namesIn(table)), ...code.matchAll(translated)]
      .filter(([, key, end]) => !isKnown(key, end.length > 1 || key.endsWith('.')))
      .map(([, key]) => `${file}: there is no text for "${key}"${hint(key, keys)}`);
    return [...new Set(unknown)];
  });
}

const keysOf = (table: Table, path = ''): string[] =>
  Object.entries(table).flatMap(([name, text]) =>
    typeof text === 'string' ? path + name : keysOf(text, `${path}${name}.`),
  );

/** Strings and element texts that begin with a section's name; a longer end says that the code completes them. */
const namesIn = (table: Table) =>
  new RegExp(
    `["'\`>]\\s*((?:${Object.keys(table).join('|')})\\.[\\w&.-]*)\\s*(["'\`<](?:\\s*\\+)?|\\$\\{)`,
    'g',
  );

/** What a template translates, also when no section has that name. */
const translated = /["']([\w&-]+\.[\w&.-]+)["']()\s*\|\s*translate\b/g;

function hint(key: string, keys: string[]): string {
  const spare = keysOf(JSON.parse(readFileSync(spareFile, 'utf8')));
  if (spare.includes(key)) return ` (move it from ${spareFile} to ${tableFile})`;
  const nameOf = (path: string) => path.slice(path.lastIndexOf('.') + 1).toLowerCase();
  const near = keys.find((other) => nameOf(other) === nameOf(key));
  return near ? ` (is it "${near}"? Else add it to ${tableFile})` : ` (add it to ${tableFile})`;
}
