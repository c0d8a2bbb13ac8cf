// Draws the icon sprite from the single pictures in src/assets/icons; names.json there lists the further
// names of a picture. Names of one picture stand side by side, so that compression all but removes them.
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';

export const spriteFile = 'src/assets/images/sprite.svg';
const folder = 'src/assets/icons';

export function drawSprite(): string {
  const names: Record<string, string[]> = JSON.parse(readFileSync(`${folder}/names.json`, 'utf8'));
  const pictures = readdirSync(folder)
    // The pins of the map are pictures of their own.
    .filter((file) => file.endsWith('.svg') && !file.startsWith('map-pin-'))
    .map((file) => file.slice(0, -4))
    .sort();
  const symbols = pictures.flatMap((picture) => {
    const svg = readFileSync(`${folder}/${picture}.svg`, 'utf8');
    const [, box, content] = /viewBox="([^"]+)"[^>]*>(.*)<\/svg>/s.exec(svg)!;
    return [picture, ...(names[picture] ?? [])].map(
      (name) => `<symbol id="${name}" viewBox="${box}">${content}</symbol>`,
    );
  });
  return `<svg xmlns="http://www.w3.org/2000/svg">\n${symbols.join('\n')}\n</svg>\n`;
}

if (import.meta.main) writeFileSync(spriteFile, drawSprite());
