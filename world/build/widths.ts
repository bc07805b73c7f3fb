import type { FaceWidths } from '../format/font';

/** Where each table of a TrueType file begins. */
function tablesOf(font: Buffer): Record<string, number> {
  const tables: Record<string, number> = {};
  for (let i = 0, at = 12; i < font.readUInt16BE(4); i += 1, at += 16) {
    tables[font.toString('latin1', at, at + 4)] = font.readUInt32BE(at + 8);
  }
  return tables;
}

/** Glyph number of each character, from the subtable in groups (format 12) or, for small fonts, the one in segments (format 4). */
function glyphsOf(font: Buffer, cmap: number): Map<number, number> {
  const glyphs = new Map<number, number>();
  for (let i = 0; i < font.readUInt16BE(cmap + 2); i += 1) {
    const table = cmap + font.readUInt32BE(cmap + 8 + i * 8);
    const format = font.readUInt16BE(table);
    if (format === 12) readGroups(font, table, glyphs);
    if (format === 4) readSegments(font, table, glyphs);
  }
  return glyphs;
}

function readGroups(font: Buffer, table: number, glyphs: Map<number, number>): void {
  for (let i = 0, at = table + 16; i < font.readUInt32BE(table + 12); i += 1, at += 12) {
    const [first, last, glyph] = [0, 4, 8].map((offset) => font.readUInt32BE(at + offset));
    for (let code = first; code <= last; code += 1) glyphs.set(code, glyph + code - first);
  }
}

function readSegments(font: Buffer, table: number, glyphs: Map<number, number>): void {
  const bytes = font.readUInt16BE(table + 6);
  for (let i = 0; i < bytes; i += 2) {
    const last = font.readUInt16BE(table + 14 + i);
    const first = font.readUInt16BE(table + 16 + bytes + i);
    const delta = font.readUInt16BE(table + 16 + bytes * 2 + i);
    const rangeAt = table + 16 + bytes * 3 + i;
    const range = font.readUInt16BE(rangeAt);
    for (let code = first; code <= last && code < 0xffff; code += 1) {
      const glyph = range ? font.readUInt16BE(rangeAt + range + (code - first) * 2) : code;
      if (glyph) glyphs.set(code, (glyph + delta) & 0xffff);
    }
  }
}

/** How wide the characters of a TrueType font are; the most frequent width serves for all that aren't listed. */
export function widthsOf(font: Buffer, characters: string): FaceWidths {
  const tables = tablesOf(font);
  const glyphs = glyphsOf(font, tables.cmap);
  const unitsPerEm = font.readUInt16BE(tables.head + 18);
  const measured = font.readUInt16BE(tables.hhea + 34);
  const byWidth = new Map<number, string>();
  for (const character of characters) {
    const glyph = glyphs.get(character.codePointAt(0) as number);
    if (glyph === undefined) continue;
    const advance = font.readUInt16BE(tables.hmtx + Math.min(glyph, measured - 1) * 4);
    const width = Math.round((advance * 1000) / unitsPerEm);
    byWidth.set(width, (byWidth.get(width) ?? '') + character);
  }
  // A face without Chinese characters borrows them from the next family, where all are as wide as the text is high.
  const chinese = [...characters].some((character) => character >= '一' && glyphs.has(character.charCodeAt(0)));
  const usual = chinese ? mostFrequent(byWidth) : 1000;
  const listed = [...byWidth].filter(([width]) => width !== usual).sort(([a], [b]) => a - b);
  return { usual, listed };
}

const mostFrequent = (byWidth: Map<number, string>) =>
  [...byWidth].reduce((best, entry) => (entry[1].length > best[1].length ? entry : best))[0];

/** Bytes of the outline of an open letter, which bears the whole line, and of one whose strokes it would glue together. */
const open = 100;
const dense = 200;

/** How much of a line around them the letters of a TrueType font bear, in a few steps: the more strokes, the less. */
export function boldnessOf(font: Buffer, characters: string, most: number): NonNullable<FaceWidths['thicken']> {
  const { cmap, head, loca } = tablesOf(font);
  const glyphs = glyphsOf(font, cmap);
  const isLong = font.readUInt16BE(head + 50) === 1;
  const start = (glyph: number) =>
    isLong ? font.readUInt32BE(loca + glyph * 4) : font.readUInt16BE(loca + glyph * 2) * 2;
  const steps = 5;
  const groups = Array.from({ length: steps }, (_, i): [number, string] => [((i + 1) / steps) * most, '']);
  for (const character of characters) {
    const glyph = glyphs.get(character.codePointAt(0) as number);
    if (glyph === undefined) continue;
    const share = (dense - start(glyph + 1) + start(glyph)) / (dense - open);
    const step = Math.min(steps, Math.round(share * steps));
    if (step > 0) groups[step - 1][1] += character;
  }
  return groups;
}
