import type { ChildDef, ComponentDef, PackageDef, TrackDef } from '../format/screen';
import { anchor, type Beat, grow, hand, image, sway, track } from './pieces/index';

/** The crate's foot stands in the middle of it all: there its creatures will stand when it has burst. */
const foot = { x: 140, y: 224 };
const size = { width: 2 * foot.x, height: 2 * foot.y };
/** When the box has burst. */
const bang = 0.55;
const end = 1.25;

interface Flying {
  picture: string;
  width: number;
  height: number;
  /** Where it comes to rest, seen from where it was. */
  to: readonly [x: number, y: number];
  turn: number;
}

const flying: Flying[] = [
  { picture: 'egg_splinter', width: 82, height: 30, to: [-150, -60], turn: -280 },
  { picture: 'egg_splinter', width: 82, height: 30, to: [150, -40], turn: 240 },
  { picture: 'egg_chip', width: 50, height: 42, to: [-100, 40], turn: -200 },
  { picture: 'egg_chip', width: 50, height: 42, to: [110, 50], turn: 320 },
  { picture: 'egg_splinter', width: 82, height: 30, to: [-60, -150], turn: 160 },
  { picture: 'egg_shard', width: 62, height: 46, to: [80, -130], turn: 220 },
  { picture: 'egg_shard', width: 62, height: 46, to: [-120, -120], turn: -260 },
  { picture: 'egg_shard', width: 62, height: 46, to: [20, -170], turn: 90 },
];

const middle = { x: foot.x, y: foot.y - 60 };
const pieceName = (i: number) => `piece${i}`;

const pieces: ChildDef[] = flying.map(({ picture, width, height }, i) =>
  image(
    picture,
    { x: middle.x - width / 2, y: middle.y - height / 2, width, height },
    { name: pieceName(i), pivot: [0.5, 0.5], alpha: 0 },
  ),
);

/** Out and up at first, then down again. */
function flight({ width, height, to: [x, y], turn }: Flying, i: number): TrackDef[] {
  const child = pieceName(i);
  const [left, top] = [middle.x - width / 2, middle.y - height / 2];
  return [
    track(child, 'alpha', [0, 0, 'hold'], [bang, 1, 'hold'], [end - 0.2, 1, 'linear'], [end, 0]),
    track(child, 'x', [bang, left, 'quadOut'], [end, left + x]),
    track(child, 'y', [bang, top, 'quadOut'], [bang + 0.28, top + y, 'quadIn'], [end, top + y + 120]),
    track(child, 'rotation', [bang, 0, 'linear'], [end, turn]),
  ];
}

const squash = (prop: 'scaleX' | 'scaleY', values: readonly number[]) =>
  ['egg', 'crate'].map((child) => sway(child, prop, values, bang));

const gone = (child: string): TrackDef => track(child, 'alpha', [0, 1, 'hold'], [bang, 0]);

const box: ComponentDef = {
  name: 'EggCrate',
  ...size,
  opaque: false,
  children: [
    image(
      'egg_burst',
      { x: middle.x - 150, y: middle.y - 150, width: 300, height: 300 },
      { name: 'burst', pivot: [0.5, 0.5], alpha: 0, scale: 0.3 },
    ),
    image(
      'egg_boxed',
      { x: foot.x - 65, y: foot.y - 192, width: 130, height: 150 },
      { name: 'egg', pivot: [0.5, 1.2] },
    ),
    image(
      'egg_crate',
      { x: foot.x - 107, y: foot.y - 123, width: 214, height: 132 },
      { name: 'crate', pivot: [0.5, 0.93] },
    ),
    ...pieces,
  ],
  transitions: [
    {
      name: 'explode',
      tracks: [
        ...squash('scaleX', [1, 1.12, 0.94, 1.14, 0.92, 1.2]),
        ...squash('scaleY', [1, 0.86, 1.08, 0.84, 1.12, 0.8]),
        gone('egg'),
        gone('crate'),
        track('burst', 'alpha', [0, 0, 'hold'], [bang - 0.04, 1, 'hold'], [bang + 0.16, 1, 'linear'], [bang + 0.34, 0]),
        ...grow('burst', [bang - 0.04, 0.3, 'quadOut'], [bang + 0.34, 1.15]),
        ...flying.flatMap(flight),
      ],
      labels: [{ name: 'explode', at: bang }],
    },
  ],
};

/** The box in which a new species arrives. A press anywhere on it opens it. */
const scene: ComponentDef = {
  name: 'SceneBox',
  ...size,
  children: [
    image('ground_shadow', { x: foot.x - 110, y: foot.y - 18, width: 220, height: 37 }, { name: 'shadow' }),
    { type: 'component', of: 'EggCrate', name: 'box', x: 0, y: 0, ...size, pivot: [0.5, 0.5] },
    hand('hand', foot.x + 10, foot.y - 80, { visible: false }),
    // High enough for its leaps.
    { ...anchor('crate', foot.x - 95, foot.y - 225, { touchable: false }), width: 190, height: 230 },
  ],
  transitions: [
    {
      // Somebody in there wants out: a look around, and a leap.
      name: 'jiggle',
      auto: { times: -1 },
      tracks: [
        track(
          'box',
          'rotation',
          ...[0, -6, 6, -5, 5, 0, 0, -3, 2, 0, 0].map(
            (value, i): Beat => [[0, 0.08, 0.2, 0.32, 0.44, 0.54, 0.8, 0.88, 0.98, 1.06, 1.7][i], value, 'sineInOut'],
          ),
        ),
        track('box', 'y', [0, 0, 'hold'], [0.54, 0, 'quadOut'], [0.7, -26, 'quadIn'], [0.86, 0, 'hold'], [1.7, 0]),
        track('shadow', 'alpha', [0, 1, 'hold'], [0.54, 1, 'linear'], [0.7, 0.6, 'linear'], [0.86, 1]),
      ],
    },
  ],
};

export const eggBox: PackageDef = { name: 'EggBox', path: 'UI/EggBox/EggBox', components: [scene, box] };
