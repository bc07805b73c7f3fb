import { canBreak } from '../engine/text/breakLines';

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

const markPattern = /<(\/?)(br|b|color|size|img)(?:=([^<>]*?))?\s*\/?>/gi;
const escaped: Record<string, string> = { lt: '<', gt: '>', amp: '&', quot: '"' };

/** What stands for a letter that would begin a mark. */
const unescape = (text: string) => text.replace(/&(lt|gt|amp|quot);/g, (_, name) => escaped[name]);

/** What somebody else has written, so that it stands among marks as it is. */
export function escapeMarks(text: string): string {
  return text.replace(/[&<>]/g, (letter) => ({ '&': '&amp;', '<': '&lt;', '>': '&gt;' })[letter]!);
}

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
  for (const found of source.matchAll(markPattern)) {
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

/** Stands for a picture where lines are broken: like a letter of a script without blanks. */
const pictureLetter = '图';

/** What no line end may part: a word, which may change its look on the way, or a picture. */
type Chunk = RichRun[];

function chunksOf(line: RichRun[]): Chunk[] {
  const chunks: Chunk[] = [];
  let before = '';
  for (const run of line) {
    for (const character of run.image ? [pictureLetter] : run.text) {
      const text = run.image ? '' : character;
      const chunk = chunks.at(-1);
      const last = chunk?.at(-1);
      if (!chunk || canBreak(before, character)) chunks.push([{ ...run, text }]);
      else if (last && sameLook(last, run)) last.text += text;
      else chunk.push({ ...run, text });
      before = character;
    }
  }
  return chunks;
}

/** Breaks lines that are wider than allowed. What shares a look and a line is one run. */
export function breakRuns(lines: RichRun[][], most: number, widthOf: (run: RichRun) => number): PlacedRun[][] {
  const result: PlacedRun[][] = [];
  for (const line of lines) {
    let placed: PlacedRun[] = [];
    let x = 0;
    result.push(placed);
    for (const chunk of chunksOf(line)) {
      // Blanks at the end of a line may hang over.
      const needed = chunk.reduce((sum, run) => sum + widthOf({ ...run, text: run.text.trimEnd() }), 0);
      if (x > 0 && x + needed > most) {
        result.push((placed = []));
        x = 0;
      }
      for (const run of chunk) {
        const width = widthOf(run);
        const last = placed.at(-1);
        if (last && sameLook(last, run)) {
          last.text += run.text;
          last.width += width;
        } else placed.push({ ...run, x, width });
        x += width;
      }
    }
  }
  return result;
}

const sameLook = (a: RichRun, b: RichRun) =>
  !a.image && !b.image && a.bold === b.bold && a.colour === b.colour && a.size === b.size;
