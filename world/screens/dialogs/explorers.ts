import { tone } from '../../art/draw/colour';
import type { ChildDef, ComponentDef } from '../../format/screen';
import { heading } from '../pieces/index';

/** All cells of the explorers' roster are as wide as an explorer's card, so that its rows stay together. */
export const explorerCard = { width: 136, height: 168 };
const headHeight = 52;
/** Between two cells; the line beside a group's name runs across. */
export const explorerGap = 12;

const rule = (from: number): ChildDef => ({
  type: 'graph',
  shape: 'rect',
  fill: '#D9A56B',
  corner: 2,
  x: from,
  y: headHeight / 2,
  width: explorerCard.width - from,
  height: 4,
});

/** Opens a group in the roster: a dot that tells how its explorers are, and the group's name. */
const groupHead = (name: string, words: string, colour: string): ComponentDef => ({
  name,
  width: explorerCard.width,
  height: headHeight,
  children: [
    { type: 'graph', shape: 'ellipse', fill: colour, line: tone.ink, lineSize: 4, x: 2, y: 16, width: 22, height: 22 },
    heading(words, { x: 32, y: 3, width: 96, height: 46 }, { size: 28 }),
    rule(40 + words.length * 28),
  ],
});

export const explorerComponents: ComponentDef[] = [
  groupHead('ExplorerIdleBar', '空闲', tone.leaf),
  groupHead('ExplorerBusyBar', '探索中', tone.amber),
  // Its line begins within the one before it: round ends side by side would leave notches.
  { name: 'ExplorerBlankBar', width: explorerCard.width, height: headHeight, children: [rule(-explorerGap - 4)] },
  { name: 'ExplorerBlankCell', ...explorerCard, children: [] },
];
