import type { KeyDef, TrackProp, TransitionDef } from '../../world/format/screen';
import { type EaseFunction, ease } from '../engine/time/ease';

/** One value of one object over time, its keys in order. */
export interface Track {
  /** Name of the child; absent for the component itself. */
  child: string | undefined;
  prop: TrackProp;
  relative: boolean;
  keys: Key[];
}

export interface Key {
  at: number;
  value: number | boolean;
  /** Leads to the next key; null holds the value until then. */
  ease: EaseFunction | null;
  label: string | undefined;
}

/** Something that happens once when play passes its moment. */
export type Cue = { at: number } & (
  | { label: string }
  | { sound: string }
  | { child: string; transition: string; times: number }
);

/** A transition's definition made ready to play; all copies of its component share it. */
export interface Score {
  name: string;
  duration: number;
  tracks: Track[];
  /** In order of time; labels first where moments coincide. */
  cues: Cue[];
  auto: { times: number; delay: number } | null;
}

const byTime = (a: { at: number }, b: { at: number }) => a.at - b.at;

function makeKey({ at, value, ease: curve = 'linear', label }: KeyDef): Key {
  return { at, value, label, ease: curve === 'hold' ? null : ease[curve] };
}

export function makeScore(def: TransitionDef): Score {
  const tracks = def.tracks.map((track) => ({
    child: track.child,
    prop: track.prop,
    relative: track.relative ?? false,
    keys: track.keys.map(makeKey).sort(byTime),
  }));
  const cues: Cue[] = [
    ...(def.labels ?? []).map(({ name, at }) => ({ at, label: name })),
    ...(def.sounds ?? []),
    ...(def.plays ?? []).map((play) => ({ ...play, times: play.times ?? 1 })),
  ].sort(byTime);
  const moments = [...cues, ...tracks.flatMap((track) => track.keys)].map(({ at }) => at);
  return {
    name: def.name,
    duration: Math.max(0, ...moments),
    tracks: tracks.filter((track) => track.keys.length),
    cues,
    auto: def.auto ? { times: def.auto.times, delay: def.auto.delay ?? 0 } : null,
  };
}
