import type { Picture } from '../../format/picture';
import { explorerPicture } from '../../names';
import { type Doll, dollBox, drawDoll, fixedSlot, type Pose } from '../draw/doll';
import type { Part } from '../draw/parts';
import { blob, n1 } from '../draw/shapes';
import { at } from '../draw/svg';
import { draw, lit } from '../icons/draw';
import { map, skull } from '../icons/home';
import { chest } from '../icons/items';
import { gem } from '../icons/money';
import { drawHead } from './heads';
import type { Look } from './looks';
import { personDoll } from './person';

/** What an explorer looks like, and the thing in his hands that tells what he is good at. */
interface Explorer extends Look {
  tool: () => string;
}

/** Washed out of the river, with three nuggets in it. */
const goldPan = () =>
  draw(
    [{ outline: blob(0, 4, 29, 17), colour: '#8E9DB0', ...lit }],
    [{ outline: blob(0, 1, 22, 11), colour: '#5FB6D9', shadow: [0, 4] }],
    [
      { outline: blob(-9, 0, 7.5, 6), colour: '#FFC13B', shadow: [-2, -2] },
      { outline: blob(8, 2, 8.5, 6.5), colour: '#FFC13B', shadow: [-2, -2] },
      { outline: blob(0, -6, 6.5, 5.5), colour: '#FFD978', shadow: [-2, -2] },
    ],
  );

/** In the order of their kinds. */
const explorers: readonly Explorer[] = [
  {
    skin: '#C98A62',
    hair: '#4A3340',
    style: 'tail',
    top: '#F0715A',
    bottom: '#3F5F8C',
    hat: 'cap',
    hatColour: '#FFC145',
    prop: 'pack',
    propColour: '#7FB455',
    tool: map,
  },
  {
    skin: '#F2BC8F',
    hair: '#C97B3D',
    style: 'bob',
    top: '#E9A24B',
    bottom: '#6B5148',
    hat: 'sun',
    hatColour: '#C98F5E',
    scarf: '#E0524D',
    tool: goldPan,
  },
  {
    skin: '#FFD9B5',
    hair: '#8A5A86',
    style: 'bun',
    top: '#8C7BD0',
    bottom: '#574A86',
    apron: '#FFE2A8',
    tool: gem,
  },
  {
    skin: '#A46E54',
    hair: '#4A3340',
    style: 'curly',
    top: '#57B8AC',
    bottom: '#8A6A4C',
    hat: 'ranger',
    hatColour: '#B4CF6A',
    scarf: '#FFC145',
    tool: skull,
  },
  {
    skin: '#FFD9B5',
    hair: '#E9E2D6',
    style: 'short',
    top: '#3F7F8F',
    bottom: '#46506F',
    hat: 'top',
    hatColour: '#2F6577',
    scarf: '#F0857A',
    tool: chest,
  },
];

/** Both arms hold the thing before the chest. */
const holding: Pose = { bones: { armFar: { rotation: 14 }, armNear: { rotation: -62 } }, skins: { shadow: 'on' } };

function dollOf(explorer: Explorer): Doll {
  const doll = personDoll(explorer);
  const tool: Part = {
    outline: blob(0, 0, 14, 14),
    colour: 'none',
    bare: true,
    over: at(explorer.tool(), 0, -8, 0.56),
  };
  return { ...doll, slots: [...doll.slots, fixedSlot('tool', 'gift', null, [tool])] };
}

/** On the way with the thing in hand; the feet are at 0, 0. `kind` counts from 1. */
export const explorerFigure = (kind: number) => drawDoll(dollOf(explorers[kind - 1]), holding);

const body = { width: 220, height: 300 };

function drawBody(explorer: Explorer): string {
  const doll = dollOf(explorer);
  const box = dollBox(doll, holding);
  const scale = Math.min((body.width - 12) / box.width, (body.height - 12) / box.height);
  const [x, y] = [body.width / 2 - (box.x + box.width / 2) * scale, body.height - 6 - (box.y + box.height) * scale];
  return at(drawDoll({ ...doll, line: 3.8 / scale }, holding), x, y, n1(scale * 10) / 10);
}

const head = 90;

export const explorerPictures: Picture[] = explorers.flatMap((explorer, i) => [
  { name: explorerPicture(i + 1, 'head'), width: head, height: head, draw: () => drawHead(personDoll(explorer), head) },
  { name: explorerPicture(i + 1, 'body'), ...body, draw: () => drawBody(explorer) },
]);
