import type { BuildingStage } from '../../names';
import { light, mix, shade, tone } from '../draw/colour';
import type { Part } from '../draw/parts';
import { points, roundRect } from '../draw/shapes';
import { inked, inside, lineOf, plain } from '../interface/surfaces';
import {
  awning,
  beam,
  build,
  counter,
  emblem,
  flag,
  flowerBox,
  lamp,
  lights,
  planks,
  plate,
  porthole,
  tiles,
  wall,
  withHole,
} from './parts';

/**
 * The ticket window, seen from the middle of the lobby's foot. It is open in every stage: the page puts the seller's room
 * and the seller behind it.
 */
export const ticketWindow = { x: -152, y: -142, width: 150, height: 84 };
/** Where the name stands on the lobby. */
export const lobbyPlate = { y: -238, width: 282, height: 66 };

const wood = '#D9935A';
const cream = '#FFE6BE';
const { x: left, y: top, width, height } = ticketWindow;

/** The way into the park, with a look at what waits there. */
function arch(): string {
  const d = 'M42 2V-92Q42 -164 100 -164Q158 -164 158 -92V2Z';
  const frame = 'M48 0V-92Q48 -156 100 -156Q152 -156 152 -92V0';
  const view =
    plain('M40 -170H160V10H40Z', '#CDEFD8') +
    plain('M30 -84q30 -22 60 -8t80 -10v110H30z', '#8FCB74') +
    plain('M86 -80q-14 30 -40 90h110q-34 -60 -44 -90z', '#FBE3B4') +
    plain('M30 -172h140v34q-70 -30 -140 0z', tone.ink, 0.16);
  return inked(d, '#BFE6CF') + inside(d, view) + lineOf(frame, '#FFF6E0', 11) + lineOf(frame, '#E9C38E', 2.6);
}

/** Frame, counter and awning of the ticket window, and the sign with the price. */
const booth = (stripe: string) =>
  lineOf(roundRect(left, top, width, height, 12), tone.ink, 4.6) +
  counter(left - 14, top + height - 4, width + 28, light(wood, 0.6)) +
  awning(left - 18, top - 44, width + 36, 52, stripe, 7) +
  inked(roundRect(left + 8, -45, 56, 31, 8), '#FFF9EA', 3.4) +
  emblem(left + 24, -30, 10, '#FFC83F') +
  plain('M-116 -36h16v5h-16zM-116 -27h11v5h-11z', tone.inkSoft);

interface Look {
  wall: string;
  foot: string;
  roof: string;
  outline: string;
  emblem: [y: number, radius: number, colour: string];
}

const tiled = '-214 -196, -176 -262, -120 -284, -10 -292, 110 -284, 172 -262, 214 -196';
const looks: Record<BuildingStage, Look> = {
  1: {
    wall: '#EFCB97',
    foot: '#D9A668',
    roof: '#E9BE66',
    outline: '-208 -194, -178 -252, -110 -268, 0 -272, 110 -268, 178 -252, 208 -194',
    emblem: [-296, 34, '#DDA66C'],
  },
  2: { wall: cream, foot: '#E7B581', roof: '#4FB3A9', outline: tiled, emblem: [-314, 44, '#F3CF98'] },
  3: { wall: '#FFEBC8', foot: '#E7B581', roof: '#3FA9A5', outline: tiled, emblem: [-318, 50, '#FFD27A'] },
  4: { wall: '#FFF0D2', foot: '#EBB98A', roof: '#3FA9A5', outline: tiled, emblem: [-322, 38, '#FFC83F'] },
};

/** Straw, as long as the park is poor. */
const straw = (colour: string) =>
  Array.from({ length: 42 }, (_, i) => {
    const x = -206 + i * 10;
    return lineOf(
      `M${x * 0.86} ${-266 + (i % 4) * 12}L${x} ${-198 - (i % 3) * 8}`,
      shade(colour, i % 2 ? 0.5 : 0.9),
      3,
    );
  }).join('');

function upperStorey({ wall: colour, roof }: Look): string {
  const cover: Part = {
    outline: points('-118 -330, -92 -366, 0 -376, 92 -366, 118 -330'),
    corner: 10,
    colour: roof,
    inside: tiles(-368, 2, 120, roof),
    shadow: [-6, -6],
    light: [4, 6],
  };
  return (
    flag(-84, -356, 32, -1, '#FFC13B') +
    flag(84, -356, 32, 1, '#FFC13B') +
    build(wall(-98, -334, 196, 74, colour, 3)) +
    porthole(-66, -304, 15, '#F0715A') +
    porthole(66, -304, 15, '#F0715A') +
    build(cover)
  );
}

/** A level adds flags, then lamps, then a storey. Foot at 0, 0. */
export function lobby(stage: BuildingStage): string {
  const look = looks[stage];
  const front: Part[] = [
    ...[-186, 186].map((x) => beam(x - 13, -206, 26, 206, wood)),
    {
      ...wall(-180, -200, 204, 200, look.wall, 7),
      inside:
        planks(-180, -200, 204, 200, look.wall, 7) +
        plain('M-180 -58h204v60h-204z', mix(look.wall, look.foot, 0.6)) +
        planks(-180, -58, 204, 60, look.foot, 3),
    },
    { ...wall(24, -200, 152, 200, look.wall, 7), corner: 4 },
  ];
  const roof: Part = {
    outline: points(look.outline),
    corner: 12,
    colour: look.roof,
    inside: stage === 1 ? straw(look.roof) : tiles(-286, 5, 224, look.roof),
    shadow: [-8, -10],
    light: [4, 8],
  };
  const [y, radius, colour] = look.emblem;
  return (
    `<ellipse cy="2" rx="216" ry="7" fill="#5A3A3E" opacity=".25"/>` +
    withHole(build(...front), roundRect(left, top, width, height, 12)) +
    arch() +
    booth(stage === 1 ? '#D9935A' : tone.coral) +
    (stage === 4 ? upperStorey(look) : '') +
    (stage > 1 ? flag(-170, -254, 78, 1, '#FFC13B') + flag(170, -254, 78, -1, '#FFC13B') : '') +
    build(roof) +
    plain('M-196 -192h392v10q-196 12 -392 0z', tone.ink, 0.2) +
    emblem(0, y, radius, colour) +
    plate(lobbyPlate.y, lobbyPlate.width, lobbyPlate.height, stage === 1 ? '#C9794C' : tone.coral) +
    (stage > 2 ? lamp(-199, -150) + lamp(199, -150) + flowerBox(-76, -14, 74) + lights(28, 172, -184, 9, 7) : '')
  );
}

/** What one sees through the ticket window, without the seller. */
export const ticketRoom = () =>
  plain(`M${left - 4} ${top - 4}h${width + 8}v${height + 8}h${-width - 8}z`, '#7A4650') +
  plain(`M${left - 4} ${top - 4}h${width + 8}v32h${-width - 8}z`, '#5E333F') +
  plain(`M${left + 12} ${top + 34}h28v24h-28z`, '#F7C46A') +
  lineOf(`M${left + 108} ${top + 34}h32M${left + 108} ${top + 50}h32`, '#E58F5A', 8);
