import { onRope, wheelHub } from '../../art/scenery/landmarks';
import { props } from '../../art/scenery/props';
import type { ChildDef, ComponentDef, TrackDef } from '../../format/screen';
import { component, track } from '../pieces/index';
import { prop } from './land';

/** Its page holds it still while the camera moves. */
export const landmarkName = 'landmark';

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
  component('GreatWheel', { name: landmarkName, x: x - wheelWidth / 2, y: y - wheelHeight, touchable: false });

const { width: ropeWidth, height: ropeHeight } = props.ropeway;
/** The upper mast's top. */
const top = { x: 20, y: 20 };

/** The cabin waits at both ends of its rope. */
const ropewayWithCabin: ComponentDef = {
  name: 'Ropeway',
  width: ropeWidth,
  height: ropeHeight,
  opaque: false,
  children: [
    prop('ropeway', ropeWidth / 2, ropeHeight / 2),
    prop('ropeway_cabin', top.x + onRope(0.1)[0], top.y + onRope(0.1)[1] + 26, { name: 'cabin' }),
  ],
  transitions: [{ name: 'move', auto: { times: -1 }, tracks: ride() }],
};

function ride(): TrackDef[] {
  const { width, height } = props.ropeway_cabin;
  const [wait, way] = [3, 24];
  const there = Array.from({ length: 9 }, (_, i) => {
    const [x, y] = onRope(0.1 + i * 0.1);
    return { at: wait + (i / 8) * way, x: top.x + x - width / 2, y: top.y + y + 26 - height / 2 };
  });
  const back = there.map((place) => ({ ...place, at: 2 * (wait + way) + wait - place.at })).reverse();
  return (['x', 'y'] as const).map((axis) =>
    track(
      'cabin',
      axis,
      ...[{ ...there[0], at: 0 }, ...there, ...back].map((place) => [place.at, place[axis], 'linear'] as const),
    ),
  );
}

/** A ropeway; the top of its upper mast stands at x, y. */
export const ropeway = (x: number, y: number): ChildDef =>
  component('Ropeway', { name: landmarkName, x: x - top.x, y: y - top.y, touchable: false });

export const landmarkComponents: ComponentDef[] = [greatWheel, ropewayWithCabin];
