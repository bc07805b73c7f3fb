/** How a stretch of a rich text looks where it differs from the rest. */
export interface RichStyle {
  bold?: boolean;
  colour?: string;
  size?: number;
}

/** A stretch of letters in one look, or a picture. */
export interface RichRun extends RichStyle {
  text: string;
  /** Address of a picture that stands there like a letter. */
  image?: string;
}

const MARK = /<(\/?)(br|b|color|size|img)(?:=([^<>]*?))?\s*\/?>/gi;
const LETTERS: Record<string, string> = { lt: '<', gt: '>', amp: '&', quot: '"' };

/** What stands for a letter that would begin a mark. */
const unescape = (text: string) => text.replace(/&(lt|gt|amp|quot);/g, (_, name) => LETTERS[name]);

/**
 * Splits a text with marks into its lines, and these into runs of one look. What is no mark is text; nothing ever reaches
 * the page as markup.
 */
export function readMarks(source: string): RichRun[][] {
  const lines: RichRun[][] = [[]];
  const open: { mark: string; style: RichStyle }[] = [];
  const add = (text: string) => {
    const style = Object.assign({}, ...open.map((one) => one.style));
    text.split('\n').forEach((part, i) => {
      if (i) lines.push([]);
      if (part) lines.at(-1)!.push({ ...style, text: unescape(part) });
    });
  };
  let done = 0;
  for (const found of source.matchAll(MARK)) {
    const [whole, closing, name, value = ''] = found;
    const mark = name.toLowerCase();
    add(source.slice(done, found.index));
    done = found.index + whole.length;
    if (mark === 'br') lines.push([]);
    else if (mark === 'img') lines.at(-1)!.push({ text: '', image: value });
    else if (closing) {
      const last = open.findLastIndex((one) => one.mark === mark);
      if (last >= 0) open.splice(last, 1);
    } else open.push({ mark, style: styleOf(mark, value) });
  }
  add(source.slice(done));
  return lines;
}

function styleOf(mark: string, value: string): RichStyle {
  if (mark === 'b') return { bold: true };
  if (mark === 'color') return { colour: value };
  const size = Number(value);
  return size > 0 ? { size } : {};
}

/** A run with its place in its line. */
export interface PlacedRun extends RichRun {
  x: number;
  width: number;
}

/**
 * Breaks lines that are wider than allowed: between words, and between any two characters of scripts without blanks. What
 * shares a look and a line stays one run.
 */
export function breakLines(lines: RichRun[][], most: number, widthOf: (run: RichRun) => number): PlacedRun[][] {
  const result: PlacedRun[][] = [];
  for (const line of lines) {
    let placed: PlacedRun[] = [];
    let x = 0;
    result.push(placed);
    for (const run of line) {
      for (const text of run.image ? [''] : run.text.match(PIECE)!) {
        const piece = { ...run, text };
        const width = widthOf(piece);
        if (x > 0 && x + width > most && text.trim() + (run.image ?? '')) {
          result.push((placed = []));
          x = 0;
        }
        const last = placed.at(-1);
        if (last && sameLook(last, run)) {
          last.text += text;
          last.width += width;
        } else placed.push({ ...piece, x, width });
        x += width;
      }
    }
  }
  return result;
}

/** A word with the blanks behind it, or a single wide character. */
const PIECE = /[\u2e80-\uffff]|[^\s\u2e80-\uffff]+\s*|\s+/g;

const sameLook = (a: RichRun, b: RichRun) =>
  !a.image && !b.image && a.bold === b.bold && a.colour === b.colour && a.size === b.size;
