// Draws the icon sprites from the single pictures in src/assets/icons; names.json there lists the further
// names of a picture. Names of one picture stand side by side, so that compression all but removes them.
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';

const iconFolder = 'src/assets/icons';

export interface Sprite {
  folder: string;
  file: string;
}

export const appSprite: Sprite = { folder: iconFolder, file: 'src/assets/images/sprite.svg' };
/** The icons that only the developer page shows. The first page would have to load them too. */
export const spareSprite: Sprite = {
  folder: `${iconFolder}/spare`,
  file: 'src/assets/images/sprite-spare.svg',
};
export const sprites = [appSprite, spareSprite];

/** Rounds a drawing's hundredths, which nobody sees at the size of an icon. A carry would touch the digits before. */
const toTenths = (drawing: string) =>
  drawing.replace(/\.(\d)(\d)/g, (number, tenths, hundredths) =>
    hundredths < 5 ? `.${tenths}` : tenths < 9 ? `.${Number(tenths) + 1}` : number,
  );

export function drawSprite({ folder }: Sprite): string {
  const names: Record<string, string[]> = JSON.parse(readFileSync(`${iconFolder}/names.json`, 'utf8'));
  const pictures = readdirSync(folder)
    // The pins of the map are pictures of their own.
    .filter((file) => file.endsWith('.svg') && !file.startsWith('map-pin-'))
    .map((file) => file.slice(0, -4))
    .sort();
  const symbols = pictures.flatMap((picture) => {
    const svg = readFileSync(`${folder}/${picture}.svg`, 'utf8');
    const [, box, content] = /viewBox="([^"]+)"[^>]*>(.*)<\/svg>/s.exec(svg)!;
    const drawing = box === '0 0 256 256' ? toTenths(content) : content;
    return [picture, ...(names[picture] ?? [])].map(
      (name) => `<symbol id="${name}" viewBox="${box}">${drawing}</symbol>`,
    );
  });
  return `<svg xmlns="http://www.w3.org/2000/svg">\n${symbols.join('\n')}\n</svg>\n`;
}

if (import.meta.main) for (const sprite of sprites) writeFileSync(sprite.file, drawSprite(sprite));
