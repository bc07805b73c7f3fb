/** Pixels to a stage unit of every picture that is a file of its own. */
export const fileDensity = 1.5;

/** A picture of the world: a small function that draws SVG. Its name is unique and is what screens and tables call it. */
export interface Picture {
  name: string;
  /** Logical size in stage units. */
  width: number;
  height: number;
  /** The inside of an <svg> element whose view box is 0 0 width height. */
  draw: () => string;
  /** Borders that keep their size when the picture is stretched: left, top, right, bottom. */
  nine?: [number, number, number, number];
  /** Atlas pixels per stage unit. Default 1.5; large backgrounds may take 1. */
  density?: number;
  /** A course of colours that would show steps on a sheet of few colours. Default: whatever is drawn much larger than it is. */
  soft?: boolean;
  /** Something in it goes on beyond its box, as a shore does; the world's build takes that for a fault otherwise. */
  goesOn?: boolean;
  /** Opaque, large pictures go to an atlas of their own that may be saved as JPEG. */
  large?: boolean;
  /**
   * The file that the game asks for it by, such as "fossil/20011p.png". Without one a picture lies in the atlas of every package
   * that shows or names it, and as "img/<name>.png" when a table names that file.
   */
  file?: string;
}
