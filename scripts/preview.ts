/**
 * Shows a screen or the world's pictures without the game:
 *   npx tsx scripts/preview.ts <package>/<component> out.png [height] [controller=page …] [--park] [--phone]
 *   npx tsx scripts/preview.ts --pictures <pattern of their names> out.png
 */
import { pictures } from '../world/art/index';
import { screenStates } from '../world/screens/states';
import { allDrawn, pixelUrl } from './preview/art';
import { photograph } from './preview/browser';
import { complaints, componentAt, drawComponent, type Pages, tintFilters } from './preview/component';

const dimmed = 'background:linear-gradient(#3d4a52,#50493f 40%,#4a3a35)';
const park =
  'background:linear-gradient(#7fcfd6,#c3ebd3 25%,#fff2cb 36%,#b4d668 38%,#b4d668 70%,#f8dfb0 71%,#f8dfb0 85%,#8a4e45 86%)';

async function showComponent(address: string, file: string, rest: string[]): Promise<void> {
  const found = componentAt(address);
  if (!found) throw new Error(`There is no component "${address}": is its package in world/screens/index.ts?`);
  const { def, home } = found;
  const asked = Object.fromEntries(rest.filter((word) => word.includes('=')).map((word) => word.split('=')));
  const pages: Pages = { ...screenStates[def.name], ...asked };
  const tall = Number(rest.find((word) => /^\d+$/.test(word)));
  const screen = def.width >= 720;
  const height = tall || (screen ? Math.max(def.height, 1280) : def.height);
  const margin = screen ? 0 : 40;
  const inside = drawComponent(def, home, def.width, height, {}, pages);
  await allDrawn();
  const html = `<div style="position:absolute;inset:0;${rest.includes('--park') ? park : dimmed}"></div>${tintFilters()}<div style="position:absolute;left:${margin}px;top:${margin}px;width:${def.width}px;height:${height}px">${inside}</div>`;
  const scale = rest.includes('--phone') ? 0.5 : 1;
  const warnings = await photograph(html, def.width + margin * 2, height + margin * 2, file, scale);
  for (const line of [...complaints, ...warnings]) console.log(line);
}

/** Every picture whose name fits the pattern, at its own size (many at once: as in a cell) and at 30 px. */
async function showPictures(part: string, file: string): Promise<void> {
  const chosen = pictures.filter((picture) => new RegExp(part).test(picture.name));
  const most = chosen.length > 40 ? 64 : 200;
  const cells = chosen.map((picture) => {
    const k = Math.min(1, most / picture.width, most / picture.height);
    const at = (width: number) =>
      `<img src="${pixelUrl(picture)}" width="${width}" height="${(width * picture.height) / picture.width}">`;
    const small =
      picture.width <= 130 && picture.height <= 130
        ? at((30 * picture.width) / Math.max(picture.width, picture.height))
        : '';
    return `<div style="margin:8px;text-align:center;font:13px 'Noto Sans SC'">${at(picture.width * k)} ${small}<br>${picture.name}</div>`;
  });
  await allDrawn();
  const width = 1200;
  const html = `<div style="display:flex;flex-wrap:wrap;align-items:flex-end;background:#e9d9b8;min-height:100vh">${cells.join('')}</div>`;
  const rows = chosen.reduce(
    (sum, picture) => sum + (Math.min(most, picture.width) + 60) * (Math.min(most, picture.height) + 42),
    0,
  );
  await photograph(html, width, Math.max(200, Math.ceil((rows / width) * 1.25) + 100), file);
}

const [what, ...rest] = process.argv.slice(2);
if (what === '--pictures') await showPictures(rest[0], rest[1]);
else if (what && rest[0]) await showComponent(what, rest[0], rest.slice(1));
else {
  console.log('preview <package>/<component> out.png [height] [controller=page …] [--park] [--phone]');
  console.log('preview --pictures <pattern of their names> out.png');
}
