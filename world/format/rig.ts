import type { Picture } from './picture';
import type { EaseName } from './screen';

/**
 * A figure that moves: bones, slots that show pictures on them, and named actions. Feet stand at 0, 0, faces right,
 * y down, degrees clockwise, seconds. The file that the game loads is this shape without the drawings.
 */
export interface RigDef {
  name: string;
  bones: BoneDef[];
  /** Back to front. */
  slots: SlotDef[];
  actions: ActionDef[];
}

export interface BoneDef {
  name: string;
  parent?: string;
  /** Place of the joint in the parent's space. */
  x: number;
  y: number;
  rotation?: number;
  scaleX?: number;
  scaleY?: number;
}

export interface SlotDef {
  name: string;
  bone: string;
  /** The skin shown at first; null shows nothing. */
  skin: string | null;
  skins: Record<string, SkinDef>;
}

export interface SkinDef {
  /** Name of a frame of the rig's atlas. */
  frame: string;
  /** Where the picture's top left corner lies, seen from the joint. */
  x: number;
  y: number;
  scale?: number;
}

export interface ActionDef {
  name: string;
  seconds: number;
  tracks: RigTrack[];
}

export interface RigTrack {
  bone?: string;
  slot?: string;
  /** Bone values are added to the rest pose (scales multiply); "skin" belongs to slots, "alpha" to the whole figure. */
  prop: 'x' | 'y' | 'rotation' | 'scaleX' | 'scaleY' | 'alpha' | 'skin';
  /** Before the first key and after the last its value holds. */
  keys: RigKey[];
}

/** A value at a moment. The ease leads from it to the next one; none starts and ends softly. */
export type RigKey = readonly [at: number, value: number | string | null, ease?: EaseName | 'hold'];

/** What a generator hands to the build: the figure and the drawings of its frames. */
export interface RigSource extends RigDef {
  /** Rigs with the same atlas name share one texture. */
  atlas: string;
  pictures: Picture[];
}

/** The file beside the atlas picture. */
export interface RigFile extends RigDef {
  /** The atlas picture, beside this file. */
  atlas: string;
  density: number;
  /** Rectangles in atlas pixels. */
  frames: Record<string, [number, number, number, number]>;
}
