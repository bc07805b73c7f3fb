import type { Picture } from '../../format/picture';
import { shade } from '../draw/colour';
import { layer, n1, rad, roundRect } from '../draw/shapes';
import { enlarged } from '../icons/draw';
import { rosette } from '../icons/money';
import { lands } from '../scenery/areas';
import { fence } from '../scenery/backdrop';
import { cycad, flower, goldTree, reed, roundTree, tuft } from '../scenery/plants';
import { at, inside, lineOf, plain } from './surfaces';

const { ground, hills } = lands.meadow;
const air = '#BFE7D2';

/** Beams from a place beyond the grass, with a glow around it. */
function sunshine(x: number, y: number, glow: number): string {
  const beams = Array.from({ length: 18 }, (_, i) => {
    const [a, b] = [rad(i * 20 + 4), rad(i * 20 + 13)];
    const end = (angle: number) => `${n1(x + Math.cos(angle) * 700)} ${n1(y + Math.sin(angle) * 700)}`;
    return `M${x} ${y}L${end(a)}L${end(b)}Z`;
  });
  return (
    plain(beams.join(''), '#FFF6C9', 0.6) + `<circle cx="${x}" cy="${y}" r="${glow}" fill="#FFF6C9" opacity=".7"/>`
  );
}

/** Two bands of grass, and what grows there down to `last`. */
function grass(width: number, top: number, height: number, last = height): string {
  const near = top + (height - top) * 0.34;
  const places = [0.07, 0.26, 0.49, 0.71, 0.94];
  return (
    plain(layer(-10, width + 10, top, 5, 80, 1, height), ground) +
    plain(layer(-10, width + 10, near, 5, 95, 2.4, height), shade(ground, 0.35)) +
    places
      .map((share, i) => {
        const y = near + (last - near) * (0.5 + (i % 2) * 0.3);
        return i % 2
          ? at(flower(['#FFFFFF', '#FFD15C'][i >> 1], 1), width * share, y)
          : at(tuft('#79AE45', 1), width * share, y);
      })
      .join('')
  );
}

/** A stage in a popup: a look outside, with round corners and the edge of a well. */
function stage(name: string, height: number, draw: (width: number, height: number) => string): Picture {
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

/** A habitat as it is being looked after: trees behind, the fence before the meadow. */
const habitat = (width: number, height: number) =>
  sunshine(width * 0.5, 92, 84) +
  plain(layer(-10, width + 10, 84, 10, 70, 2, height), hills[0]) +
  plain(layer(-10, width + 10, 104, 6, 90, 4, height), hills[1]) +
  at(fence(116, 48, lands.meadow.fence), -20, 0) +
  at(roundTree('#6DB361', 2), 58, 136, 0.82) +
  at(goldTree('#6DB063', 6), 552, 134, 0.82) +
  grass(width, 126, height, height - 40) +
  at(cycad('#62A85C'), 126, 152, 0.5) +
  at(reed('#6BAF60'), 490, 156, 0.5) +
  at(fence(height - 14, 72, lands.meadow.fence), -30, 0);

export const stages: Picture[] = [
  { name: 'level_rosette', width: 300, height: 300, draw: () => at(enlarged(rosette, 300 / 64), 150, 150, 300 / 64) },
  stage('stage_merge', 240, (width, height) => sunshine(456, 128, 112) + grass(width, 158, height)),
  stage('stage_sunny', 280, (width, height) => sunshine(width / 2, 136, 128) + grass(width, 206, height)),
  stage('stage_habitat', 216, habitat),
];
