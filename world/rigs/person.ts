import { type Look, visitors } from '../art/people/looks';
import { personDoll } from '../art/people/person';
import type { ActionDef, RigSource, RigTrack } from '../format/rig';
import { rigOf } from './figure';
import { action, move, type Step, show, swing } from './motion';

/** Arms that hold nothing swing along. */
const freeArms = ({ prop }: Look) => (prop === 'gift' ? [] : prop === 'balloon' ? ['armNear'] : ['armFar', 'armNear']);

function idle(name: string, face: RigTrack[]): ActionDef {
  const seconds = 4.4;
  return action(name, seconds, [
    swing('torso', 'y', 0.8, seconds, { times: 2, middle: -0.8 }),
    swing('torso', 'rotation', 1, seconds),
    swing('head', 'rotation', 2.4, seconds, { late: 0.1 }),
    swing('armFar', 'rotation', 3, seconds, { times: 2, late: 0.2 }),
    swing('armNear', 'rotation', -3, seconds, { times: 2, late: 0.2 }),
    ...face,
  ]);
}

/** Seen from behind: on tiptoe, to see more over the fence, and points at it. */
function marvel(name: string, look: Look): ActionDef {
  const seconds = 5.2;
  const pointing = freeArms(look).at(-1);
  const whilePointing = (value: number): Step[] => [
    [0, 0],
    [0.9, 0, 'backOut'],
    [1.2, value],
    [1.55, value * 0.88],
    [1.9, value],
    [2.3, value * 0.9],
    [2.7, 0],
    [seconds, 0],
  ];
  return action(name, seconds, [
    move('torso', 'y', whilePointing(-5)),
    swing('torso', 'rotation', 2.4, seconds, { times: 2 }),
    swing('head', 'rotation', 5, seconds, { late: 0.1 }),
    ...(pointing ? [move(pointing, 'rotation', whilePointing(124))] : []),
  ]);
}

function walk(name: string, look: Look): ActionDef {
  const seconds = 0.6;
  const arms = freeArms(look);
  const lift = (late: boolean): Step[] =>
    late
      ? [
          [0.15, 0],
          [0.3, -3],
          [0.45, 0],
        ]
      : [
          [0, -3],
          [0.15, 0],
          [0.45, 0],
          [seconds, -3],
        ];
  return action(name, seconds, [
    swing('legNear', 'rotation', 24, seconds),
    swing('legFar', 'rotation', -24, seconds),
    move('legNear', 'y', lift(true)),
    move('legFar', 'y', lift(false)),
    ...arms.map((arm) => swing(arm, 'rotation', arm === 'armNear' ? -38 : 38, seconds)),
    swing('hand', 'rotation', 4, seconds),
    swing('torso', 'y', 1.2, seconds, { times: 2, middle: -1.2 }),
    swing('torso', 'rotation', 1.5, seconds, { middle: 2 }),
    swing('head', 'rotation', -2, seconds, { times: 2, late: 0.2 }),
  ]);
}

function cheer(name: string, look: Look, face: RigTrack[]): ActionDef {
  const seconds = 0.8;
  const up = (value: number): Step[] => [
    [0, value * 0.9],
    [0.2, value * 1.06],
    [0.4, value * 0.9],
    [0.6, value * 1.06],
    [seconds, value * 0.9],
  ];
  const arms = freeArms(look);
  return action(name, seconds, [
    move('root', 'y', [
      [0, 0, 'quadOut'],
      [0.2, -7, 'quadIn'],
      [0.4, 0, 'quadOut'],
      [0.6, -7, 'quadIn'],
      [seconds, 0],
    ]),
    ...arms.map((arm) => move(arm, 'rotation', up(arm === 'armNear' ? 132 : -130))),
    swing('head', 'rotation', 5, seconds),
    swing('torso', 'rotation', 2, seconds),
    ...face,
  ]);
}

const seenFromBehind = (rig: RigSource): RigTrack[] =>
  rig.slots
    .filter((slot) => slot.name !== 'shadow')
    .map((slot) => show(slot.name, [0, slot.skins.back ? 'back' : null]));

/** A visitor; the actions in _b show the same person from behind. */
export function makeVisitor(name: string): RigSource {
  const look = visitors[name];
  const blink = [show('face', [0, 'smile'], [2.6, 'blink'], [2.72, 'smile'])];
  const rig = rigOf(`visitor_${name}`, 'visitors', personDoll(look), [
    idle('idle', blink),
    walk('walk', look),
    cheer('cheer', look, [show('face', [0, 'happy'])]),
  ]);
  const behind = seenFromBehind(rig);
  const turned = [marvel('idle_b', look), walk('walk_b', look), cheer('cheer_b', look, [])].map((one) => ({
    ...one,
    tracks: [...one.tracks, ...behind],
  }));
  return { ...rig, actions: [...rig.actions, ...turned] };
}
