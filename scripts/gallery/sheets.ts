import { buildings } from '../../world/art/buildings/index';
import { creaturePictures } from '../../world/art/creatures/pictures';
import { fossilPictures } from '../../world/art/fossils/pictures';
import { icons } from '../../world/art/icons/index';
import { interfacePictures } from '../../world/art/interface/index';
import { explorerPictures } from '../../world/art/people/explorers';
import type { Picture } from '../../world/format/picture';
import { allDrawn, pixelUrl } from '../preview/art';
import { photograph } from '../preview/browser';
import type { Picture as Photograph } from './catalogue';

const sheets: Record<string, readonly Picture[]> = {
  creatures: [...creaturePictures, ...explorerPictures],
  fossils: fossilPictures,
  icons,
  interface: interfacePictures,
  buildings,
};

/** CSS pixels to a stage unit: everything is as large as on a phone that is 390 wide. */
const phone = 390 / 720;
const width = 1560;
const edge = 8;
const nameHeight = 12;

/** Side by side in rows, the small ones first, each with its name below. */
function layOut(pictures: readonly Picture[]): { html: string; height: number } {
  let [x, y, row] = [edge, edge, 0];
  const cells = pictures
    .toSorted((one, other) => one.height - other.height)
    .map((picture) => {
      const size = { width: picture.width * phone, height: picture.height * phone };
      const cell = Math.max(size.width, 62) + edge;
      if (x + cell > width) [x, y, row] = [edge, y + row, 0];
      row = Math.max(row, size.height + nameHeight + edge);
      const html = `<div style="position:absolute;left:${x}px;top:${y}px"><img src="${pixelUrl(picture)}" width="${size.width}" height="${size.height}"><br>${picture.name}</div>`;
      x += cell;
      return html;
    });
  const style = `position:absolute;inset:0;background:#e9d9b8;font:7px/${nameHeight}px sans-serif;white-space:nowrap`;
  return { html: `<div style="${style}">${cells.join('')}</div>`, height: Math.ceil(y + row) };
}

/** Photographs the world's pictures by the hundred. */
export async function photographPictures(folder: string): Promise<Photograph[]> {
  for (const [name, pictures] of Object.entries(sheets)) {
    const { html, height } = layOut(pictures);
    await allDrawn();
    await photograph(html, width, height, `${folder}/${name}.png`, 2);
  }
  return Object.keys(sheets).map((name) => ({ name, width, misses: [] }));
}
