import type { Picture } from '../../format/picture';
import { type Area, areaStage, areas } from '../../names';
import { shade } from '../draw/colour';
import { curl, layer, n1, rad, roundRect } from '../draw/shapes';
import { at, dot, lineOf, oval, plain } from '../draw/svg';
import { enlarged } from '../icons/draw';
import { rosette } from '../icons/money';
import { type Land, lands } from '../scenery/areas';
import { fence } from '../scenery/backdrop';
import {
  agave,
  bush,
  cactus,
  cycad,
  fir,
  flower,
  goldTree,
  palm,
  reed,
  roundTree,
  snowyBush,
  tuft,
} from '../scenery/plants';
import { inside } from './surfaces';

const { meadow } = lands;

/** Beams from a place beyond the grass, with a glow around it. */
function sunshine(x: number, y: number, glow: number): string {
  const beams = Array.from({ length: 18 }, (_, i) => {
    const [a, b] = [rad(i * 20 + 4), rad(i * 20 + 13)];
    const end = (angle: number) => `${n1(x + Math.cos(angle) * 700)} ${n1(y + Math.sin(angle) * 700)}`;
    return `M${x} ${y}L${end(a)}L${end(b)}Z`;
  });
  return plain(beams.join(''), '#FFF6C9', 0.6) + dot(x, y, glow, '#FFF6C9', 0.7);
}

/** Two bands of ground, and what grows there down to `last`. */
function meadowOf({ ground, flowers, tuft: blades }: Land, width: number, top: number, height: number, last = height) {
  const near = top + (height - top) * 0.34;
  const places = [0.07, 0.26, 0.49, 0.71, 0.94];
  return (
    plain(layer(-10, width + 10, top, 5, 80, 1, height), ground) +
    plain(layer(-10, width + 10, near, 5, 95, 2.4, height), shade(ground, 0.35)) +
    places
      .map((share, i) => {
        const y = near + (last - near) * (0.5 + (i % 2) * 0.3);
        // At the left: in the middle somebody stands, and at the right figures may.
        return i < 2 && flowers.length
          ? at(flower(flowers[i], 1), width * share, y)
          : at(tuft(shade(blades, 0.3), 1), width * share, y);
      })
      .join('')
  );
}

/** A stage in a popup: a look outside, with round corners and the edge of a well. */
export function stage(
  name: string,
  height: number,
  draw: (width: number, height: number) => string,
  air = '#BFE7D2',
): Picture {
  const width = 604;
  const frame = roundRect(3, 3, width - 6, height - 6, 24);
  return {
    name,
    width,
    height,
    draw: () =>
      plain(roundRect(0, 0, width, height, 27), '#D9A56B') +
      plain(frame, air) +
      inside(frame, draw(width, height) + lineOf(frame, '#fff', 5, 0.35)),
  };
}

/** What stands behind the back fence, at the left and at the right, and before it. */
const growth: Record<Area, readonly [left: string, right: string, low: string, other: string]> = {
  meadow: [roundTree('#6DB361', 2), goldTree('#6DB063', 6), cycad('#62A85C'), reed('#6BAF60')],
  desert: [palm('#7FB061'), cactus('#7DB068', 2), agave('#8CB58A'), bush('#B9B768', 3)],
  snow: [fir('#6FA79C', 2), fir('#7DB0A6', 5), snowyBush('#7FB0A4', 1), snowyBush('#8DBBAE', 4)],
};

/** A habitat with its fence, and room before it for whoever lives there. */
const habitat = (area: Area) => (width: number, height: number) => {
  const land = lands[area];
  const [left, right, low, other] = growth[area];
  return (
    sunshine(width * 0.5, 100, 88) +
    plain(layer(-10, width + 10, 92, 10, 70, 2, height), land.hills[0]) +
    plain(layer(-10, width + 10, 112, 6, 90, 4, height), land.hills[1]) +
    at(fence(138, 60, land.fence), -26, 0) +
    at(left, 58, 146, 0.82) +
    at(right, 552, 144, 0.82) +
    meadowOf(land, width, 144, height, height - 20) +
    at(low, 112, 196, 0.62) +
    at(other, 500, 204, 0.62)
  );
};

/** A pit in the sun, as diggers leave it: pegs and a string around what they have found. */
function pit(width: number, height: number): string {
  const soil = '#DDAC78';
  const [left, top, right, bottom] = [20, 20, width - 20, height - 22];
  const string = `M${left} ${top}Q${width / 2} ${top + 9} ${right} ${top}Q${right - 7} ${height / 2} ${right} ${bottom}Q${width / 2} ${bottom + 10} ${left} ${bottom}Q${left + 7} ${height / 2} ${left} ${top}`;
  const peg = (x: number, y: number) =>
    plain(roundRect(x - 5, y - 9, 10, 24, 4), '#9A6243') + plain(roundRect(x - 5, y - 9, 10, 8, 4), '#F7E3BC');
  return (
    plain(layer(-10, width + 10, height * 0.66, 8, 90, 1, height), shade(soil, 0.3)) +
    plain(layer(-10, width + 10, height * 0.86, 6, 70, 3, height), shade(soil, 0.6)) +
    oval(width / 2, height * 0.52, 276, 196, '#EBC592') +
    oval(width / 2, height * 0.52, 232, 160, '#F2D3A2') +
    lineOf(string, '#FFF4DC', 3.4) +
    [left, right].flatMap((x) => [top, bottom].map((y) => peg(x, y))).join('')
  );
}

/** Inside a nest: day shines through the old shell, and there is straw to wait on. */
function den(width: number, height: number): string {
  const shell = '#CF9468';
  const [x, y] = [width / 2, height * 0.46];
  const ribs = Array.from({ length: 22 }, (_, i) => {
    const angle = rad(i * (360 / 22));
    const on = (reach: number, turn: number) =>
      `${n1(x + Math.cos(angle + turn) * reach * 1.5)} ${n1(y + Math.sin(angle + turn) * reach)}`;
    return lineOf(`M${on(84, 0)}Q${on(150, 0.2)} ${on(280, 0.16)}`, shade(shell, 0.5), 13);
  });
  return (
    ribs.join('') +
    oval(x, y, 190, 122, '#E6B483', 0.75) +
    oval(x, y, 132, 84, '#F2CB9A', 0.8) +
    lineOf(curl(x, y, 66, 1.6, 70), shade(shell, 0.3), 11, 0.5) +
    plain(layer(-10, width + 10, height - 40, 5, 80, 1, height), '#E9BF5C') +
    plain(layer(-10, width + 10, height - 20, 4, 60, 3, height), '#D9A548')
  );
}

export const stages: Picture[] = [
  { name: 'level_rosette', width: 300, height: 300, draw: () => at(enlarged(rosette, 300 / 64), 150, 150, 300 / 64) },
  stage('stage_merge', 284, (width, height) => sunshine(462, 150, 128) + meadowOf(meadow, width, 190, height)),
  stage('stage_sunny', 280, (width, height) => sunshine(width / 2, 136, 128) + meadowOf(meadow, width, 206, height)),
  stage('stage_nest', 304, den, '#CF9468'),
  stage('stage_pit', 452, pit, '#DDAC78'),
  ...areas.map((area) => stage(areaStage(area), 258, habitat(area), lands[area].sky[1])),
];
