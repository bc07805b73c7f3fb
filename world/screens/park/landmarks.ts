import { wheelHub } from '../../art/scenery/landmarks';
import { props } from '../../art/scenery/props';
import type { ChildDef, ComponentDef } from '../../format/screen';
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

export const landmarkComponents: ComponentDef[] = [greatWheel];
