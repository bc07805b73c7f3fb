import { tone } from '../../art/draw/colour';
import type { ChildDef, ComponentDef } from '../../format/screen';
import { heading } from '../pieces/index';

/** All cells of the explorers' roster are as wide as an explorer's card, so that its rows stay together. */
const card = { width: 160, height: 198 };
const headHeight = 56;
/** Between two cells; the line under a group's name runs across. */
const gap = 12;

const rule = (from: number): ChildDef => ({
  type: 'graph',
  shape: 'rect',
  fill: '#D9A56B',
  corner: 2,
  x: from,
  y: headHeight / 2,
  width: card.width - from,
  height: 4,
});

/** Opens a group in the roster: a dot that tells how its explorers are, and the group's name. */
const groupHead = (name: string, words: string, colour: string): ComponentDef => ({
  name,
  width: card.width,
  height: headHeight,
  children: [
    { type: 'graph', shape: 'ellipse', fill: colour, line: tone.ink, lineSize: 4, x: 4, y: 17, width: 24, height: 24 },
    heading(words, { x: 38, y: 6, width: 96, height: 46 }, { size: 30 }),
    rule(42 + words.length * 30),
  ],
});

export const explorerComponents: ComponentDef[] = [
  groupHead('ExplorerIdleBar', '空闲', tone.leaf),
  groupHead('ExplorerBusyBar', '探险中', tone.amber),
  { name: 'ExplorerBlankBar', width: card.width, height: headHeight, children: [rule(-gap)] },
  { name: 'ExplorerBlankCell', ...card, children: [] },
];
