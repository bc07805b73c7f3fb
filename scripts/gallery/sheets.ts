/*
 * Draws the world's pictures as labelled sheets and saves them as PNG files. For one sheet, layOut
 * assigns places while pixelsOf turns the pictures into data URLs with sharp, so the page needs no
 * files besides its own HTML. photographSheet then opens a browser whose window has exactly the
 * height that layOut worked out. photographPictures does this for the named groups one after
 * another and answers an entry for each.
 */
import sharp from 'sharp';
import { buildings } from '../../world/art/buildings/index';
import { creaturePictures } from '../../world/art/creatures/pictures';
import { resetIds } from '../../world/art/draw/parts';
import { fossilPictures } from '../../world/art/fossils/pictures';
import { icons } from '../../world/art/icons/index';
import { interfacePictures } from '../../world/art/interface/index';
import { explorerPictures } from '../../world/art/people/explorers';
import type { Picture } from '../../world/format/picture';
import { launchBrowser } from '../browser';
import type { Picture as Photograph } from './catalogue';

/**
 * The keys serve twice: as file names in the folder and as names in the answered entries.
 */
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
const density = 2;

/** The picture as the world's build draws it: browsers do some things otherwise. */
async function pixelsOf({ width, height, draw }: Picture): Promise<string> {
  // Starts the ids anew, so that a picture's SVG doesn't depend on what was drawn before it.
  resetIds();
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${draw()}</svg>`;
  // An SVG unit is one pixel at 72 dpi. Here it is 72 * 390 / 720 * 2 = 78 dpi, so a picture 720
  // wide gets 780 pixels, as many as its 390 CSS pixels have at density 2.
  const png = await sharp(Buffer.from(svg), { density: 72 * phone * density })
    .png({ compressionLevel: 1 })
    .toBuffer();
  return `data:image/png;base64,${png.toString('base64')}`;
}

/** Side by side in rows, the small ones first, each with its name below. */
async function layOut(pictures: readonly Picture[]): Promise<{ html: string; height: number }> {
  // All callbacks share this cursor. It stays in order because each callback moves it before its
  // first await; an await further up would mix up the places.
  let [x, y, row] = [edge, edge, 0];
  const cells = pictures
    .toSorted((one, other) => one.height - other.height)
    .map(async (picture) => {
      const size = { width: picture.width * phone, height: picture.height * phone };
      const cell = Math.max(size.width, 62) + edge;
      // A cell that would pass the right edge opens a new row below the tallest cell so far.
      if (x + cell > width) [x, y, row] = [edge, y + row, 0];
      row = Math.max(row, size.height + nameHeight + edge);
      const place = `position:absolute;left:${x}px;top:${y}px`;
      x += cell;
      const image = `<img src="${await pixelsOf(picture)}" width="${size.width}" height="${size.height}">`;
      return `<div style="${place}">${image}<br>${picture.name}</div>`;
    });
  const style = `position:absolute;inset:0;background:#e9d9b8;font:7px/${nameHeight}px sans-serif;white-space:nowrap`;
  return { html: `<div style="${style}">${(await Promise.all(cells)).join('')}</div>`, height: Math.ceil(y + row) };
}

/** Saves a sheet with all these pictures. */
export async function photographSheet(pictures: readonly Picture[], file: string): Promise<void> {
  const { html, height } = await layOut(pictures);
  const browser = await launchBrowser();
  try {
    const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor: density });
    await page.setContent(html);
    await page.screenshot({ path: file });
  } finally {
    await browser.close();
  }
}

/** Photographs the world's pictures by the hundred. */
export async function photographPictures(folder: string): Promise<Photograph[]> {
  for (const [name, pictures] of Object.entries(sheets)) await photographSheet(pictures, `${folder}/${name}.png`);
  return Object.keys(sheets).map((name) => ({ name, width, misses: [] }));
}
