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
  /** A canvas that nobody sees; gives a 2D context. */
  makeCanvas(width: number, height: number): GroundCanvas;
  /** Calls back once, before the next picture is shown. */
  requestFrame(callback: () => void): void;
  /** Reads a file of the game's package, such as "local/gameset.json". Answers null when there is none. For a picture the answer may
   * be whatever `readPicture` knows it by, for a sound anything. */
  readFile(path: string, done: (bytes: ArrayBuffer | null) => void): void;
  /** Reads a PNG or JPEG file; null for what is no picture. */
  readPicture(file: ArrayBuffer, done: (picture: GroundPicture | null) => void): void;
  /** Lets 2D canvases write in the font of a file; answers the name by which they know it, or null. */
  addFont(file: string, done: (family: string | null) => void): void;
  onTouch(listener: (phase: TouchPhase, touches: readonly GroundTouch[]) => void): void;
  /** Called when the player leaves the game. The host may then forget fingers that are still on the screen. */
  onHide?(listener: () => void): void;
  /** Called when `window` has changed. */
  onResize?(listener: () => void): void;
  /**
   * Lets the player type: `typed` gets the whole text after each change, `done` the end. Answers what closes the keyboard. Called
   * again before that, it only makes sure that there still is one. Without it only code writes into fields.
   */
  edit?(field: GroundField, typed: (text: string) => void, done: () => void): () => void;
}
