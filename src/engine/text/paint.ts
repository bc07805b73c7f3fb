import { type Container, Mesh, MeshGeometry } from '../pixi';
import type { Node } from '../tree/Node';
import { cssFont, faceOf } from './fonts';
import { type Glyph, GlyphAtlas, type GlyphLook, type GlyphPage, LARGEST } from './GlyphAtlas';
import type { Text } from './Text';

export interface PlacedLine {
  text: string;
  x: number;
  y: number;
}

/** Figures stand this much below the middle of their line, in font sizes: the offset tables of the hosts lift them. */
const SAG = 0.05;
/** A text keeps room for so many letters more or less, because pixi sorts the whole stage anew when a mesh grows. */
const ROOM = 8;

const atlas = new GlyphAtlas();
const waiting = new Set<Text>();
let paintedScale = 0;

/** Notes that the text has to be painted before the next picture. */
export function paintLater(text: Text): void {
  waiting.add(text);
}

/** Paints the texts that have changed; `scale` is the number of pixels to one stage unit. */
export function paintTexts(root: Node, scale: number): void {
  if (scale !== paintedScale) repaintTexts(root);
  paintedScale = scale;
  for (const text of waiting) text._paint(scale);
  waiting.clear();
  atlas.upload();
}

/** Has all texts below a node drawn anew: a font has arrived, or the screen has another size. */
export function repaintTexts(root: Node): void {
  atlas.forget();
  renew(root);
}

function renew(node: Node): void {
  if ('_paint' in node) (node as Text)._changed();
  for (const child of node.children) renew(child);
}

/** Quads that use one page, in the order in which they are drawn. */
interface Run {
  page: GlyphPage;
  quads: number[];
  uvs: number[];
}

/** The letters of one text: first all outlines, then all faces. */
export class LetterPicture {
  private readonly _meshes: Mesh[] = [];
  private _pages = new Set<GlyphPage>();

  constructor(private readonly _view: Container) {}

  paint(text: Text, lines: PlacedLine[], scale: number): void {
    const old = this._pages;
    this._pages = new Set();
    const runs = this._gather(text, lines, scale);
    for (const page of old) page.users -= 1;
    while (this._meshes.length > runs.length) this._meshes.pop()?.destroy();
    runs.forEach((run, i) => {
      this._meshes[i] ??= this._view.addChildAt(makeMesh(), i);
      fill(this._meshes[i], run);
    });
  }

  /** Lets go of the pages; the meshes end with the view they lie in. */
  release(): void {
    for (const page of this._pages) page.users -= 1;
    this._pages.clear();
  }

  private _gather(text: Text, lines: PlacedLine[], scale: number): Run[] {
    const { fontSize, font, bold, letterSpacing } = text;
    const face = faceOf(font, bold);
    const pixels = Math.max(1, Math.min(LARGEST, Math.round(fontSize * scale)));
    const toUnits = fontSize / pixels;
    const css = cssFont(font, bold, pixels);
    const looks: GlyphLook[] = [{ font: css, colour: text._shownColour, line: face.thicken * pixels }];
    if (text.outline) looks.unshift({ font: css, colour: text.outline, line: text.outlineWidth * pixels });
    const baseline = text.measureFullHeight(fontSize, bold) / 2 + atlas.centreOf(css) * toUnits + SAG * fontSize;
    const runs: Run[] = [];
    for (const look of looks) {
      const letters = atlas.lettersOf(look);
      for (const line of lines) {
        let { x } = line;
        // On whole pixels the strokes of a text that stands still are sharp.
        const y = Math.round((line.y + baseline) * scale) / scale;
        for (const character of line.text) {
          const glyph = atlas.find(character, look, letters);
          if (glyph) this._add(runs, glyph, x, y, toUnits);
          x += face.widthOf(character) * fontSize + letterSpacing;
        }
      }
    }
    return runs;
  }

  private _add(runs: Run[], glyph: Glyph, x: number, y: number, toUnits: number): void {
    const { page } = glyph;
    // Counted at once, or the next letter might empty the page.
    if (!this._pages.has(page)) {
      this._pages.add(page);
      page.users += 1;
    }
    let run = runs.at(-1);
    if (run?.page !== page) runs.push((run = { page, quads: [], uvs: [] }));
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

function makeMesh(): Mesh {
  const geometry = new MeshGeometry({
    positions: new Float32Array(),
    uvs: new Float32Array(),
    indices: new Uint32Array(),
  });
  // Drawn in one go with the pictures around it, whatever its length.
  geometry.batchMode = 'batch';
  return new Mesh({ geometry });
}

function fill(mesh: Mesh, run: Run): void {
  const geometry = mesh.geometry as MeshGeometry;
  const length = Math.ceil(run.quads.length / 8 / ROOM) * ROOM;
  geometry.positions = padded(run.quads, length * 8);
  geometry.uvs = padded(run.uvs, length * 8);
  if (geometry.indices.length !== length * 6) geometry.indices = quadIndices(length);
  mesh.texture = run.page.texture;
}

/** The list in a longer array; the rest repeats its first corner and so draws nothing. */
function padded(list: number[], length: number): Float32Array {
  const array = new Float32Array(length);
  for (let i = 0; i < length; i += 1) array[i] = i < list.length ? list[i] : list[i % 2];
  return array;
}

function quadIndices(quads: number): Uint32Array {
  const indices = new Uint32Array(quads * 6);
  for (let i = 0; i < quads; i += 1) {
    const at = i * 4;
    indices.set([at, at + 1, at + 2, at, at + 2, at + 3], i * 6);
  }
  return indices;
}
