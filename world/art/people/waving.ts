import type { Picture } from '../../format/picture';
import { drawDoll, type Pose } from '../draw/doll';
import { at } from '../draw/svg';
import { type Look, seller, visitors } from './looks';
import { personDoll } from './person';

/** Who stands beside a present, at the left or at the right of it. */
export const wavingSize = { width: 150, height: 176 };

const foot = wavingSize.height - 12;

const wave = (arm: 'armNear' | 'armFar', turn: number, face = 'happy'): Pose => ({
  bones: { [arm]: { rotation: turn } },
  skins: { face, shadow: 'on' },
});

const person = (look: Look, x: number, pose: Pose, scale = 1) => at(drawDoll(personDoll(look), pose), x, foot, scale);

const groups = {
  left: () => person(visitors.woman4, 40, wave('armNear', 130)) + person(visitors.child, 100, wave('armNear', 0)),
  right: () => person(visitors.man3, 104, wave('armFar', -130)) + person(visitors.child2, 48, wave('armNear', 120)),
  guest: () => person(visitors.guest, 72, wave('armNear', 0), 1.1),
  ranger: () => person(seller, 72, wave('armNear', 130, 'smile'), 1.1),
};

export const wavingPictures = Object.entries(groups).map(
  ([who, draw]): Picture => ({ name: `visitors_${who}`, ...wavingSize, draw }),
);
