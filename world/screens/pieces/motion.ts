import type { KeyDef, TrackDef, TrackProp, TransitionDef } from '../../format/screen';

/** A value at some moment: [seconds, value, curve to the next]. */
export type Beat = readonly [at: number, value: KeyDef['value'], ease?: KeyDef['ease']];

/** One value of a child, or of the component itself, over time. */
export const track = (child: string | undefined, prop: TrackProp, ...beats: Beat[]): TrackDef => ({
  child,
  prop,
  keys: beats.map(([at, value, ease = 'quadInOut']) => ({ at, value, ease })),
});

/** The same beats for width and height. */
export const grow = (child: string | undefined, ...beats: Beat[]): TrackDef[] =>
  (['scaleX', 'scaleY'] as const).map((prop) => track(child, prop, ...beats));

/** Moves from where it stands at the start. */
export const shift = (child: string | undefined, prop: TrackProp, ...beats: Beat[]): TrackDef => ({
  ...track(child, prop, ...beats),
  relative: true,
});

/** Gently from one value to the next, evenly spread over so many seconds. */
export const sway = (
  child: string | undefined,
  prop: TrackProp,
  values: readonly number[],
  seconds: number,
  start = 0,
): TrackDef =>
  track(
    child,
    prop,
    ...values.map((value, i): Beat => [start + (i * seconds) / (values.length - 1), value, 'sineInOut']),
  );

/** The rays behind something precious turn. */
export const turningLight: TransitionDef = {
  name: 'turn',
  auto: { times: -1 },
  tracks: [track('light', 'rotation', [0, 0, 'linear'], [24, 360])],
};
