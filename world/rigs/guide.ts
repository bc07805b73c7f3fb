import { guideDoll } from '../art/people/guide';
import type { RigSource, RigTrack } from '../format/rig';
import { rigOf } from './figure';
import { action, move, show, swing } from './motion';

/** She breathes, and her hair follows. */
const breathing = (seconds: number, times: number): RigTrack[] => [
  swing('torso', 'y', 1.5, seconds, { times, middle: -1.5 }),
  swing('ponytail', 'rotation', 4, seconds, { times, late: 0.25 }),
  swing('armNear', 'rotation', 1.5, seconds, { times, late: 0.1 }),
];

export const makeGuide = (): RigSource =>
  rigOf('guide', 'guide', guideDoll(), [
    action('idle', 4.8, [
      ...breathing(4.8, 2),
      swing('head', 'rotation', 2, 4.8),
      swing('armFar', 'rotation', 3, 4.8, { times: 2 }),
      show('eyes', [0, 'open'], [2.9, 'closed'], [3.02, 'open']),
    ]),
    action('talk', 2.4, [
      ...breathing(2.4, 2),
      move('head', 'rotation', [
        [0, 0],
        [0.4, 4],
        [1, -3],
        [1.7, 3],
        [2.4, 0],
      ]),
      move('armFar', 'rotation', [
        [0, 0],
        [0.3, -14],
        [0.7, 6],
        [1.1, -12],
        [1.6, 4],
        [2.4, 0],
      ]),
      show('eyes', [0, 'open'], [1.1, 'happy'], [1.9, 'open']),
      show(
        'mouth',
        ...[0, 0.3, 0.6, 0.9, 1.2, 1.5, 1.8, 2.1].flatMap((at): [number, string][] => [
          [at, 'open'],
          [at + 0.12, 'small'],
          [at + 0.22, 'smile'],
        ]),
      ),
    ]),
  ]);
