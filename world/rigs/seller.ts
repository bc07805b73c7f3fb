import { sellerDoll } from '../art/people/seller';
import type { RigSource } from '../format/rig';
import { rigOf } from './figure';
import { action, keep, move, show, swing } from './motion';

/** The gate's ticket seller. Her eyes are opened and closed by the gate. */
export const makeSeller = (): RigSource =>
  rigOf('seller', 'guide', sellerDoll(), [
    action('idle', 4, [
      swing('torso', 'scaleY', 0.008, 4, { times: 2, middle: 1.008 }),
      swing('head', 'rotation', 4, 4),
      swing('head', 'y', 1, 4, { times: 2, late: 0.1 }),
    ]),
    action('thank', 0.9, [
      move('torso', 'y', [
        [0, 0, 'quadOut'],
        [0.12, 3, 'quadOut'],
        [0.28, -9, 'quadIn'],
        [0.44, 0],
      ]),
      move('head', 'rotation', [
        [0, 0],
        [0.28, -9],
        [0.55, 11],
        [0.9, 0],
      ]),
    ]),
    action('sleep', 3.2, [
      swing('torso', 'scaleY', 0.016, 3.2, { middle: 1 }),
      swing('head', 'rotation', 1.5, 3.2, { middle: 17, late: 0.1 }),
      keep('head', 'x', 7),
      swing('head', 'y', 1, 3.2, { middle: 9, late: 0.1 }),
      swing('bubble', 'scaleX', 0.4, 3.2, { middle: 0.75 }),
      swing('bubble', 'scaleY', 0.4, 3.2, { middle: 0.75 }),
      show('eye', [0, 'close']),
      show('bubble', [0, 'on']),
    ]),
  ]);
