import { Sprite } from '../tree/Sprite';

export type MetricTable = { [size: string]: number } & { func?: (size: number) => number };

/** Plain text. Lines break by the width tables of the fonts, so they break alike everywhere; heights come from the metric tables. */
export declare class Text extends Sprite {
  static setMetrics(
    normalFull?: MetricTable,
    normalMiddle?: MetricTable,
    boldFull?: MetricTable,
    boldMiddle?: MetricTable,
  ): void;
  static setOffset(normal?: MetricTable, bold?: MetricTable): void;
  static defaultFont: string;
  static defaultFontSize: number;

  text: string;
  font: string;
  fontSize: number;
  bold: boolean;
  colour: string;
  /** A thicker text of this colour below; empty for none. */
  outline: string;
  /** Thickness of the outline as a fraction of the font size. */
  outlineWidth: number;
  align: 'left' | 'center' | 'right';
  valign: 'top' | 'middle' | 'bottom';
  leading: number;
  letterSpacing: number;
  wordWrap: boolean;
  overflow: 'visible' | 'hidden' | 'scroll';
  scrollY: number;
  /** Top, right, bottom, left. */
  padding: readonly [number, number, number, number];
  /** Shows a dot for every character. */
  asPassword: boolean;
  readonly textWidth: number;
  readonly textHeight: number;
  readonly lines: readonly string[];

  measureFullHeight(fontSize: number, bold: boolean): number;
  measureMiddleHeight(fontSize: number, bold: boolean): number;
  measureOffset(fontSize: number, bold: boolean): number;
}
