import { light, mix, shade } from '../draw/colour';
import { dice, layer, leaf, roundRect, smooth } from '../draw/shapes';
import { at, dot, lineOf, oval, plain } from '../draw/svg';
import { fade, inside } from '../interface/surfaces';
import { goldTree, roundTree } from '../scenery/plants';

export const seaSize = { width: 720, height: 1280 };
/** Where air ends and water begins. */
export const waterLine = 400;
const bed = 1120;

/** From the sunlit top to where the old bones sleep. */
const depths = ['#7FD3D8', '#5DBFD0', '#459FC0', '#3A82AC', '#356A94'];

function sky(): string {
  const [run, air] = fade('#8FD6DC', '#FFF2CB');
  return run + plain(`M0 0H${seaSize.width}V${waterLine + 20}H0Z`, air);
}

/** The far side of the water, up to its line: the sea is stretched on tall phones, the sun isn't. */
export const shoreSize = { width: 720, height: 260 };
export function shore(): string {
  const rock = 'M60 396Q70 292 118 286H196Q236 296 250 396Z';
  const drawn =
    dot(548, 262, 74, '#FFF6C9', 0.75) +
    dot(548, 262, 46, '#FFE9A8') +
    plain(rock, '#F2CFA4', 0.8) +
    inside(rock, lineOf('M40 336H260', '#E3B488', 7, 0.7)) +
    plain(layer(-20, 740, 350, 12, 80, 1, 420), '#C6E2A4') +
    at(roundTree('#8CC47A', 3), 316, 374, 0.62) +
    at(goldTree('#8CC47A', 5), 640, 380, 0.62) +
    at(roundTree('#7DB86E', 4), 696, 384, 0.7) +
    plain(layer(-20, 740, 378, 6, 60, 2, 420), '#B4D668');
  return at(drawn, 0, shoreSize.height - waterLine - 4);
}

/** Light that falls in from the top left. */
const beams = () =>
  [60, 210, 330, 520]
    .map((x, i) => `M${x} ${waterLine}h${54 + i * 14}L${x + 330} ${bed}h${-150 - i * 20}Z`)
    .map((d) => plain(d, '#DFF8F0', 0.1))
    .join('');

function weed(height: number, colour: string, bend: number): string {
  const stem = `M0 0C${bend} ${-height * 0.3} ${-bend} ${-height * 0.6} ${bend * 0.6} ${-height}`;
  const leaves = Array.from({ length: Math.floor(height / 24) }, (_, i) => {
    const side = i % 2 ? -1 : 1;
    const y = -18 - i * 22;
    return plain(smooth(leaf(side * 2, y, side > 0 ? -38 : -142, 30, 12, 0.1, 0.5)), light(colour, i * 0.1));
  });
  return lineOf(stem, shade(colour, 0.5), 7) + leaves.join('');
}

/** The ground: sand over old layers, in which a skeleton lies. */
function ground(): string {
  const { width, height } = seaSize;
  const random = dice(31);
  const layers = ['#D9B68C', '#BC8E74', '#8E6670', '#6A4D68'].map((colour, i) => {
    return plain(layer(-20, width + 20, bed + [0, 52, 98, 138][i], 9 - i, 70 + i * 14, i * 1.9, height), colour);
  });
  const ribs = [0, 1, 2, 3, 4].map((i) => lineOf(`M${500 + i * 26} 1120q${6 + i} -34 -14 -46`, '#EBDDC8', 8, 0.75));
  const pebbles = Array.from({ length: 26 }, (_, i) => {
    return oval(
      random() * width,
      bed + 14 + random() * 34,
      3 + random() * 6,
      2 + random() * 3,
      i % 2 ? '#EBD0A6' : '#B68C6C',
    );
  });
  return `${lineOf('M470 1118Q560 1092 650 1120', '#EBDDC8', 11, 0.75)}${ribs.join('')}${layers.join('')}${pebbles.join('')}`;
}

/** Everything that never moves, from the sky to the layers below the sand. */
export function sea(): string {
  const { width } = seaSize;
  const water = depths.map((colour, i) => {
    const top = waterLine + i * 145;
    const wave = (down: number, fill: string) =>
      plain(layer(-20, width + 20, top + down, i ? 12 : 0, 96 + i * 8, i * 1.6, bed + 60), fill);
    return i ? wave(0, mix(colour, depths[i - 1], 0.45)) + wave(16, colour) : wave(0, colour);
  });
  const far = ['#4B93B2', '#417FA6'].map((colour, i) => {
    return plain(layer(-20, width + 20, 930 + i * 76, 34 - i * 8, 74 + i * 20, 2 + i * 2, bed + 60), colour, 0.7);
  });
  const weeds = [
    [34, 210, '#4E9E84', 14],
    [78, 130, '#6DB38A', -10],
    [612, 120, '#6DB38A', 10],
    [676, 230, '#4E9E84', -16],
    [702, 140, '#5FA98A', 8],
  ] as const;
  return (
    sky() +
    water.join('') +
    far.join('') +
    beams() +
    weeds.map(([x, height, colour, bend]) => at(weed(height, colour, bend), x, bed + 16)).join('') +
    ground()
  );
}

/** A strip of waves that can move by one swell without showing its ends. */
export const swell = 120;
export function waves(colour: string, height: number): string {
  const width = seaSize.width + swell * 2;
  let crest = `M0 12`;
  for (let x = 0; x < width; x += swell) crest += `q${swell / 4} -14 ${swell / 2} 0t${swell / 2} 0`;
  return plain(`${crest}V${height}H0Z`, colour) + lineOf(crest, '#F4FFFA', 5, 0.8);
}

/** A place at the bottom where a holy vorn would feel at home. */
export function cave(width: number, height: number): string {
  const frame = roundRect(3, 3, width - 6, height - 6, 24);
  const [run, water] = fade('#8FDCE0', '#3F8DB4');
  const rays = [70, 200, 330, 450].map((x, i) =>
    plain(`M${x} 0h${50 + i * 8}L${x + 190} ${height}h${-130}Z`, '#E6FBF2', 0.13),
  );
  const rocks = [
    [20, 150, 96],
    [585, 190, 110],
  ].map(([x, top, rx]) =>
    plain(`M${x - rx} ${height}Q${x - rx * 0.9} ${top} ${x} ${top}T${x + rx} ${height}Z`, '#3C7BA3', 0.8),
  );
  return (
    plain(roundRect(0, 0, width, height, 27), '#D9A56B') +
    inside(
      frame,
      `${run}${plain(`M0 0H${width}V${height}H0Z`, water)}${rays.join('')}${rocks.join('')}` +
        at(weed(190, '#4E9E84', 14), 46, height - 30) +
        at(weed(120, '#6DB38A', -10), 92, height - 26) +
        at(weed(160, '#5FA98A', -14), width - 46, height - 28) +
        plain(layer(-10, width + 10, height - 62, 7, 90, 1, height), '#E5C799') +
        plain(layer(-10, width + 10, height - 26, 5, 70, 3, height), '#C79F7C') +
        lineOf(frame, '#fff', 5, 0.35),
    )
  );
}

/** Where the boat turns home, and the clear water below it, from which everything came. */
export function homewards(width: number, height: number): string {
  const surface = 84;
  const water = ['#A9E3E0', '#93D8DC', '#7FCBD7'].map((colour, i) =>
    plain(layer(-20, width + 20, surface + [0, 112, 214][i], i ? 9 : 0, 88 + i * 14, i * 1.7, height), colour),
  );
  const rays = [40, 180, 330, 470].map((x, i) =>
    plain(`M${x} ${surface}h${46 + i * 8}L${x + 170} ${height}h${-120}Z`, '#F4FFF4', 0.2),
  );
  return (
    plain(`M0 0H${width}V${surface + 4}H0Z`, '#FFF2CB') +
    dot(470, 50, 42, '#FFE9A8') +
    plain(layer(-20, width + 20, 54, 8, 62, 1, surface + 4), '#C6E2A4') +
    plain(layer(-20, width + 20, 70, 5, 50, 3, surface + 4), '#B4D668') +
    water.join('') +
    rays.join('') +
    at(weed(170, '#4E9E84', 14), 36, height - 22) +
    at(weed(104, '#6DB38A', -10), 74, height - 20) +
    at(weed(140, '#5FA98A', -14), width - 40, height - 22) +
    plain(layer(-10, width + 10, height - 44, 6, 90, 1, height), '#E5C799') +
    plain(layer(-10, width + 10, height - 18, 4, 70, 3, height), '#D0A983')
  );
}

/** Large enough for a vorn to look out of it. */
export function bubble(size: number): string {
  const r = size / 2 - 8;
  const c = size / 2;
  const ring = `M${c - r} ${c}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0Z`;
  return (
    `<path d="${ring}" fill="#CFF3F4" fill-opacity=".82" stroke="#4A2A38" stroke-width="8" paint-order="stroke"/>` +
    inside(ring, plain(layer(-10, size + 10, c + r * 0.36, 6, 44, 1, size), '#9ADDE2')) +
    lineOf(
      `M${c - r * 0.72} ${c - r * 0.34}A${r * 0.8} ${r * 0.8} 0 0 1 ${c - r * 0.2} ${c - r * 0.78}`,
      '#fff',
      11,
      0.95,
    ) +
    dot(c - r * 0.82, c - r * 0.06, 5.5, '#fff')
  );
}
