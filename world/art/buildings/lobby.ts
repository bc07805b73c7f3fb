import type { BuildingStage } from '../../names';
import { light, mix, shade, tone } from '../draw/colour';
import type { Part } from '../draw/parts';
import { points, roundRect } from '../draw/shapes';
import { lineOf, oval, plain } from '../draw/svg';
import { inked, inside } from '../interface/surfaces';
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
  pane,
  planks,
  plate,
  porthole,
  tiles,
  wall,
} from './parts';

/** The ticket window, seen from the middle of the lobby's foot; its lower edge is the counter. */
export const ticketWindow = { x: -152, y: -146, width: 150, height: 98 };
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

/** What one sees through the ticket window, and the counter. The seller is a figure of the page. */
const booth = () =>
  pane(
    left,
    top,
    width,
    height,
    plain(`M${left + 10} ${top + 36}h28v24h-28z`, '#F7C46A') +
      lineOf(`M${left + 112} ${top + 38}h28M${left + 112} ${top + 54}h28`, '#E58F5A', 8),
  ) +
  counter(left - 14, top + height - 2, width + 28, light(wood, 0.6)) +
  inked(roundRect(left + 6, -30, 54, 26, 8), '#FFF9EA', 3.2) +
  emblem(left + 20, -17, 8.5, '#FFC83F') +
  plain(`M${left + 33} -23h18v5h-18zM${left + 33} -14h12v5h-12z`, tone.inkSoft);

/** The awning over the window. The page hangs it once more, before the seller's hat. */
export const ticketAwning = () => awning(left - 18, top - 48, width + 36, 50, tone.coral, 7);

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
    flag(-84, -356, 32, '#FFC13B') +
    flag(84, -356, 32, '#FFC13B') +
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
    oval(0, 2, 216, 7, '#5A3A3E', 0.25) +
    build(...front) +
    arch() +
    booth() +
    ticketAwning() +
    (stage === 4 ? upperStorey(look) : '') +
    (stage > 1 ? flag(-170, -254, 78, '#FFC13B') + flag(156, -254, 78, '#FFC13B') : '') +
    build(roof) +
    plain('M-196 -192h392v10q-196 12 -392 0z', tone.ink, 0.2) +
    emblem(0, y, radius, colour) +
    plate(lobbyPlate.y, lobbyPlate.width, lobbyPlate.height, stage === 1 ? '#C9794C' : tone.coral) +
    (stage > 2 ? lamp(-199, -150) + lamp(199, -150) + flowerBox(-78, -12, 76) + lights(28, 172, -184, 9, 7) : '')
  );
}
