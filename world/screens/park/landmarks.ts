import { onRope, wheelHub } from '../../art/scenery/landmarks';
import { props } from '../../art/scenery/props';
import type { ChildDef, ComponentDef, TrackDef } from '../../format/screen';
import { component, track } from '../pieces/index';
import { prop } from './land';

/** Under this name its page holds it still while the camera moves. */
const name = 'landmark';

const { width: wheelWidth, height } = props.wheel;
const wheelHeight = height / 2 + wheelHub;

const greatWheel: ComponentDef = {
  name: 'GreatWheel',
  width: wheelWidth,
  height: wheelHeight,
  opaque: false,
  children: [
    prop('wheel_stand', wheelWidth / 2, wheelHeight),
    { ...prop('wheel', wheelWidth / 2, height / 2, { name: 'round' }), pivot: [0.5, 0.5] },
  ],
  transitions: [
    { name: 'move', auto: { times: -1 }, tracks: [track('round', 'rotation', [0, 0, 'linear'], [90, 360])] },
  ],
};

/** A great wheel; its feet stand at x, y. */
export const wheel = (x: number, y: number): ChildDef =>
  component('GreatWheel', { name, x: x - wheelWidth / 2, y: y - wheelHeight, touchable: false });

const { width: ropeWidth, height: ropeHeight } = props.ropeway;
/** The upper mast's top. */
const top = { x: 20, y: 20 };

/** The cabin's middle, after a part of its way. */
function cabinAt(t: number): { x: number; y: number } {
  const [x, y] = onRope(t);
  return { x: top.x + x, y: top.y + y + 26 };
}

/** There and back; the cabin waits at both ends. */
function ride(): TrackDef[] {
  const { width, height } = props.ropeway_cabin;
  const [wait, way, steps] = [3, 24, 8];
  const there = Array.from({ length: steps + 1 }, (_, i) => {
    const { x, y } = cabinAt(0.1 + (i / steps) * 0.8);
    return { at: wait + (i / steps) * way, x: x - width / 2, y: y - height / 2 };
  });
  const back = there.map((place) => ({ ...place, at: 2 * (wait + way) + wait - place.at })).reverse();
  const all = [{ ...there[0], at: 0 }, ...there, ...back];
  return (['x', 'y'] as const).map((axis) =>
    track('cabin', axis, ...all.map((place) => [place.at, place[axis], 'linear'] as const)),
  );
}

const ropewayWithCabin: ComponentDef = {
  name: 'Ropeway',
  width: ropeWidth,
  height: ropeHeight,
  opaque: false,
  children: [
    prop('ropeway', ropeWidth / 2, ropeHeight / 2),
    prop('ropeway_cabin', cabinAt(0.1).x, cabinAt(0.1).y, { name: 'cabin' }),
  ],
  transitions: [{ name: 'move', auto: { times: -1 }, tracks: ride() }],
};

/** A ropeway; the top of its upper mast stands at x, y. */
export const ropeway = (x: number, y: number): ChildDef =>
  component('Ropeway', { name, x: x - top.x, y: y - top.y, touchable: false });

export const landmarkComponents: ComponentDef[] = [greatWheel, ropewayWithCabin];
