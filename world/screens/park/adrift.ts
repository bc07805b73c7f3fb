import { props } from '../../art/scenery/props';
import type { ChildDef, ComponentDef, TrackDef } from '../../format/screen';
import { component, track } from '../pieces/index';
import { prop } from './land';

/** What hangs in the sky: how far each wanders to the sides and upwards, and how many seconds it takes there and back. */
const ways = {
  balloon: { picture: 'balloon', aside: 5, up: 10, seconds: 7 },
  /** Rises while somebody looks around at the gate. */
  balloon_rising: { picture: 'balloon', aside: 16, up: 60, seconds: 44 },
  balloon_blue: { picture: 'balloon_blue', aside: -6, up: 8, seconds: 9 },
  flyers: { picture: 'flyers', aside: 34, up: 6, seconds: 18 },
} as const;
type Floating = keyof typeof ways;

const nameOf = (kind: Floating) => `adrift_${kind}`;

const there = (axis: 'x' | 'y', most: number, seconds: number): TrackDef =>
  track('it', axis, [0, 0, 'sineInOut'], [seconds / 2, most, 'sineInOut'], [seconds, 0]);

/** Something in the sky that never hangs quite still; its middle lies at x, y. */
export function adrift(kind: Floating, x: number, y: number, scale = 1): ChildDef {
  const { width, height } = props[ways[kind].picture];
  return component(nameOf(kind), { x: x - (width * scale) / 2, y: y - (height * scale) / 2, scale, touchable: false });
}

export const adriftComponents = (Object.keys(ways) as Floating[]).map((kind): ComponentDef => {
  const { picture, aside, up, seconds } = ways[kind];
  const { width, height } = props[picture];
  return {
    name: nameOf(kind),
    width,
    height,
    opaque: false,
    children: [prop(picture, width / 2, height / 2, { name: 'it' })],
    transitions: [
      {
        name: 'drift',
        auto: { times: -1 },
        tracks: [there('x', aside, seconds), there('y', -up, seconds)],
      },
    ],
  };
});
