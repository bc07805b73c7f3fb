import type { ActionDef, RigKey, RigTrack } from '../format/rig';

type BoneProp = 'x' | 'y' | 'rotation' | 'scaleX' | 'scaleY';

/** A value at a moment, and how it goes on from there. */
export type Step = readonly [at: number, value: number, ease?: RigKey[2]];

const short = (value: number) => Math.round(value * 1000) / 1000;

/** A bone's value through some moments; between them it starts and ends softly. */
export function move(bone: string, prop: BoneProp, steps: readonly Step[]): RigTrack {
  const keys = steps.map(([at, value, ease]): RigKey => {
    const key = [short(at), short(value)] as const;
    return ease && ease !== 'sineInOut' ? [...key, ease] : key;
  });
  return { bone, prop, keys };
}

/** One value for the whole action. */
export const keep = (bone: string, prop: BoneProp, value: number): RigTrack => ({
  bone,
  prop,
  keys: [[0, short(value)]],
});

/** Swings to both sides of `middle`, `times` in the action. `late` shifts it by a part of one swing; it begins at the middle. */
export function swing(
  bone: string,
  prop: BoneProp,
  reach: number,
  seconds: number,
  { late = 0, times = 1, middle = 0 } = {},
): RigTrack {
  const value = (turn: number) => middle + reach * Math.sin((turn - late) * Math.PI * 2);
  // The turning points, a quarter and three quarters into each swing.
  const turns = Array.from({ length: times * 2 + 2 }, (_, i) => late + i / 2 - 0.25).filter(
    (t) => t > 0.01 && t < times - 0.01,
  );
  const steps: Step[] = [
    [0, value(0), turns[0] > 0.24 ? 'sineOut' : 'sineInOut'],
    ...turns.map(
      (turn, i): Step => [(turn / times) * seconds, value(turn), i === turns.length - 1 ? 'sineIn' : 'sineInOut'],
    ),
    [seconds, value(times)],
  ];
  return move(bone, prop, steps);
}

/** Shows skins of a slot from given moments on. */
export const show = (slot: string, ...skins: [at: number, skin: string | null][]): RigTrack => ({
  slot,
  prop: 'skin',
  keys: skins,
});

export const action = (name: string, seconds: number, tracks: RigTrack[]): ActionDef => ({ name, seconds, tracks });
