import { readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { convert } from 'fontverter';
import { latinRanges } from '../../world/build/fonts';
import type { FontTable } from '../../world/format/font';

/**
 * Makes the fonts of a folder such as mini-game hosts can load: TTF files, each with a family name of its own, by which alone the
 * host knows it. No host looks into the next family for a character that is missing, so the table says which file has it.
 */
export async function makeHostFonts(folder: string): Promise<void> {
  for (const name of await readdir(folder)) {
    if (!name.endsWith('.woff2')) continue;
    const font = await convert(await readFile(join(folder, name)), 'truetype');
    const family = name.replace('.woff2', '').replaceAll('-', '');
    await writeFile(join(folder, toTTF(name)), withFamily(font, family));
    await rm(join(folder, name));
  }
  const path = join(folder, 'widths.json');
  const table: FontTable = JSON.parse(await readFile(path, 'utf8'));
  table.files = table.files.map((font) => ({ range: latinRanges[font.family], ...font, file: toTTF(font.file) }));
  await writeFile(path, JSON.stringify(table));
}

const toTTF = (name: string) => name.replace(/woff2$/, 'ttf');

/** The font with another name table, which holds little but the family. */
function withFamily(font: Buffer, family: string): Buffer {
  const count = font.readUInt16BE(4);
  const directory = Buffer.from(font.subarray(0, 12 + count * 16));
  const tables: Buffer[] = [];
  let end = directory.length;
  let head = 0;
  for (let entry = 12; entry < directory.length; entry += 16) {
    const tag = font.toString('latin1', entry, entry + 4);
    const from = font.readUInt32BE(entry + 8);
    const table =
      tag === 'name' ? nameTable(family) : Buffer.from(font.subarray(from, from + font.readUInt32BE(entry + 12)));
    if (tag === 'head') {
      head = end;
      // The sum over the whole font, which is written last.
      table.writeUInt32BE(0, 8);
    }
    const padded = Buffer.concat([table, Buffer.alloc(-table.length & 3)]);
    [sumOf(padded), end, table.length].forEach((value, i) => directory.writeUInt32BE(value, entry + 4 + i * 4));
    tables.push(padded);
    end += padded.length;
  }
  const whole = Buffer.concat([directory, ...tables]);
  whole.writeUInt32BE((0xb1b0afba - sumOf(whole)) >>> 0, head + 8);
  return whole;
}

function sumOf(words: Buffer): number {
  let sum = 0;
  for (let at = 0; at < words.length; at += 4) sum = (sum + words.readUInt32BE(at)) >>> 0;
  return sum;
}

/** Family, style, whole name and PostScript's name, as Windows wants them: other systems read these, too. */
function nameTable(family: string): Buffer {
  const entries: [number, string][] = [
    [1, family],
    [2, 'Regular'],
    [4, family],
    [6, family],
  ];
  const texts = entries.map(([, text]) => Buffer.from(text, 'utf16le').swap16());
  const start = 6 + entries.length * 12;
  const fields = [0, entries.length, start];
  let offset = 0;
  entries.forEach(([kind], i) => {
    fields.push(3, 1, 0x409, kind, texts[i].length, offset);
    offset += texts[i].length;
  });
  const head = Buffer.alloc(start);
  fields.forEach((value, i) => head.writeUInt16BE(value, i * 2));
  return Buffer.concat([head, ...texts]);
}
