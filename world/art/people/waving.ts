import type { Picture } from '../../format/picture';
import { drawDoll, type Pose } from '../draw/doll';
import { at } from '../draw/svg';
import { visitors } from './looks';
import { personDoll } from './person';

/** Visitors beside what they have brought, at the left and at the right of it. */
export const wavingSize = { width: 150, height: 176 };

const foot = wavingSize.height - 12;

const wave = (arm: 'armNear' | 'armFar', turn: number): Pose => ({
  bones: { [arm]: { rotation: turn } },
  skins: { face: 'happy', shadow: 'on' },
});

const person = (look: string, x: number, pose: Pose) => at(drawDoll(personDoll(visitors[look]), pose), x, foot);

const groups = {
  left: () => person('woman4', 40, wave('armNear', 130)) + person('child', 100, wave('armNear', 0)),
  right: () => person('man3', 104, wave('armFar', -130)) + person('child2', 48, wave('armNear', 120)),
};

export const wavingPictures = Object.entries(groups).map(
  ([side, draw]): Picture => ({ name: `visitors_${side}`, ...wavingSize, draw }),
);
