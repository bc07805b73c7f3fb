/** Never at the beginning of a line. */
const closing = /[、。，．：；！？）》〉」』】〕％…～·’”!),.:;?\]}%]/;
/** Never at the end of a line. */
const opening = /[（《〈「『【〔‘“([{]/;
/** Characters of scripts that are written without blanks. */
const wideLetter = /[\u2e80-\uffef\u{20000}-\u{3ffff}]/u;
const blank = /\s/;

/** Whether a line may end between two neighbours. */
export function canBreak(before: string, after: string): boolean {
  if (blank.test(after)) return false;
  if (blank.test(before)) return true;
  if (closing.test(after) || opening.test(before)) return false;
  return wideLetter.test(before) || wideLetter.test(after);
}

/**
 * Breaks a text into lines no wider than `most`. A word that is wider than a line is cut. Blanks at a break are neither
 * shown nor measured.
 */
export function breakLines(text: string, most: number, widthOf: (character: string) => number): string[] {
  return text.split(/\r\n|\r|\n/).flatMap((paragraph) => breakParagraph([...paragraph], most, widthOf));
}

function breakParagraph(characters: string[], most: number, widthOf: (character: string) => number): string[] {
  const lines: string[] = [];
  let start = 0;
  let width = 0;
  /** Where this line may end, and how wide it is up to there. */
  let end = 0;
  let endWidth = 0;
  for (let i = 0; i < characters.length; i += 1) {
    const own = widthOf(characters[i]);
    if (i > start && canBreak(characters[i - 1], characters[i])) {
      end = i;
      endWidth = width;
    }
    if (i > start && width + own > most && !blank.test(characters[i])) {
      if (end === start) {
        end = i;
        endWidth = width;
      }
      lines.push(characters.slice(start, end).join('').trimEnd());
      start = end;
      width -= endWidth;
    }
    width += own;
  }
  return [...lines, characters.slice(start).join('')];
}
