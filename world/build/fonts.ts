import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { FontFile, FontTable } from '../format/font';
import type { Output } from './output';
import { digest, root, sourcesBelow } from './sources';
import { elsewhere } from './threads';
import { boldnessOf, widthsOf } from './widths';

interface Face {
  family: string;
  weight: number;
  /** Players write what they like: this face also serves the most common characters beyond those of the game. */
  reserve?: boolean;
  /** Leaves figures and Latin letters to the face of the numbers: its own 0 and Q look like the character for a mouth. */
  borrowsLatin?: boolean;
  /** Makes a thin face chubby: a line of its own colour around open letters, as a fraction of the size. */
  thicken?: number;
}

const numbers = 'Baloo 2';
const titles = 'ZCOOL KuaiLe';

/** The whole fonts lie in `world/fonts/`, with the licences that each copy of the game must hold. */
const faces: Face[] = [
  {
    family: titles,
    weight: 400,
    borrowsLatin: true,
    thicken: 0.035,
  },
  { family: numbers, weight: 800 },
  {
    family: 'Noto Sans SC',
    weight: 500,
    reserve: true,
  },
  { family: 'Noto Sans SC', weight: 700 },
];

const latin = Array.from({ length: 95 }, (_, i) => String.fromCharCode(32 + i)).join('');
const borrowed = `${latin}×`;

/** Who has which letters of a title, for hosts that don't find it out by themselves. */
export const latinRanges: Partial<Record<string, string>> = {
  [numbers]: 'U+20-7e,U+d7',
  [titles]: 'U+80-d6,U+d8-10ffff',
};
const signs =
  '·×÷°±•…—–‘’“”、。，．：；！？（）《》〈〉「」『』【】〔〕～￥％＋－＝／＆＊＃＠①②③④⑤⑥⑦⑧⑨⑩←↑→↓★☆●○◆◇■□▲△▼▽♀♂♥♪';

const fileOf = ({ family, weight }: Face, part = '') =>
  `fonts/${family.toLowerCase().replaceAll(' ', '-')}-${weight}${part}.woff2`;

const originalOf = (face: Face) => readFileSync(join(root, 'world', fileOf(face)));

export const wholeFonts = (): Buffer[] => faces.map(originalOf);

/** What the server tells its players: mails, names of friends, and the like. */
const content = join(root, 'server/content');

/** Every character that the sources of game and world hold, and that the server sends, in a fixed order. */
export function charactersInUse(): string {
  const texts = ['src', 'world', 'server'].flatMap((folder) => Array.from(sourcesBelow(folder), ({ text }) => text));
  for (const file of readdirSync(content)) texts.push(readFileSync(join(content, file), 'utf8'));
  const found = texts.flatMap((text) => text.match(/[^\0-~]/gu) ?? []);
  return [...new Set([...latin, ...signs, ...found])].sort().join('');
}

/** The 3755 most common Chinese characters: the first level of GB 2312. */
function commonCharacters(): string {
  const decoder = new TextDecoder('gb2312');
  let text = '';
  for (let row = 0xb0; row <= 0xd7; row += 1) {
    const last = row === 0xd7 ? 0xf9 : 0xfe;
    for (let cell = 0xa1; cell <= last; cell += 1) text += decoder.decode(Uint8Array.of(row, cell));
  }
  return text;
}

/** Cuts the faces to the characters that they must show, and writes their widths down. */
export async function makeFonts(characters: string, output: Output): Promise<void> {
  const beyond = [...commonCharacters()].filter((character) => !characters.includes(character)).join('');
  const cuts = faces.map((face) => {
    const original = originalOf(face);
    const text = face.borrowsLatin
      ? [...characters].filter((character) => !borrowed.includes(character)).join('')
      : characters;
    return { ...face, original, text, file: fileOf(face), key: digest(original, text) };
  });
  const reserves = cuts
    .filter(({ reserve }) => reserve)
    .map((face) => ({ ...face, text: beyond, file: fileOf(face, '-more'), key: digest(face.original, beyond) }));
  const files = [...cuts, ...reserves].map(({ file, key, original, text }) =>
    output.put(file, key, () => cut(original, text, 'woff2')),
  );
  await output.put(
    'fonts/widths.json',
    digest('reserve apart', beyond, ...cuts.map(({ key, thicken }) => `${key} ${thicken}`)),
    async () => {
      const numberFont = cuts.find(({ family }) => family === numbers)!.original;
      // Together, since threads that run out of work end.
      const [latinFont, ...fonts] = await Promise.all([
        cut(numberFont, borrowed, 'truetype'),
        ...cuts.map(({ original, text, reserve }) => cut(original, reserve ? text + beyond : text, 'truetype')),
      ]);
      const { listed: latinWidths } = widthsOf(latinFont, borrowed);
      const table: FontTable = { files: filesOf(cuts, reserves), widths: {} };
      cuts.forEach(({ family, weight, thicken, borrowsLatin, reserve, ...own }, i) => {
        const text = reserve ? own.text + beyond : own.text;
        const { usual, listed } = widthsOf(fonts[i], text);
        table.widths[`${family} ${weight}`] = {
          usual,
          listed: borrowsLatin ? [...listed, ...latinWidths] : listed,
          thicken: thicken ? boldnessOf(fonts[i], text, thicken) : undefined,
        };
      });
      // Among figures, Chinese letters are those of the titles.
      table.widths[`${numbers} 800`] = table.widths[`${titles} 400`];
      return JSON.stringify(table);
    },
  );
  await Promise.all(files);
}

/** What players write is rare: its characters come when one is drawn. All weights of a family take them from one file. */
function filesOf(cuts: (Face & { file: string })[], reserves: (Face & { file: string; text: string })[]): FontFile[] {
  const files: FontFile[] = cuts.map(({ family, weight, file }) => ({ family, weight, file }));
  for (const { family, file, text } of reserves) {
    const range = unicodeRange(text);
    for (const cut of cuts) if (cut.family === family) files.push({ family, weight: cut.weight, file, range });
  }
  return files;
}

function unicodeRange(characters: string): string {
  const codes = Array.from(characters, (character) => character.codePointAt(0) as number).sort((a, b) => a - b);
  const ranges: [number, number][] = [];
  for (const code of codes) {
    const last = ranges.at(-1);
    if (last && code === last[1] + 1) last[1] = code;
    else ranges.push([code, code]);
  }
  const hex = (code: number) => code.toString(16);
  return ranges.map(([from, to]) => (from === to ? `U+${hex(from)}` : `U+${hex(from)}-${hex(to)}`)).join();
}

async function cut(font: Buffer, text: string, format: 'woff2' | 'truetype'): Promise<Buffer> {
  return Buffer.from(await elsewhere<Uint8Array>(import.meta.url, 'cutHere', font, text, format));
}

/** Without the tables that kern and join letters: lines are as wide as the sum of their characters. */
export async function cutHere(font: Uint8Array, text: string, targetFormat: 'woff2' | 'truetype'): Promise<Buffer> {
  // Loaded only to cut: most starts of the game find their fonts made.
  const { default: subsetFont } = await import('subset-font');
  return subsetFont(Buffer.from(font), text, {
    targetFormat,
    dropTables: ['GPOS', 'GSUB', 'GDEF', 'BASE', 'vhea', 'vmtx'],
    noHinting: true,
  });
}
