import type { Container } from '../pixi';
import { quadIndices } from '../quadIndices';
import { backstage } from '../tree/backstage';
import { Drawing } from '../tree/Drawing';
import type { Node } from '../tree/Node';
import { cssFont, faceOf } from './fonts';
import { type Glyph, GlyphAtlas, type GlyphLook, type GlyphPage, largestLetter } from './GlyphAtlas';
import type { Text } from './Text';

export interface PlacedLine {
  text: string;
  x: number;
  y: number;
}

/** Figures stand this much below the middle of their line, in font sizes: the offset tables of the hosts lift them. */
const sag = 0.05;
/** A text keeps room for so many letters more or less, because pixi plans the whole stage anew when a drawing grows. */
const spareLetters = 8;
/** Milliseconds of a frame for letters of a view that is about to come. */
const budget = 8;

const atlas = new GlyphAtlas();
const waiting = new Set<Text>();
/** Those of them that can be read as they are: a font has come for them. */
const outdated = new Set<Text>();
let paintedScale = 0;

/** Notes that the text has to be painted before the next picture. */
export function paintLater(text: Text): void {
  waiting.add(text);
  outdated.delete(text);
}

/** Paints the texts that have changed and can be seen; `scale` is the number of pixels to one stage unit. */
export function paintTexts(root: Node, scale: number): void {
  if (scale !== paintedScale) repaintTexts(root);
  paintedScale = scale;
  for (const text of waiting) if (!outdated.has(text) && !isHidden(text.view)) paint(text);
  atlas.upload();
}

/** Paints what nobody sees yet, such as the later pages of a screen, and what only looks out of date, until that time. */
export function paintRest(end: number): void {
  if (!waiting.size) return;
  // On a slow phone no frame may have time left: a letter in each, or what looks out of date would stay so.
  const least = outdated.size ? performance.now() + 1 : 0;
  paintSome(Math.max(end, least), () => true);
}

/**
 * Paints what a view will show when it is drawn again, for as long as a frame can spare, and answers whether all is there. A phone
 * takes a millisecond for each letter that it has never shown.
 */
export function paintAhead(view: Container): boolean {
  return paintSome(performance.now() + budget, (text) => isShownIn(view, text.view));
}

/** Answers whether the time was enough for all that are meant. The player is nearer to what came last. */
function paintSome(end: number, isMeant: (text: Text) => boolean): boolean {
  for (const text of [...waiting].reverse()) if (isMeant(text) && !paintWithin(text, end)) return false;
  return true;
}

/** Draws its letters one after the other, and then the text; false when the time is over before. */
function paintWithin(text: Text, end: number): boolean {
  if (performance.now() >= end) return false;
  for (const [, look] of looksOf(text, paintedScale)) {
    const alphabet = atlas.alphabetOf(look);
    for (const character of text._shownText) {
      if (alphabet.letters.has(character)) continue;
      if (performance.now() >= end) return false;
      atlas.find(character, alphabet);
      atlas.upload();
    }
  }
  paint(text);
  return true;
}

function paint(text: Text): void {
  waiting.delete(text);
  outdated.delete(text);
  text._paint(paintedScale);
}

const isHidden = (view: Container | null): boolean =>
  view !== null && (!view.visible || !view.renderable || isHidden(view.parent));

const isShownIn = (root: Container, view: Container | null): boolean =>
  view === root || Boolean(view?.visible && isShownIn(root, view.parent));

/** A font has come: it takes the place of others that stood in for it. */
export function renewLetters(root: Node): void {
  const urgent = new Set([...waiting].filter((text) => !outdated.has(text)));
  repaintTexts(root);
  for (const text of waiting) if (!urgent.has(text)) outdated.add(text);
}

function repaintTexts(root: Node): void {
  atlas.forget();
  renew(root);
  renew(backstage);
}

function renew(node: Node): void {
  if ('_paint' in node) (node as Text)._changed();
  for (const child of node.children) renew(child);
}

const pixelsOf = ({ fontSize }: Text, scale: number) =>
  Math.max(1, Math.min(largestLetter, Math.round(fontSize * scale)));

/** How the letters of a text are drawn, the lowest first. */
function looksOf(text: Text, scale: number): [colour: string, GlyphLook][] {
  const { font, bold, outline, outlineWidth } = text;
  const pixels = pixelsOf(text, scale);
  const face = faceOf(font, bold);
  const css = cssFont(font, bold, pixels);
  const looks: [colour: string, GlyphLook][] = [
    [text._shownColour, { font: css, line: 0, swell: (letter) => face.lineOf(letter) * pixels }],
  ];
  if (outline) looks.unshift([outline, { font: css, line: outlineWidth * pixels }]);
  return looks;
}

/** Quads of one colour that use one page, in the order in which they are drawn. */
interface Run {
  page: GlyphPage;
  colour: string;
  quads: number[];
  uvs: number[];
}

/** The letters of one text: first all outlines, then all faces. */
export class LetterPicture {
  private readonly _drawings: Drawing[] = [];
  private _pages = new Set<GlyphPage>();

  constructor(private readonly _view: Container) {}

  paint(text: Text, lines: PlacedLine[], scale: number): void {
    const old = this._pages;
    this._pages = new Set();
    const runs = this._gather(text, lines, scale);
    for (const page of old) page.users -= 1;
    for (const drawing of this._drawings.splice(runs.length)) drawing.destroy();
    runs.forEach((run, i) => {
      this._drawings[i] ??= this._view.addChildAt(new Drawing(), i);
      show(run, this._drawings[i]);
    });
  }

  /** Its pages may be emptied for other texts. */
  release(): void {
    for (const page of this._pages) page.users -= 1;
    this._pages.clear();
  }

  private _gather(text: Text, lines: PlacedLine[], scale: number): Run[] {
    const { fontSize, font, bold, letterSpacing } = text;
    const face = faceOf(font, bold);
    const toUnits = fontSize / pixelsOf(text, scale);
    const looks = looksOf(text, scale);
    const middle = atlas.centreOf(looks[0][1].font) * toUnits;
    const baseline = text.measureFullHeight(fontSize, bold) / 2 + middle + sag * fontSize;
    const runs: Run[] = [];
    for (const [colour, look] of looks) {
      const alphabet = atlas.alphabetOf(look);
      for (const line of lines) {
        let { x } = line;
        // On whole pixels the strokes of a text that stands still are sharp.
        const y = Math.round((line.y + baseline) * scale) / scale;
        for (const character of line.text) {
          const glyph = atlas.find(character, alphabet);
          if (glyph) this._add(runs, colour, glyph, x, y, toUnits);
          x += face.widthOf(character) * fontSize + letterSpacing;
        }
      }
    }
    return runs;
  }

  private _add(runs: Run[], colour: string, glyph: Glyph, x: number, y: number, toUnits: number): void {
    const { page } = glyph;
    // Counted at once, or the next letter might empty the page.
    if (!this._pages.has(page)) {
      this._pages.add(page);
      page.users += 1;
    }
    let run = runs.at(-1);
    if (run?.page !== page || run.colour !== colour) runs.push((run = { page, colour, quads: [], uvs: [] }));
    const { width, height } = page.texture;
    const left = x + glyph.left * toUnits;
    const top = y + glyph.top * toUnits;
    addQuad(run.quads, left, top, left + glyph.width * toUnits, top + glyph.height * toUnits);
    const [u, v] = [glyph.x / width, glyph.y / height];
    addQuad(run.uvs, u, v, u + glyph.width / width, v + glyph.height / height);
  }
}

function addQuad(list: number[], left: number, top: number, right: number, bottom: number): void {
  list.push(left, top, right, top, right, bottom, left, bottom);
}

function show({ page, colour, quads, uvs }: Run, drawing: Drawing): void {
  const { triangles } = drawing;
  const room = Math.ceil(quads.length / 8 / spareLetters) * spareLetters;
  if (triangles.indexSize !== room * 6) {
    triangles.indices = quadIndices(room);
    triangles.positions = new Float32Array(room * 8);
    triangles.uvs = new Float32Array(room * 8);
  }
  refill(triangles.positions, quads);
  refill(triangles.uvs, uvs);
  triangles.texture = page.texture;
  triangles.tintWith(colour);
  drawing.changed();
}

/** What is left of the room are quads without a size, which draw nothing. */
function refill(array: Float32Array, list: number[]): void {
  array.set(list);
  array.fill(0, list.length);
}
