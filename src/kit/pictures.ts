import type { Handler } from '../foundation/Handler';
import { GObject } from './GObject';

type FillMethod = 'right' | 'left' | 'up' | 'down' | 'ring';

export declare class UiImage extends GObject {
  colour: string;
  /** 0 to 1 of the picture, along `fillMethod`. */
  fillAmount: number;
  fillMethod: FillMethod | null;
}

/** Shows whatever its address names: a package asset (also a component or a clip), a file, a web address. */
export declare class UiLoader extends GObject {
  static readonly LOADED: 'loaded';
  /** Reads back as written; none clears the picture; the newest address wins. */
  url: string;
  colour: string;
  fit: 'none' | 'size' | 'fit' | 'shrink' | 'stretch';
  align: 'left' | 'center' | 'right';
  valign: 'top' | 'middle' | 'bottom';
  fillAmount: number;
  fillMethod: FillMethod | null;
  /** The component or clip shown, when the address names one. */
  readonly content: GObject | null;
}

export declare class UiGraph extends GObject {
  colour: string;
  drawRect(lineSize: number, lineColour: string, fillColour: string, corner?: number): void;
  drawEllipse(lineSize: number, lineColour: string, fillColour: string): void;
  clear(): void;
}

/** Pictures shown one after the other. */
export declare class UiClip extends GObject {
  playing: boolean;
  frame: number;
  readonly frameCount: number;
  timeScale: number;
  colour: string;
  rewind(): void;
  /** Plays frames start to end, `times` over (0 endless), then rests at `endAt` (-1: the last one) and calls the handler. */
  setPlaySettings(start?: number, end?: number, times?: number, endAt?: number, done?: Handler | null): void;
}

/** A name for several siblings; nothing on the screens needs more of it. */
export declare class UiGroup extends GObject {}
