import type { FontFile } from '../../../world/format/font';

/**
 * Makes font files known to the page and fetches them. Files for a range of characters wait until one of these is drawn.
 * `arrived` runs whenever letters may look different from now on, `done` once, also when files are missing.
 */
export type AddFontFiles = (files: readonly FontFile[], arrived: () => void, done: () => void) => void;

function addToPage(files: readonly FontFile[], arrived: () => void, done: () => void): void {
  const faces = files.map((file) => {
    const boldest = !files.some(({ family, weight }) => family === file.family && weight > file.weight);
    const face = addFace(file, boldest);
    return file.range ? null : face.load();
  });
  // It also tells of files that got lost.
  document.fonts.addEventListener('loadingdone', ({ fontfaces }) => fontfaces.length && arrived());
  Promise.allSettled(faces).then(done);
}

const millisecondsUntilRetry = 5000;

/**
 * A page never asks again for a file that got lost: other fonts would stand in for it from then on. The boldest face of a family
 * also serves for what is bolder: the page would smear its letters to make them so.
 */
function addFace(font: FontFile, boldest: boolean): FontFace {
  const { family, weight, file, range } = font;
  const weights = boldest ? `${weight} 900` : String(weight);
  const face = new FontFace(family, `url("${file}")`, { weight: weights, unicodeRange: range });
  document.fonts.add(face);
  const tryAgain = () => {
    document.fonts.delete(face);
    addFace(font, boldest).load();
  };
  face.loaded.catch(() => setTimeout(tryAgain, millisecondsUntilRetry));
  return face;
}

/** How this device takes fonts; without a page there are none to draw. */
export const fontFiles: {
  add: AddFontFiles;
  /** What a canvas must be told to write a character in a font. A page looks by itself which family has it. */
  fontFor: (css: string, character: string) => string;
} = {
  fontFor: (css) => css,
  add: (files, arrived, done) => {
    if (typeof FontFace === 'undefined') done();
    else addToPage(files, arrived, done);
  },
};
