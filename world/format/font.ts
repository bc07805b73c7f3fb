/** "fonts/widths.json": the game's font files, and how wide their characters are, so that lines break alike everywhere. */
export interface FontTable {
  /** To be loaded before the first text is drawn. */
  files: FontFile[];
  /** By family and weight: "Noto Sans SC 700". */
  widths: Record<string, FaceWidths>;
}

export interface FontFile {
  family: string;
  weight: number;
  /** Address such as "fonts/noto-sans-sc-700.woff2". */
  file: string;
  /** The characters that this file serves, as CSS writes a unicode-range; without one all. */
  range?: string;
}

/** Advance widths in thousandths of the font size; kerning is cut out of the files, so a line is the sum of its characters. */
export interface FaceWidths {
  /** Of every character that isn't listed. */
  usual: number;
  /** All characters of one width in one text. */
  listed: [width: number, characters: string][];
  /**
   * A thin face is drawn with a line of its own colour around each letter, this fraction of the font size thick. Letters that
   * aren't listed have none.
   */
  thicken?: [line: number, characters: string][];
}
