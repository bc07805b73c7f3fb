import type { FaceWidths } from '../../../world/format/font';

/** How wide the characters of one face are, in fractions of the font size. */
class Face {
  private readonly _widths = new Map<string, number>();
  private readonly _usual: number;
  private readonly _lines = new Map<string, number>();

  constructor(
    readonly weight: number,
    widths: FaceWidths,
  ) {
    this._usual = widths.usual / 1000;
    for (const [width, characters] of widths.listed) {
      for (const character of characters) this._widths.set(character, width / 1000);
    }
    for (const [line, characters] of widths.thicken ?? []) {
      for (const character of characters) this._lines.set(character, line);
    }
  }

  /** Thickness of the line around a letter, in the letter's colour, as a fraction of the size. */
  readonly lineOf = (character: string): number => this._lines.get(character) ?? 0;

  widthOf(character: string): number {
    return this._widths.get(character) ?? this._usual;
  }
}

/** What most sans-serif letters come near to; serves fonts without a table. */
const estimate: FaceWidths = {
  usual: 1000,
  listed: [
    [250, "iIjl|!'.,:;` "],
    [350, 'frt()[]{}"/\\-*'],
    [500, 'csxyzkvJ_^?'],
    [570, 'abdeghnopquL0123456789$#+=<>~'],
    [670, 'ABCDEFGHKNOPQRSTUVXYZ&w'],
    [870, 'mMW%@'],
  ],
};

const faces = new Map<string, Face[]>();
const unknown = [new Face(400, estimate), new Face(700, estimate)];

/** Tells how wide the characters of a face are. Its name is family and weight: "Noto Sans SC 700". */
export function setFontWidths(name: string, widths: FaceWidths): void {
  const [, family, weight] = /^(.*) (\d+)$/.exec(name) ?? [null, name, '400'];
  const face = new Face(Number(weight), widths);
  const others = (faces.get(family) ?? []).filter((other) => other.weight !== face.weight);
  faces.set(
    family,
    [...others, face].sort((a, b) => a.weight - b.weight),
  );
}

/** The lightest face of a family, or the boldest. */
export function faceOf(family: string, bold: boolean): Face {
  return (faces.get(family) ?? unknown).at(bold ? -1 : 0) as Face;
}

/** The font as a canvas or a page wants it; characters that the family lacks, like figures in titles, come from the next one. */
export function cssFont(family: string, bold: boolean, pixels: number): string {
  return `${faceOf(family, bold).weight} ${pixels}px "${family}", "Baloo 2", "ZCOOL KuaiLe", "Noto Sans SC", sans-serif`;
}

export type { Face };
