import type { FontFile } from '../../../world/format/font';
import type { fontFiles } from '../../engine/host/fontFiles';
import type { Ground } from './Ground';

interface Face {
  family: string;
  weight: number;
  /** First and last code of each stretch of characters that it serves. */
  ranges: [number, number][];
  /** By which name the host's canvases know it. */
  name: string;
}

/**
 * The host's canvases know each font file by one name, and read no lists of families: which file has a character is decided here,
 * as a page does it.
 */
export function groundFonts(ground: Ground): typeof fontFiles {
  const faces: Face[] = [];
  return {
    add(files, arrived, done) {
      let left = new Set(files.map(({ file }) => file)).size;
      if (!left) done();
      // A file may serve several faces.
      for (const file of new Set(files.map(({ file }) => file))) {
        ground.addFont(file, (name) => {
          if (name) {
            for (const font of files) if (font.file === file) faces.push(toFace(font, name));
            arrived();
          }
          left -= 1;
          if (!left) done();
        });
      }
    },
    fontFor(css, character) {
      const [, weight, size, families] = /^(\d+) ([\d.]+px) (.*)$/.exec(css)!;
      const code = character.codePointAt(0)!;
      const having = faces.filter(({ ranges }) => ranges.some(([first, last]) => code >= first && code <= last));
      const distance = (face: Face) => Math.abs(face.weight - Number(weight));
      for (const [, family] of families.matchAll(/"([^"]*)"/g)) {
        // A file that lists the character has it for certain.
        const [nearest] = having
          .filter((face) => face.family === family)
          .sort((a, b) => distance(a) - distance(b) || b.ranges.length - a.ranges.length);
        if (nearest) return `${size} ${nearest.name}`;
      }
      return `${size} sans-serif`;
    },
  };
}

const toFace = ({ family, weight, range = 'U+0-10ffff' }: FontFile, name: string): Face => ({
  family,
  weight,
  name,
  ranges: range.split(',').map((stretch) => {
    const [first, last = first] = stretch.slice(2).split('-');
    return [Number.parseInt(first, 16), Number.parseInt(last, 16)];
  }),
});
