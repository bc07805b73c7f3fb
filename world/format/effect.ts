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
  size: Range;
  /** Degrees, and degrees a second. */
  angle?: Range;
  spin?: Range;
  colours: string[];
  /** Units a second squared, downward. */
  gravity?: number;
  drag?: number;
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

export interface TrailDef {
  picture?: string;
  seconds: number;
  width: number;
  colours: string[];
}
