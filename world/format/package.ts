import type { ClipDef, ComponentDef } from './screen';

/** A package as its description file holds it: JSON text in a zlib stream, written by the world's build and read by the UI kit. */
export interface PackageFile {
  name: string;
  components: ComponentDef[];
  clips: ClipDef[];
  /** Atlas files beside the description: "GameUI_atlas0.png" and so on. */
  atlases: string[];
  pictures: Record<string, PictureFrame>;
}

/** Where a picture lies. Its logical size is in stage units; the atlas holds it `density` times as large. */
export interface PictureFrame {
  atlas: number;
  /** Rectangle in atlas pixels: x, y, width, height. */
  rect: [number, number, number, number];
  width: number;
  height: number;
  /** Where the rectangle lies within the logical size when empty edges were cut off, in stage units. */
  offset?: [number, number];
  /** Borders that keep their size when the picture is stretched: left, top, right, bottom, in stage units. */
  nine?: [number, number, number, number];
  density: number;
}
