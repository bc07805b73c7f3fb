import type { EffectDef, EffectNodeDef, ParticleDef } from '../format/effect';

/** The particle pictures, without their common beginning. */
export type Shape =
  | 'spark'
  | 'star'
  | 'goldstar'
  | 'dot'
  | 'glow'
  | 'ring'
  | 'rays'
  | 'burst'
  | 'puff'
  | 'flame'
  | 'ice'
  | 'flake'
  | 'gust'
  | 'drop'
  | 'bubble'
  | 'heart'
  | 'plus'
  | 'shield'
  | 'scratch'
  | 'stone'
  | 'paper'
  | 'ribbon'
  | 'leaf'
  | 'curl'
  | 'coin'
  | 'frozen';

type System = Partial<Omit<ParticleDef, 'picture' | 'bursts'>> & {
  /** Where its middle lies, seen from the effect's; up is positive. */
  at?: readonly [x: number, y: number];
  /** How many at once, and at which second. */
  burst?: number;
  after?: number;
};

/** A cloud of one shape. What isn't said: one burst at the start, full size all along, fading at the end. */
export function cloud(shape: Shape, { at = [0, 0], burst, after = 0, ...system }: System): EffectNodeDef {
  return {
    name: shape,
    position: [...at, 0],
    particles: {
      picture: `fx_${shape}`,
      duration: after + 0.1,
      looping: false,
      max: burst ?? 60,
      life: 0.6,
      speed: 0,
      size: 40,
      colours: ['#FFFFFF'],
      bursts: burst ? [{ at: after, count: burst }] : undefined,
      alphaOverLife: [1, 1, 1, 0],
      ...system,
    },
  };
}

/** One picture that swells and goes: a flash, a ring, a shield. */
export const pop = (shape: Shape, size: number, { sizeOverLife = [0.3, 0.9, 1.05, 1.1], ...system }: System = {}) =>
  cloud(shape, { burst: 1, life: 0.35, size, sizeOverLife, ...system });

/** Something small leaves the ground, or lands on it. */
export const dust = (burst: number, colours: string[]) =>
  cloud('puff', {
    burst,
    life: [0.3, 0.5],
    speed: [70, 170],
    drag: 3,
    size: [34, 58],
    shape: { kind: 'circle', radius: 34 },
    sizeOverLife: [0.5, 1, 0.3],
    colours,
  });

/** The game plays what lies below the root; the root itself only places it. */
export const effect = (name: string, ...children: EffectNodeDef[]): EffectDef => ({
  name,
  root: { name: 'root', children },
});

export const gold = ['#FFE08A', '#FFC83F', '#FFF6D2'];
export const party = ['#F0664F', '#FFC13B', '#57B9E2', '#8FC84F', '#F58FA0', '#B48AE0'];
