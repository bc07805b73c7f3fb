import type { Picture } from '../../format/picture';
import { qualityPoster } from '../../names';
import { light, shade, tone } from '../draw/colour';
import { curl, layer, n1, rad, roundRect } from '../draw/shapes';
import { at, lineOf, plain } from '../draw/svg';
import { inked, inkLine, inside } from './surfaces';

/** What a rare thing lies on: plain, fine, rare, precious, royal. */
const qualityTones = ['#FFE9C0', '#DDEDB4', '#BFE6F0', '#DCCBF2', '#FFD98A'] as const;

interface CellLook {
  ground: string;
  edge: string;
  /** The ring around a chosen cell. */
  ring?: boolean;
}

/** A cell 116 wide with room for the ring around it, so that choosing moves nothing. */
function cell({ ground, edge, ring }: CellLook): string {
  const d = roundRect(8, 8, 116, 116, 22);
  const around = ring
    ? plain(roundRect(0, 0, 132, 132, 30), tone.ink) + plain(roundRect(3, 3, 126, 126, 27), tone.amber)
    : '';
  return (
    around +
    `<path d="${d}" fill="${ground}" stroke="${ring ? '#fff' : edge}" stroke-width="${ring ? 4 : 3.4}"/>` +
    inside(
      roundRect(10, 10, 112, 112, 20),
      plain('M8 8H124V18Q66 12 8 18Z', shade(ground, 0.9), 0.7) +
        plain(layer(-10, 142, 98, 3.4, 20, 1, 130, 12), shade(ground, 0.55), 0.75),
    )
  );
}

/** The card on which a won thing is shown: light from behind, a gold edge. */
function rewardCell(): string {
  const d = roundRect(5, 5, 130, 130, 26);
  const beam = (i: number) => {
    const [a, b] = [rad(i * 30), rad(i * 30 + 15)];
    return `M70 66L${n1(70 + Math.cos(a) * 110)} ${n1(66 + Math.sin(a) * 110)}L${n1(70 + Math.cos(b) * 110)} ${n1(66 + Math.sin(b) * 110)}Z`;
  };
  const beams = Array.from({ length: 12 }, (_, i) => beam(i)).join('');
  return (
    inked(d, '#FFF0C2') +
    inside(
      d,
      plain(beams, '#FFE08A', 0.75) +
        plain('M70 66m-44 0a44 44 0 1 0 88 0a44 44 0 1 0 -88 0', '#FFF8DD', 0.9) +
        plain(layer(-10, 150, 116, 3, 22, 1, 140, 12), '#FFD27A') +
        lineOf(roundRect(7.5, 7.5, 125, 125, 23.5), '#fff', 5, 0.9),
    )
  );
}

/** Round frame for a head. */
function medallion(ground: string): string {
  const d = 'M48 4a44 44 0 1 0 .01 0Z';
  return (
    `<path d="${d}" fill="${ground}" stroke="${tone.ink}" stroke-width="8" paint-order="stroke"/>` +
    inside(d, plain(layer(-10, 106, 66, 4, 24, 2, 100, 12), shade(ground, 0.7), 0.8) + lineOf(d, '#fff', 7))
  );
}

/** An explorer's card, 200 high; its head band tells the quality. Drawn so much larger, it keeps its thin lines. */
function qualityCard(ground: string, scale = 1): string {
  const d = roundRect(4, 4, 152, 190, 24);
  return (
    inked(d, shade(ground, 1.3), inkLine / scale) +
    plain(roundRect(4, 4, 152, 183, 24), ground) +
    inside(
      roundRect(4, 4, 152, 183, 24),
      `<g transform="translate(118 62)">${lineOf(curl(0, 0, 52, 1.8, 60), light(ground, 1), 13, 0.7)}</g>` +
        plain(layer(-10, 170, 140, 4, 30, 1, 200, 12), '#FFF9EC') +
        lineOf(roundRect(6, 6, 148, 179, 22), '#fff', 4 / scale, 0.8),
    )
  );
}

/** Around what the guide points at: the same ring as around a chosen cell, with nothing in it. */
const guideEdge = () =>
  lineOf(roundRect(6, 6, 88, 88, 30), tone.ink, 11) +
  lineOf(roundRect(6, 6, 88, 88, 30), tone.amber, 6) +
  lineOf(roundRect(10.5, 10.5, 79, 79, 26), '#fff', 3);

const edge = '#D9A56B';
const nine: Picture['nine'] = [36, 36, 36, 48];
const posterScale = 1.875;

export const cells: Picture[] = [
  { name: 'cell', width: 132, height: 132, nine, draw: () => cell({ ground: qualityTones[0], edge }) },
  { name: 'cell_on', width: 132, height: 132, nine, draw: () => cell({ ground: qualityTones[0], edge, ring: true }) },
  { name: 'cell_locked', width: 132, height: 132, nine, draw: () => cell({ ground: '#E3D3BD', edge: '#C9AE8C' }) },
  ...qualityTones.slice(1).map(
    (ground, i): Picture => ({
      name: `cell_quality_${i + 2}`,
      width: 132,
      height: 132,
      nine,
      draw: () => cell({ ground, edge: shade(ground, 1.5) }),
    }),
  ),
  { name: 'guide_edge', width: 100, height: 100, nine: [38, 38, 38, 38], draw: guideEdge },
  { name: 'cell_reward', width: 140, height: 140, nine: [40, 40, 40, 44], draw: rewardCell },
  { name: 'medallion', width: 96, height: 96, draw: () => medallion('#FFE9C0') },
  ...qualityTones.map(
    (ground, i): Picture => ({
      name: `quality_card_${i + 1}`,
      width: 160,
      height: 198,
      draw: () => qualityCard(i ? ground : '#F3DDB3'),
    }),
  ),
  ...qualityTones.map(
    (ground, i): Picture => ({
      name: qualityPoster(i + 1),
      width: 160 * posterScale,
      height: 198 * posterScale,
      draw: () => at(qualityCard(i ? ground : '#F3DDB3', posterScale), 0, 0, posterScale),
    }),
  ),
];
