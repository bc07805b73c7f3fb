import type { Picture } from '../../format/picture';
import { drawDoll } from '../draw/doll';
import { blob, smooth } from '../draw/shapes';
import { at, oval, plain } from '../draw/svg';
import { fade } from '../interface/surfaces';
import { type Look, visitors } from '../people/looks';
import { personDoll } from '../people/person';
import { cloud } from '../scenery/air';
import { fence, finds } from '../scenery/backdrop';
import { below, pageWidth, ridge, strew } from '../scenery/land';
import { cycad, fern, goldTree, reed, roundTree } from '../scenery/plants';
import { boulder, mesa } from '../scenery/rocks';

/**
 * Where the park's vorns measure themselves, late in the afternoon: rocks and woods behind a fence, a ring of sand, and the
 * public at the front.
 */

/** From the tips of the rocks to the foot of the far fence. */
export const farSize = { width: pageWidth, height: 420 };
/** The ring and all that lies about it. */
export const groundSize = { width: pageWidth, height: 800 };
export const crowdSize = { width: pageWidth, height: 190 };

const air = ['#F6A97C', '#FBD39B', '#FFF0C6'] as const;

function sky(): string {
  const [high, low] = [fade(air[0], air[1]), fade(air[1], air[2])];
  return high[0] + low[0] + plain('M0 0H720V320H0Z', high[1]) + plain('M0 318H720V640H0Z', low[1]);
}

const sun = () =>
  oval(0, 0, 150, 150, '#FFF0C6', 0.22) + oval(0, 0, 108, 108, '#FFF0C6', 0.35) + oval(0, 0, 70, 70, '#FFF6DC');

const hill = ridge(farSize.height - 74, 9, 4, [2, 5]);

function woods(): string {
  return Array.from({ length: 15 }, (_, i) => {
    const isGold = i % 4 === 1;
    const tree = (isGold ? goldTree : roundTree)(i % 2 ? '#A9B866' : '#B5BF70', i);
    return at(tree, i * 52 - 4, hill(i * 52) + 26 + ((i * 53) % 12), 0.42 + ((i * 29) % 10) / 80);
  }).join('');
}

const far = () =>
  at(sun(), 360, 160) +
  at(cloud(true), 118, 108, 0.86) +
  at(cloud(false), 610, 66, 0.8) +
  at(mesa(330, 190, '#EBA679', 3), 110, farSize.height - 50) +
  at(mesa(300, 226, '#E89C74', 5), 640, farSize.height - 46) +
  at(mesa(230, 92, '#F1B88A', 8), 392, farSize.height - 42) +
  below(hill, farSize.height, '#D9B46B') +
  woods() +
  below(ridge(farSize.height - 20, 3, 7, [2, 5]), farSize.height, '#D3B463') +
  at(fence(farSize.height - 6, pageWidth / 13, '#D08A55'), 0, 0);

/** Layer upon layer of trodden sand, the lightest in the middle. */
function sand(): string {
  const rings = ['#E9C37F', '#F3D394', '#F8DEA6', '#FBE7B8'].map((colour, i) => {
    const outline = blob(
      360,
      336,
      470 - i * 46,
      318 - i * 40,
      [
        [10, 0.02, 30],
        [200, 0.03, 40],
        [90, 0.02, 30],
      ],
      40,
    );
    return plain(smooth(outline), colour);
  });
  const prints = strew(34, 4, [90, 560], (t, random, i) => {
    const size = 7 + random() * 8 + t * 5;
    return oval(0, 0, size, size * 0.36, i % 2 ? '#EBC27F' : '#FFF3CF', 0.75);
  });
  return rings.join('') + prints;
}

const ground = () =>
  plain(`M0 0H${pageWidth}V${groundSize.height}H0Z`, '#D3B463') +
  below(ridge(270, 6, 2, [1, 4]), groundSize.height, '#C6A557') +
  below(ridge(520, 6, 3, [1, 4]), groundSize.height, '#B9964F') +
  sand() +
  at(boulder(84, 50, '#E0B98A', true), 648, 78) +
  at(cycad('#8FA653'), 20, 84, 0.9) +
  at(fern('#9DB057'), 92, 66, 0.7) +
  at(reed('#94AD5C'), 702, 92, 0.86) +
  at(fence(646, 72, '#DFA365'), 0, 0);

type Seat = readonly [name: string, x: number, cheers: boolean];
/** Everybody who came, in two groups that jump in turn. */
const seats: readonly [Seat[], Seat[]] = [
  [
    ['man', 38, true],
    ['child3', 176, true],
    ['woman2', 322, false],
    ['child2', 462, true],
    ['man3', 604, false],
  ],
  [
    ['man2', 112, false],
    ['woman3', 246, true],
    ['onlooker', 396, true],
    ['woman', 532, true],
    ['child', 676, false],
  ],
];

/** Somebody who has eyes only for the fight. */
function spectator(look: Look, cheers: boolean): string {
  // What they carry would hide the fight.
  const doll = personDoll({ ...look, prop: undefined });
  const skins = Object.fromEntries(doll.slots.map(({ name, skins: all }) => [name, all.back ? 'back' : null]));
  const up = { armNear: { rotation: 132 }, armFar: { rotation: -130 } };
  return drawDoll(doll, { skins: { ...skins, shadow: null }, bones: cheers ? up : {} });
}

const crowd = (row: 0 | 1) =>
  seats[row].map(([name, x, cheers], i) =>
    at(spectator(visitors[name], cheers), x, crowdSize.height - 14 + (i % 3) * 4, 1.05),
  );

/** Old bones in the earth below the ring. */
const buried: readonly [find: number, x: number, y: number, size: number, degrees: number][] = [
  [0, 60, 56, 1.15, 10],
  [1, 170, 44, 1.1, -10],
  [2, 286, 62, 1.1, 24],
  [3, 376, 42, 1, 14],
  [0, 452, 62, 0.85, 120],
];

/** Around the feet of a fighter. */
const ring = (colour: string) =>
  `<ellipse cx="92" cy="23" rx="89.5" ry="20.5" fill="${colour}" fill-opacity="0.28" stroke="${colour}" stroke-width="5"/>`;

export const arena: Picture[] = [
  // Nothing but soft colours: a few pixels do.
  { name: 'arena_sky', width: pageWidth, height: 640, density: 0.125, draw: sky },
  { name: 'arena_far', ...farSize, density: 1, draw: far },
  { name: 'arena_ground', ...groundSize, density: 1, large: true, draw: ground },
  {
    name: 'arena_finds',
    width: 500,
    height: 100,
    density: 1,
    draw: () => buried.map(([find, x, y, size, degrees]) => at(finds[find]('#8C6470'), x, y, size, degrees)).join(''),
  },
  { name: 'ring_friend', width: 184, height: 46, draw: () => ring('#2FA79E') },
  { name: 'ring_enemy', width: 184, height: 46, draw: () => ring('#E8493F') },
  { name: 'arena_crowd_1', ...crowdSize, density: 1, draw: () => crowd(0).join('') },
  { name: 'arena_crowd_2', ...crowdSize, density: 1, draw: () => crowd(1).join('') },
];
