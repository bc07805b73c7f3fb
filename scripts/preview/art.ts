/*
 * Turns the world's pictures into PNG files in a temporary folder and gives out their addresses.
 * pixelUrl answers at once and leaves the drawing to a job, so a page may only be opened after
 * allDrawn. Files are named by a hash of their content, so a later run finds them again.
 */
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, renameSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import sharp from 'sharp';
import { resetIds } from '../../world/art/draw/parts';
import { pictures } from '../../world/art/index';
import type { Picture } from '../../world/format/picture';

const cache = join(tmpdir(), 'vorn-preview');
const byName = new Map(pictures.map((picture) => [picture.name, picture]));
const byFile = new Map(pictures.filter((picture) => picture.file).map((picture) => [picture.file, picture]));

/** The picture behind a name, a package address or a file's address. */
export function findPicture(address: string): Picture | undefined {
  const name = address.startsWith('ui://')
    ? address.slice(address.lastIndexOf('/') + 1)
    : address.replace(/^img\/(.*)\.png$/, '$1');
  return byFile.get(address) ?? byName.get(name);
}

export function svgOf(picture: Picture): string {
  // Without this the ids, and with them the hash, would depend on what was drawn earlier.
  resetIds();
  const { width, height } = picture;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${picture.draw()}</svg>`;
}

const jobs = new Map<string, Promise<unknown>>();
const urls = new Map<string, string>();

/** Address of a file with the picture's pixels, as an atlas would hold them; the file is there once `allDrawn` has ended. */
export function pixelUrl(picture: Picture, density = picture.density ?? 1.5): string {
  const key = `${picture.name}@${density}`;
  const known = urls.get(key);
  if (known) return known;
  const svg = svgOf(picture);
  const file = join(cache, `${createHash('sha1').update(`${density}${svg}`).digest('hex')}.png`);
  if (!existsSync(file) && !jobs.has(file)) jobs.set(file, draw(svg, density, file));
  const url = pathToFileURL(file).href;
  urls.set(key, url);
  return url;
}

async function draw(svg: string, density: number, file: string): Promise<void> {
  mkdirSync(cache, { recursive: true });
  // Written under a name of this process and renamed when complete, so another preview never finds
  // half a file.
  const half = `${file}.${process.pid}`;
  await sharp(Buffer.from(svg), { density: 72 * density })
    .png()
    .toFile(half);
  renameSync(half, file);
}

/**
 * Covers the jobs begun until now; call it after the last pixelUrl.
 */
export const allDrawn = () => Promise.all(jobs.values());
