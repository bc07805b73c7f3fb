/**
 * A particle effect: a tree of systems, trails and plain nodes. Lengths are scene units, in which the effect's own
 * camera sees the stage: one unit is one stage unit unless the effect is scaled; y up.
 */
export interface EffectDef {
  name: string;
  root: EffectNodeDef;
}

export interface EffectNodeDef {
  name: string;
  position?: [number, number, number];
  rotation?: [number, number, number];
  scale?: [number, number, number];
  active?: boolean;
  particles?: ParticleDef;
  trail?: TrailDef;
  children?: EffectNodeDef[];
}

/** A number, or the two ends between which each particle gets its own. */
export type Range = number | [number, number];

export interface ParticleDef {
  /** Name of a picture of the world; without one the system draws nothing and counts for no length. */
  picture?: string;
  duration: number;
  looping: boolean;
  startDelay?: Range;
  /** Particles a second. */
  rate?: number;
  bursts?: { at: number; count: number }[];
  max: number;
  life: Range;
  speed: Range;
  /** Width of the picture; its height follows. */
  size: Range;
  /** Degrees, and degrees a second, clockwise. */
  angle?: Range;
  spin?: Range;
  /** Each particle takes one of them; the picture is multiplied by it. */
  colours: string[];
  /** Units a second squared, downward. */
  gravity?: number;
  drag?: number;
  /**
   * Where particles begin and where they fly: from a point in every direction; from a circle (or its edge) away from the
   * middle; from a box straight up, with a negative speed down; from a point within a cone, whose middle `direction` counts
   * from the right against the clock, so that 90 is up. Default point.
   */
  shape?:
    | { kind: 'point' }
    | { kind: 'circle'; radius: number; edge?: boolean }
    | { kind: 'box'; width: number; height: number }
    | { kind: 'cone'; angle: number; direction: number };
  /** Values from birth to death, spread evenly. */
  sizeOverLife?: number[];
  alphaOverLife?: number[];
  blend?: 'normal' | 'add';
}

/** A ribbon behind a node that moves. */
export interface TrailDef {
  picture?: string;
  /** How long a place stays part of it. */
  seconds: number;
  width: number;
  /** From the node to the end, spread evenly. */
  colours: string[];
}

/** The file that the game loads: the effect with the places of its pictures. */
export interface EffectFile extends EffectDef {
  /** The atlas picture, beside this file; absent when no system shows a picture. */
  atlas?: string;
  density: number;
  /** Rectangles in atlas pixels, by name of picture. */
  frames: Record<string, [number, number, number, number]>;
}
