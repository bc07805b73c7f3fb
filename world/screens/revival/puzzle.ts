import { tone } from '../../art/draw/colour';
import { bonesBox } from '../../art/fossils/pictures';
import { type FossilKind, fossilId } from '../../art/fossils/sizes';
import { bonesOf, eyesBox, skeletonPicture, skeletonSize, skeletonSlots } from '../../art/fossils/skeleton';
import type { ChildDef, ComponentDef, TransitionDef } from '../../format/screen';
import { fossilPicture, img, soundFile, ui } from '../../names';
import { boneless, nameOf, ordinary, type Species, skeleton, species, vornId } from '../../tables/species';
import {
  anchor,
  brightFigure,
  button,
  component,
  grow,
  hand,
  image,
  middle,
  on,
  picture,
  popup,
  shift,
  stretch,
  track,
} from '../pieces/index';
import type { ScreenStates } from '../states';

/** Many places are smaller, so that the skeleton shows between them. */
const slotSizes = { few: 72, many: 50 };
const slotSize = slotSizes.few;

/** Only where a fossil can go now is there a round mark: the skeleton shows between the places. Once set in, it is small. */
const setSize = 0.66;

/** A place for a fossil; it jumps when one has landed. */
const slot: ComponentDef = {
  name: 'PuzzleSlot',
  kind: 'label',
  width: slotSize,
  height: slotSize,
  pivot: [0.5, 0.5],
  anchor: true,
  controllers: [
    { name: 'place', pages: ['empty', 'open', 'set'] },
    { name: 'ground', pages: ['bone', 'sand'] },
  ],
  children: [
    image(
      'bone_place',
      { x: (slotSize - 22) / 2, y: (slotSize - 22) / 2, width: 22, height: 22 },
      // A dent in the imprint: in the sand it would be a stain.
      { follow: middle, pages: [...on('place', 'empty'), ...on('ground', 'bone')] },
    ),
    picture(
      'icon',
      { x: 0, y: 0, width: slotSize, height: slotSize },
      {
        follow: stretch,
        pivot: [0.5, 0.5],
        pages: [
          {
            controller: 'place',
            show: ['open', 'set'],
            set: { default: { scaleX: 1, scaleY: 1 }, set: { scaleX: setSize, scaleY: setSize } },
          },
        ],
      },
    ),
  ],
  transitions: [
    {
      name: 'scale',
      tracks: grow(undefined, [0, 1.5, 'quadIn'], [0.16, 0.9, 'backOut'], [0.36, 1]),
      sounds: [{ at: 0.12, sound: soundFile('hop') }],
    },
  ],
};

/** The last fossil of a kind has landed: its places and their imprint give way to the bones, which stretch once. */
const becomeBones = (part: number, slots: readonly string[]): TransitionDef => ({
  name: `found${part}`,
  tracks: [
    ...slots.map((slot) => track(slot, 'alpha', [0, 1, 'hold'], [0.3, 1], [0.6, 0])),
    // They were half there already.
    track(`bones${part}`, 'alpha', [0, 0.5, 'hold'], [0.2, 0.5, 'quadOut'], [0.5, 1]),
    ...grow(`bones${part}`, [0.2, 0.94, 'backOut'], [0.7, 1]),
  ],
});

/** The skeleton is whole: its bones rattle, its eyes open, it blinks, and leaps for joy before the light swallows it. */
const awake = (bones: readonly string[]): TransitionDef => ({
  name: 'awake',
  tracks: [
    track('eyes', 'alpha', [0, 0, 'hold'], [1.15, 1]),
    track('eyes', 'scaleY', [1.15, 0, 'backOut'], [1.4, 1, 'hold'], [1.75, 1], [1.81, 0.1], [1.9, 1]),
    ...bones.map((part, i) =>
      shift(part, 'x', [0.65, 0], [0.7, i % 2 ? 4 : -4], [0.78, i % 2 ? -4 : 4], [0.86, i % 2 ? 3 : -3], [0.94, 0]),
    ),
    ...[...bones, 'eyes'].map((part) =>
      shift(part, 'y', [2, 0, 'quadOut'], [2.16, -30, 'quadIn'], [2.32, 0, 'quadOut'], [2.46, -20, 'quadIn'], [2.6, 0]),
    ),
  ],
  sounds: [2.02, 2.34].map((at) => ({ at, sound: soundFile('hop') })),
});

/** A skeleton's imprint with a slot for each of its fossils: "2-1" is the first of the second kind. */
function puzzle(one: Species): ComponentDef {
  const [skulls, trunks, tails] = one.bones;
  const size = skulls + trunks + tails > 8 ? slotSizes.many : slotSizes.few;
  const places = skeletonSlots(one.id, { 1: skulls, 2: trunks, 3: tails }, size);
  const kinds = [...new Set(places.map(({ kind }) => kind))];
  const isBone = bonesOf(one.id);
  const numberOf = (kind: FossilKind, i: number) => places.slice(0, i + 1).filter((at) => at.kind === kind).length;
  const slots = places.map(
    ({ kind, x, y }, i): ChildDef =>
      component('PuzzleSlot', {
        name: `${kinds.indexOf(kind) + 1}-${numberOf(kind, i)}`,
        x,
        y,
        width: size,
        height: size,
        // The imprint of what belongs here, until it lies in its place.
        icon: ui(fossilPicture(fossilId(one.id, kind), 'dark')),
        show: { ground: isBone({ x, y }) ? 'bone' : 'sand' },
        pivot: [0.5, 0.5],
        anchor: true,
      }),
  );
  return {
    name: `puzzle${vornId(one.id, 1)}`,
    ...skeletonSize,
    children: [
      image(skeletonPicture(one.id, 'hollow'), { x: 0, y: 0, ...skeletonSize }),
      // From the tail to the skull, which lies in front. Files of their own: they come while the player looks for places.
      ...kinds
        .map((kind, i) =>
          picture(`bones${i + 1}`, bonesBox(one.id, kind), {
            url: img(skeletonPicture(one.id, kind)),
            alpha: 0,
            pivot: [0.5, 0.5],
          }),
        )
        .reverse(),
      image('bone_eyes', eyesBox(one.id), { name: 'eyes', alpha: 0, pivot: [0.5, 0.5] }),
      ...slots,
    ],
    transitions: [
      ...kinds.map((_, i) => {
        const names = slots.map(({ name }) => name as string);
        return becomeBones(
          i + 1,
          names.filter((name) => name.startsWith(`${i + 1}-`)),
        );
      }),
      awake(kinds.map((_, i) => `bones${i + 1}`)),
    ],
  };
}

const cell: ComponentDef = {
  name: 'PuzzleFossil',
  kind: 'button',
  width: 172,
  height: 164,
  pivot: [0.5, 0.5],
  children: [
    image('cell', { x: 0, y: 0, width: 172, height: 164 }),
    // Fossils fly from its middle.
    picture('icon', { x: 86, y: 70, width: 132, height: 114 }, { pivot: [0.5, 0.5], anchor: true }),
    brightFigure('0', { x: 16, y: 118, width: 138, height: 38 }, { name: 'num', size: 30, align: 'right' }),
    hand('hand', 96, 84),
  ],
};

const area = { x: 26, y: 62, width: 604, height: 452 };
/** Width of the light behind a whole skeleton. */
const light = 560;

/** The pit darkens, and light comes up behind the whole skeleton, which grows towards its leap into the park. */
const wakes: TransitionDef = {
  name: 'wake',
  tracks: [
    track('dusk', 'alpha', [0.2, 0], [0.8, 0.6]),
    track('light', 'alpha', [0.4, 0, 'quadOut'], [1, 1]),
    track('light', 'rotation', [0, 0, 'linear'], [3, 36]),
    ...grow('puzzleArea', [2.1, 1, 'quadIn'], [2.8, 1.08]),
  ],
};

const dialog = popup({
  name: 'VornPuzzleDlg',
  titleName: 'vorn',
  height: 850,
  transitions: [wakes],
  children: [
    image('stage_pit', area),
    {
      type: 'graph',
      name: 'dusk',
      shape: 'rect',
      corner: 24,
      fill: tone.ink,
      x: area.x + 3,
      y: area.y + 3,
      width: area.width - 6,
      height: area.height - 6,
      alpha: 0,
      touchable: false,
    },
    image(
      'rays',
      { x: area.x + (area.width - light) / 2, y: area.y + (area.height - light) / 2, width: light, height: light },
      { name: 'light', pivot: [0.5, 0.5], alpha: 0, touchable: false },
    ),
    component('ground_area', {
      name: 'puzzleArea',
      x: area.x + (area.width - skeletonSize.width) / 2,
      y: area.y + (area.height - skeletonSize.height) / 2,
      ...skeletonSize,
      pivot: [0.5, 0.5],
    }),
    anchor('effectNode', area.x + area.width / 2, area.y + area.height / 2),
    {
      type: 'list',
      name: 'fragmentList',
      cell: ui('PuzzleFossil'),
      x: 26,
      y: 532,
      width: 604,
      height: 170,
      flow: 'wrap-row',
      align: 'center',
      gap: [20, 0],
    },
    button('jumpBtn', '去找化石', 'lagoon', { x: 36, y: 720, width: 282, height: 96 }),
    button('lazyBtn', '一键镶嵌', 'leaf', { x: 338, y: 720, width: 282, height: 96 }),
  ],
});

const boned = species.filter(({ id }) => !boneless.includes(id));

export const puzzleComponents: ComponentDef[] = [slot, ...boned.map(puzzle), cell, dialog];

export const puzzleStates: ScreenStates = {
  VornPuzzleDlg: {
    vorn: nameOf(ordinary[4].id),
    fragmentList: skeleton(ordinary[4]).map(([fossil], i) => ({
      icon: ui(fossilPicture(fossil, 'whole')),
      num: `${i}`,
    })),
  },
};
