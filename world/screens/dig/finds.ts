import { heapPicture, heapSize, sandColours } from '../../art/digging/pit';
import { splinterDye, stonePicture, stoneSize } from '../../art/digging/stones';
import { pieceRect } from '../../art/fossils/pieces';
import {
  type FossilKind,
  fossilId,
  fossilKinds,
  fossilSpecies,
  fragmentId,
  piecesOf,
  wholeSize,
} from '../../art/fossils/sizes';
import type { ChildDef, ComponentDef, Look, TransitionDef } from '../../format/screen';
import { fossilPicture, fragmentPicture, soundFile, ui } from '../../names';
import { digging } from '../../tables/digging';
import { nameOf } from '../../tables/species';
import { component, grow, image, picture, shift, stretch, sway, title, track } from '../pieces/index';
import { inLayers, layers } from './layers';

/** A third of the room above the board. */
export const cardSize = { width: 226, height: 190 };

/** When the chisel's second blow breaks the stone; the chisel goes right after that. */
const blow = { first: 0.16, breaks: 0.42, gone: 0.6 };

const between = (child: string, from: number, to: number) =>
  track(child, 'visible', [0, false], ...(from > 0 ? [[from, true] as const] : []), [to, false]);

/** One stone of the board. It cracks, splits, and is gone as the dust rises. */
function stone(id: number): ComponentDef {
  const whole = { x: 0, y: 0, ...stoneSize };
  return {
    name: `stone${id}`,
    ...stoneSize,
    opaque: false,
    data: `dye=${splinterDye(id)}`,
    children: [
      image(stonePicture(id, 'whole'), whole, { name: 'whole' }),
      image(stonePicture(id, 'cracked'), whole, { name: 'cracked', visible: false }),
      image(stonePicture(id, 'split'), whole, { name: 'split', visible: false }),
    ],
    transitions: [
      {
        name: 'dig',
        tracks: [
          track('whole', 'visible', [0, true], [blow.first, false]),
          between('cracked', blow.first, blow.first + 0.16),
          between('split', blow.first + 0.16, blow.breaks + 0.04),
        ],
      },
    ],
  };
}

const shake = (child: string | undefined, prop: 'x' | 'rotation', far: number) =>
  sway(child, prop, [0, far, prop === 'x' ? -far : -far * 0.6, 0], 0.24);

/** Pieces that fall off: to the left, straight down, to the right. */
const falls = [-70, 6, 64].map((aside, i): TransitionDef => {
  return {
    name: `dropTrans${i + 1}`,
    tracks: [
      shift(undefined, 'x', [0, 0, 'quadOut'], [0.7, aside]),
      shift(undefined, 'y', [0, 0, 'quadIn'], [0.7, 260]),
      shift(undefined, 'rotation', [0, 0, 'quadIn'], [0.7, aside * 1.6]),
      track(undefined, 'alpha', [0, 1, 'hold'], [0.45, 1, 'linear'], [0.7, 0]),
    ],
  };
});

/** The place of one piece on its card. */
const slot: ComponentDef = {
  name: 'FossilSlot',
  kind: 'label',
  width: 100,
  height: 100,
  opaque: false,
  children: [picture('icon', { x: 0, y: 0, width: 100, height: 100 }, { fit: 'stretch', follow: stretch })],
  transitions: [
    {
      name: 'shake',
      tracks: [shake(undefined, 'rotation', 14)],
      sounds: [{ at: 0, sound: soundFile('hop') }],
    },
    ...falls,
  ],
};

/** A card on which a fossil is put together: its shape in the clay, then its pieces, then the whole. */
function fossil(species: number, kind: FossilKind): ComponentDef[] {
  const id = fossilId(species, kind);
  const { width, height } = wholeSize[kind];
  const scale = Math.min(186 / width, 140 / height);
  const whole = {
    x: (cardSize.width - width * scale) / 2,
    y: (cardSize.height - height * scale) / 2,
    width: width * scale,
    height: height * scale,
  };
  const slots = piecesOf[kind].map((_, i): ChildDef => {
    const rect = pieceRect(species, kind, i + 1);
    return component(slot.name, {
      name: `frag${i + 1}`,
      icon: ui(fragmentPicture(fragmentId(id, i + 1), 'real')),
      x: whole.x + (rect.x + rect.width / 2) * scale,
      y: whole.y + (rect.y + rect.height / 2) * scale,
      width: rect.width * scale,
      height: rect.height * scale,
      pivot: [0.5, 0.5],
      anchor: true,
    });
  });
  const card = { x: 0, y: 0, ...cardSize };
  const complete: ComponentDef = {
    name: `fossil${id}_complete`,
    ...cardSize,
    opaque: false,
    children: [image('dig_card_done', card), image(fossilPicture(id, 'whole'), whole)],
  };
  const parts: ComponentDef = {
    name: `fossil${id}`,
    ...cardSize,
    opaque: false,
    children: [
      image('dig_card', card),
      image(fossilPicture(id, 'whole'), whole, { colour: '#8A5550', alpha: 0.6 }),
      ...slots,
      picture('frag0', card, { url: ui(complete.name), visible: false }),
      image('pill_dark', { x: 43, y: cardSize.height - 20, width: 140, height: 36 }),
      title(
        nameOf(species),
        { x: 49, y: cardSize.height - 21, width: 128, height: 36 },
        { name: 'vorn', size: 25, outline: undefined, fit: 'shrink' },
      ),
    ],
  };
  return [complete, parts];
}

const swell = (child: string, to: number, seconds: number) =>
  grow(child, [0, 1, 'sineInOut'], [seconds / 2, to, 'sineInOut'], [seconds, 1]);

/** Loose sand as it lies before a find, seen from the middle of its cells: things are small, and bones cover up to two cells. */
const sand = {
  thing: { heap: 'low', y: 13, scale: 0.82 },
  bone: { heap: 'low', y: 18, scale: 1 },
  otherBone: { heap: 'steep', y: 18, scale: 1 },
  lying: { heap: 'long', y: 18, scale: 1 },
  standing: { heap: 'steep', y: 78, scale: 1 },
} as const;

const sandLook = ({ heap, y, scale }: (typeof sand)[keyof typeof sand]): Look => {
  const { width, height } = heapSize(heap);
  return {
    icon: ui(heapPicture(heap)),
    x: (-width * scale) / 2,
    y,
    width: width * scale,
    height: height * scale,
  };
};

/** Whatever lies on the board. Its own place is the middle of the cells that it covers. */
const piece: ComponentDef = {
  name: 'DigFragCell',
  width: 1,
  height: 1,
  opaque: false,
  controllers: [layers, { name: 'sand', pages: ['none', ...Object.keys(sand)] }],
  children: [
    picture('light', { x: -80, y: -80, width: 160, height: 160 }, { url: ui('dig_light'), visible: false }),
    picture('icon', { x: 0, y: 0, width: 60, height: 60 }, { pivot: [0.5, 0.5], anchor: true }),
    picture(
      'sand',
      { x: -56, y: 18, width: 112, height: 38 },
      {
        fit: 'stretch',
        pages: [
          ...inLayers(sandColours.map((colour) => ({ colour }))),
          {
            controller: 'sand',
            show: Object.keys(sand),
            set: Object.fromEntries(Object.entries(sand).map(([page, heap]) => [page, sandLook(heap)])),
          },
        ],
      },
    ),
  ],
  transitions: [
    { name: 'scale', tracks: swell('icon', 1.2, 0.6) },
    {
      name: 'shake',
      tracks: [shake('icon', 'x', 16), shake('icon', 'rotation', 12)],
    },
  ],
};

/** It strikes from the stone's top right corner. */
const chisel: ComponentDef = {
  name: 'Chisel',
  width: 96,
  height: 96,
  opaque: false,
  children: [image('dig_chisel', { x: 0, y: 0, width: 96, height: 96 }, { name: 'chisel', pivot: [0.3, 0.8] })],
  transitions: [
    {
      name: 'dig',
      labels: [{ name: 'effect', at: blow.breaks }],
      tracks: (['x', 'y'] as const).map((prop) => {
        const away = prop === 'x' ? 22 : -26;
        return track(
          'chisel',
          prop,
          [0, away, 'quadIn'],
          [blow.first, -away * 0.4, 'quadOut'],
          [blow.first + 0.13, away * 1.2, 'quadIn'],
          [blow.breaks, -away * 0.8, 'quadOut'],
          [blow.gone, 0],
        );
      }),
    },
  ],
};

const { normalStone, gapStone } = digging.DigCfg;

export const findComponents: ComponentDef[] = [
  ...[...normalStone, ...gapStone].map(stone),
  slot,
  ...fossilSpecies.flatMap((species) => fossilKinds.flatMap((kind) => fossil(species, kind))),
  piece,
  chisel,
];
