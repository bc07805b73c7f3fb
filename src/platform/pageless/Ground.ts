// What a host without a page must give the game to stand on: canvas, frames, files, letters and touches. Each host has
// functions for these under names of its own; a short script that comes with the host's package puts them into this shape,
// as `globalThis.ground`, before the game's script begins. Everything else the game asks of the host's own object: see
// `minigame/MiniGameHost.ts`.

/** A canvas, as far as the game uses it. */
export interface GroundCanvas {
  width: number;
  height: number;
  getContext(kind: string, options?: object): unknown;
  /** Tells of a lost WebGL context, where the host can lose one. */
  addEventListener?: unknown;
  removeEventListener?: unknown;
}

/** A picture that WebGL takes as a texture, and a 2D canvas as a picture. */
export interface GroundPicture {
  readonly width: number;
  readonly height: number;
}

/** A finger, in units of the host's window. `id` stays the same from its first touch to its last. */
export interface GroundTouch {
  id: number;
  x: number;
  y: number;
}

export type TouchPhase = 'press' | 'move' | 'release' | 'cancel';

export interface GroundFont {
  family: string;
  weight: number;
  /** Path of a file in the package, or a complete address. */
  file: string;
  /** The characters that the file serves, as CSS writes a unicode-range; without one all. */
  range?: string;
}

export interface GroundField {
  text: string;
  /** 0 for any number of characters. */
  maxLength: number;
  multiline: boolean;
  isPassword: boolean;
}

export interface Ground {
  /** The host's window in units of its own, and the pixels to one of them. */
  readonly window: { width: number; height: number; pixelRatio: number };
  /** Shown over the whole window, however many pixels it has; gives a WebGL 2 context with a stencil buffer. */
  readonly canvas: GroundCanvas;
  /** A canvas that nobody sees. Gives a 2D context, and one of them a WebGL context, which tells what the device can. */
  makeCanvas(width: number, height: number): GroundCanvas;
  /** Calls back once, before the next picture is shown; with a time stamp in milliseconds if there is one. */
  requestFrame(callback: (time?: number) => void): void;
  /** Reads a file of the game's package, such as "local/gameset.json". Answers null when there is none. */
  readFile(path: string, done: (bytes: ArrayBuffer | null) => void): void;
  /** Reads a PNG or JPEG file; null for what is no picture. */
  readPicture(file: ArrayBuffer, done: (picture: GroundPicture | null) => void): void;
  /** Lets 2D canvases write in a font, by its family; answers whether they can. */
  addFont(font: GroundFont, done: (added: boolean) => void): void;
  onTouch(listener: (phase: TouchPhase, touches: readonly GroundTouch[]) => void): void;
  /** Called when `window` has changed. */
  onResize?(listener: () => void): void;
  /**
   * Lets the player type: `typed` gets the whole text after each change, `done` the end. Answers what closes the keyboard.
   * Without it only code writes into fields.
   */
  edit?(field: GroundField, typed: (text: string) => void, done: () => void): () => void;
}
